# An earlier reward is collected, two floors are won and pay, and the ranking shows it.
player mid
dismiss
tap btn_menu_dungeon
tap btn_dungeon_tower
wait "Floor 7"
wait 1
shot tower.png
tap floor_6/btn_reward
wait PopupRewardItem
wait 1
back
tap floor_6/btn_pass_reward
wait "tower pass opens"

tap btn_enter
tap "OK"
wait scene tower
wait UIModeExit
wait 1
shot tower_fight.png
wait PopupTowerResult within 60
wait 1
shot tower_result.png
tap btn_close
wait PopupRewardItem
wait 1
back
wait scene stage
wait PopupRewardItem
wait 1
back
expect agreed

tap btn_enter
wait scene tower
tap btn_close within 60
wait PopupRewardItem
wait 1
back
wait scene stage
wait PopupRewardItem
wait 1
back
expect lbl_floor/"Floor 9"
expect "3/5"
expect agreed

tap btn_ranking
wait "Skyreach"
expect own_rank/"8"
wait 1
shot tower_ranking.png
