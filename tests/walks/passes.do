# Both passes are bought in the shop. Then they give the second rewards of a milestone and a floor that were reached before.
player mid
dismiss
tap btn_side_quest
tap "Adventure Pass"
tap btn_milestone_vip_37
expect no PopupRewardItem
expect btn_milestone_vip_37/spLocked
shot pass_offered.png
dismiss

tap btn_menu_shop
tap shop_menu_6
tap product_31200211
tap btn_buy
wait PopupRewardItem
dismiss
tap product_31200212
tap btn_buy
wait PopupRewardItem
dismiss
back

tap btn_side_quest
tap "Adventure Pass"
expect "The premium rewards are yours."
tap btn_milestone_vip_37
wait PopupRewardItem
wait 0.6
back
wait no PopupRewardItem
expect btn_milestone_vip_37/spClear
shot pass_owned.png
dismiss
expect agreed

tap btn_menu_dungeon
tap btn_dungeon_tower
tap floor_6/btn_reward
wait PopupRewardItem
dismiss
tap floor_6/btn_pass_reward
wait PopupRewardItem
dismiss
expect agreed
