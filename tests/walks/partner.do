# Each of the partner's four activities pays.
player mid
dismiss
tap btn_side_events
wait "Day 1"
shot partner_days.png
tap container/list/0/btnClaim
wait PopupRewardItem
wait 1.5
back
expect no PopupRewardItem
expect agreed

tap list_menu/"Wheel"
tap btn_lottery
wait PopupRewardItem
wait 1.5
back
wait 1
shot partner_wheel.png
expect agreed

tap list_menu/"Explore"
wait "Reach zone 15"
tap container/list/1/btnClaim
wait PopupRewardItem
wait 1.5
back
wait "Collected"
shot partner_explore.png

tap btn_help
wait PopupTips
wait 1
back
tap list_menu/"Tasks"
wait "Defeat 500 monsters"
shot partner_tasks.png
tap container/list/0/btnClaim
wait PopupRewardItem
dismiss
expect agreed
