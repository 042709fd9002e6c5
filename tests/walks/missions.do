# A new player follows the mission strip through the first missions, and unlocks the first content.
player new
dismiss
expect "Defeat monsters"
tap btn_mission_collect within 60
wait PopupRewardItem
dismiss
expect "Level up heroes"

tap btn_missions
tap btn_mission_40100003
expect "Finish the mission before it first."
tap tab_repeat
expect "Defeat bosses"
dismiss

tap btn_menu_hero
tap hero_10100501
tap btnLevelup
wait 0.3
tap btnLevelup
wait 0.3
tap btnLevelup
wait 1
back
wait 1
back
tap btn_missions
wait 0.5
shot guide.png
tap btn_mission_40100002
wait PopupRewardItem
dismiss
expect "Clear zone 1"

tap UIChallengeBoss within 120
wait BossHPBar within 60
expect no UIMission
tap btn_claim within 60
wait "Tap to continue"
tap 100 640
wait btn_new_content
wait 1
shot after_boss.png
tap btn_new_content
expect "New feature unlocked!"
wait 1
shot unlock.png
dismiss
tap btn_mission_collect
wait PopupRewardItem
dismiss
expect agreed
