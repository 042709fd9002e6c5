# A win in each dungeon, a run that is cleared without a fight, one that is left and one that is lost. A treasure card is picked.
player mid
dismiss
tap btn_menu_dungeon
wait btn_dungeon_boss
wait 0.6
shot dungeon_list.png

tap btn_dungeon_boss
tap btn_instant
wait PopupRewardItem
dismiss
tap btn_rank_3
wait 0.5
shot dungeon_boss.png
tap btn_drop_info
wait 0.5
shot dungeon_drops.png
back
tap btn_enter
wait "no party"
tap "OK"
wait scene boss-dungeon
wait UIModeExit
wait 1
shot dungeon_fight.png
wait "Cleared in"
wait 1
shot dungeon_result.png
tap btn_close
wait PopupRewardItem
expect agreed
wait 1
shot dungeon_reward.png
back
wait scene stage

# The same page is open again after the fight. Five runs of the relic dungeon in one.
wait btn_rank_3
tap btn_menu_back
tap btn_dungeon_relic
wait btn_instant
wait 0.6
shot dungeon_relic.png
tap btn_instant
tap "OK"
wait scene relic-dungeon
wait "Cleared in"
wait 1
back
wait PopupRewardItem
expect agreed
wait 1
back
wait scene stage

# The daily dungeon.
tap btn_menu_back
tap btn_dungeon_daily
wait 0.6
shot dungeon_daily_choice.png
tap card_28000401
tap btn_popup
tap btn_slide_down
wait no PopupDungeonParty
tap btn_rank_3
wait 0.5
shot dungeon_daily.png
tap "3/3"
wait scene daily-dungeon
wait UIModeExit
wait 1
shot dungeon_daily_fight.png
tap btn_close
wait PopupRewardItem
wait 1
shot dungeon_daily_reward.png
expect agreed
back
wait scene stage

# Leaving returns the keys.
tap btn_menu_back
tap btn_dungeon_boss
tap btn_rank_4
tap btn_enter
wait scene boss-dungeon
tap UIModeExit
wait scene stage
expect agreed

# So does losing.
tap card_4
tap btn_rank_7
tap btn_enter
wait scene boss-dungeon
wait scene stage within 60
expect no PopupBossResult
expect agreed

tap btn_menu_back
tap btn_dungeon_treasure
wait 1.6
shot dungeon_treasure_deal.png
tap card_24000301
wait "Blows"
shot dungeon_treasure.png
