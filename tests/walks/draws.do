# Heroes are drawn from the hero box, the pick-up box and the hundred draws.
player mid
dismiss
tap btn_side_hundred_draw
wait 0.5
shot hundred.png
tap item_1_1/btnDraw
wait "Box 1"
wait 0.5
shot hundred_result.png
tap btn_again
wait "Box 2"
tap btn_again
wait "Box 3"
tap btn_again
expect "All three boxes are drawn."
wait 0.3
shot hundred_no_next.png
tap PopupHundredDrawResult/btn_close
wait 0.3
shot hundred_drawn.png
tap item_1_2/btnClaim
tap btn_confirm
wait PopupRewardItem
wait 2
shot hundred_kept.png
back
wait "2/10"
dismiss
expect agreed

tap btn_menu_shop
tap box_31420001
tap btn_rates
wait "0.80%"
wait 0.5
shot rates.png
tap tab_3
wait "12.50%"
tap tab_5
wait "0.80%"
back
wait no PopupShopCardDrawRate
shot hero_box.png
tap btn_draw_2
wait 0.6
shot drawing.png
wait "Tap to continue"
wait 0.5
shot face_down.png
tap btn_turn
wait 0.5
shot turning.png
dismiss
expect agreed

tap box_31420011
wait "Changes in"
wait 0.5
shot pick_up.png
tap btn_draw_1
tap btn_skip
wait 1
dismiss
expect agreed
