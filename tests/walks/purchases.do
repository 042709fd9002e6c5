# Money buys a login pack, a link of the chain, a fund, a contract and rubies; rubies buy a value pack. A cancelled payment buys nothing.
# All buttons show the store's price.
player mid
dismiss
store prices
shot stage.png
tap btn_side_first_charge
wait 0.5
shot first_charge.png
store cancel
tap btn
wait "didn't go through"
expect "S$ 1.34"
store complete
tap btn
wait PopupRewardItem
wait 1.5
back
tap "Collect"
wait PopupRewardItem
wait 1
back
wait "Collected"
shot first_charge_claimed.png
tap tab_2
wait 0.3
shot first_charge_7.png
dismiss
expect agreed

tap btn_side_value_pack
tap btn_1
tap btn_1/"Collect"
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
shot value_pack.png
dismiss

tap btn_side_chain_pack
tap btn_buy
wait PopupRewardItem
wait 1.5
back
wait "Collected"
shot chain.png
dismiss

tap btn_side_fund
expect no tab_1/dot
tap list/0/btn_claim
wait "Buy the fund"
wait 2
shot fund.png
tap btn_buy
wait PopupRewardItem
wait 1.5
back
tap list/0/btn_claim
wait PopupRewardItem
wait 1
back
wait no "1000"
expect tab_1/dot
expect no tab_2/dot
shot fund_bought.png

# The other fund.
tap tab_2
tap btn_buy
wait PopupRewardItem
wait 1.5
back
tap list/0/btn_claim
wait PopupRewardItem
wait 1
back
dismiss
expect agreed

tap btn_side_contract
tap contract_31500002/btn_contract
tap btn_buy
wait PopupRewardItem
wait 1.5
back
tap "Collect"
wait "(29/30)"
dismiss
expect agreed

# A product on the shop's own pages, from a slow store.
store late
tap btn_menu_shop
tap shop_menu_3
wait 1
expect "S$ 2.69"
tap product_31100011
tap btn_buy
wait PopupRewardItem
wait 1
dismiss
expect agreed
