# The wagon is collected, fills while the player is away, is built up and graded up, and pays wood for an ad.
player mid
dismiss
shot stage.png
tap UIWagon
expect "gold is waiting"
wait 0.5
shot wagon_waiting.png
tap btn_collect
wait PopupRewardItem
expect gold > 5.3E+6
dismiss
expect agreed

away 3600
dismiss
tap UIWagon
tap "Collect the gold"
wait PopupRewardItem
expect gold > 7.5E+6
wait 1
back
wait no PopupRewardItem
expect "Lv.9"
shot wagon.png

tap btn_build
wait "Lv.10"
shot wagon_ready.png
tap btn_build
wait "Upgraded!"
wait 1
shot wagon_upgraded.png
back
wait no PopupWagonUpgrade
expect "Grade 9"
expect agreed

tap btn_ad
wait PopupRewardItem
expect wood > 1.5E+5
dismiss
expect agreed
