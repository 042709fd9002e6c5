# For a new player, locked features name the zone that unlocks them.
player new
dismiss
shot menus_new.png
tap btn_menu_league/lock
expect "zone 20"
expect no BottomMenu
tap btn_side_ranking
expect "zone 16"
tap UIWagon
expect "zone 3"
expect no PopupWagon
expect no UIBlackSmith
