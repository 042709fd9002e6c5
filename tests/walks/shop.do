# Every page of the shop: ten draws, a limited offer until it is sold out, an ad, a pass, the loyalty chest and a contract; and everything again the next day.
player mid
dismiss
tap btn_menu_shop
wait "Hero of the Week"
wait 0.6
shot shop_boxes.png
tap box_31420001
tap btn_draw_2
wait PopupShopCardDraw
dismiss
wait no PopupShopCard
expect agreed

tap shop_menu_3
wait "Ruby Handful"
shot shop_supplies.png
tap product_31100001
wait 0.6
shot shop_ad.png
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
back
wait no PopupShopDetail
expect agreed

drag 560 600 160 600 0.2
wait "Merchant's Gift (1/1)"
tap product_31200011
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
back
wait "Dungeon Keys (0/2)"
wait no PopupShopDetail
shot shop_daily.png
tap product_31200022
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
back
wait "Speed +50% (0/1)"
wait no PopupShopDetail
shot shop_choice.png
expect agreed

tap shop_menu_5
wait "Captain's Chest"
shot shop_weekly.png
tap shop_menu_6
wait "Tower Pass"
shot shop_monthly.png
tap product_31200201
wait 0.6
shot shop_package.png
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
back
wait no PopupShopDetail
expect "Points 82"

tap product_31200211
tap btn_buy
wait PopupRewardItem
wait 1.5
shot shop_pass.png
back
wait no PopupRewardItem
back
wait no PopupShopDetail
expect "Adventure Pass (0/1)"

tap btn_mileage
wait 0.6
shot shop_mileage.png
tap btn_buy
wait darkness
wait 1
shot shop_chest.png
wait PopupRewardItem
dismiss
expect agreed
tap btn_menu_shop
wait no BottomMenu

tap btn_side_contract
wait 0.6
shot shop_contracts.png
tap contract_31500001/btn_contract
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
tap "Collect"
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
expect "(6/7)"
shot shop_contract_running.png
dismiss
expect agreed

away 86400
dismiss
tap btn_side_contract
tap "Collect"
wait "(5/7)"
dismiss
tap btn_menu_shop
tap shop_menu_3
tap shop_menu_4
wait "Dungeon Keys (2/2)"
expect agreed
