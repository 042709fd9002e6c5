# The player opens the smithy from the stage and from the bag, pays in all three ways, and watches the animation once and then skips it.
player mid
dismiss
tap UIBlackSmith
wait "Coppersmith"
wait 0.4
shot smith.png
tap PopupBlackSmith/btn_tip
wait 0.6
shot smith_tip.png
back
tap cost_30100003
expect lbRubyInfo
tap btn_make
wait 0.5
shot smith_working.png
tap btn_turn
wait lbl_tap_hint
shot smith_one.png
tap card_1
wait PopupItemBasicInfo
back
tap 30 300
expect "61/300"
expect agreed

tap cost_30100003
tap cost_33320101
tap btn_count
tap "Craft x3"
tap btn_skip
wait lbl_tap_hint
back
expect "64/300"
tap btn_count
tap 360 260
expect "You lack the materials."
shot smith_short.png
tap PopupBlackSmith/btn_extraction
tap btn_select_all
tap btn_extract
wait PopupRewardItem
wait 0.5
back
wait no PopupRewardItem
back
wait no PopupEquipmentExtract
expect no "64/300"
expect agreed
tap PopupBlackSmith/btn_close
expect no PopupUserInventory

tap btn_side_inventory
tap btn_blacksmith
tap PopupBlackSmith/btn_close
wait PopupUserInventory
