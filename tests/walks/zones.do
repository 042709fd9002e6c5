# The zones' rewards, and a move back by twenty zones.
player mid
dismiss
wait 4
shot stage_mid.png
tap bgSlot
wait zone_31
shot zones.png
tap tab_200
wait zone_101
tap btn_move_zone
wait row_zone_11
wait 0.5
shot move.png
tap row_zone_11
tap btn_notice_right
wait "Amber Wood"
dismiss
expect UIZoneMove/"11"
wait 5
expect agreed
