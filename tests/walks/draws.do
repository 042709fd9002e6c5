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
tap PopupHundredDrawResult/btn_close
wait 0.3
shot hundred_drawn.png
tap item_1_2/btnClaim
tap btn_confirm
wait "Opens at zone 15"
dismiss
expect agreed
