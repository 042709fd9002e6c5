# The gold game is picked, played for a few sacks until the time is up, and paid.
player mid
dismiss
tap btn_menu_dungeon
tap btn_dungeon_treasure
wait 1.5
tap card_24000101
tap btn_enter
wait scene treasure-dungeon
tap "Tap to start"
wait 1
tap 360 200
wait 0.2
tap 360 200
wait 0.2
tap 360 200
wait 0.2
tap 360 200
wait 0.2
tap 360 200
wait 0.2
shot treasure_gold.png
wait PopupTreasureResult
wait lbl_kills/"5"
shot treasure_result.png
tap btn_receive
wait PopupRewardItem
wait 1
back
wait scene stage
expect agreed
