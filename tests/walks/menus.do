# Every bottom and side button opens its screen, the back key leaves it, and the fight goes on afterwards.
player mid
dismiss
shot menus_stage.png

tap btn_menu_hero
wait lbl_menu_title
wait 0.5
shot menus_heroes.png
back
wait no BottomMenu
tap btn_menu_party
wait 0.5
tap btn_menu_dungeon
wait BottomMenu/"Dungeons"
wait 0.5
tap btn_menu_close
wait no BottomMenu
tap btn_menu_league
wait BottomMenu/"Battle League"
wait 0.5
back
wait no BottomMenu

# Tapping rubies or keys leads to where they are sold: from the stage, from another page of the shop, and from an open popup.
tap resource_30100003
wait "Ruby Handful"
tap shop_menu_4
wait no "Ruby Handful"
tap resource_30100004
wait "Ruby Handful"
wait 0.5
tap btn_menu_shop
wait no BottomMenu
tap btn_side_inventory
wait PopupUserInventory
tap resource_30100003
wait "Ruby Handful"
expect no PopupUserInventory
wait 0.5
tap btn_menu_shop
wait no BottomMenu
tap resource_30100008
wait ToolTip
dismiss

tap btn_side_quest
wait PopupQuest
dismiss
tap btn_side_effects
wait PopupOwnedEffect
dismiss
tap btn_side_inventory
wait PopupUserInventory
dismiss
tap btn_option
wait PopupOption
dismiss
tap btn_side_mail
wait PopupMessage
dismiss
tap btn_side_ranking
wait PopupRanking
dismiss
tap btn_side_gift
wait PopupDailyGift
dismiss
tap btn_side_event_gift
wait PopupEventGift
dismiss
tap btn_side_events
wait PopupBrelt
dismiss
tap btn_side_hundred_draw
wait PopupHundredDraw
dismiss
tap btn_side_contract
wait PopupShopContract
dismiss
tap btn_side_fund
wait PopupFund
dismiss
tap btn_side_first_charge
wait PopupFirstChargeReward
dismiss
tap btn_side_value_pack
wait PopupWuXianXingJiaBi
dismiss
tap btn_side_chain_pack
wait PopupChainPack
dismiss
tap UIBlackSmith
wait PopupBlackSmith
dismiss

tap UISideMenuRight/btn_fold
expect no btn_side_ranking
expect btn_side_quest
shot menus_folded.png
tap UISideMenuRight/btn_fold
expect btn_side_ranking

# A swipe shows the portraits and buffs instead of the buttons.
event swipe.up
expect no btn_menu_hero
expect no UIWagon
tap buff_21_1
wait ToolTip
shot menus_portraits.png
dismiss
event swipe.down
expect UIWagon

# Wood reaches the server only at the end of a run.
wait server.wood > 2.1E+5 within 120
expect agreed
