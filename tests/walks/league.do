# The player joins the league, changes the defence, fights, looks at the log, ranking and shop, and a week later collects the season's reward.
player mid
dismiss
tap btn_menu_league
wait "Join the league"
wait 1
shot league_join.png
tap btn_action
wait "Welcome to Bronze III!"
wait 1
shot league_welcome.png
back
wait no PopupBattleLeagueUpgrade
expect "Fight!"
expect "5/5"
wait 0.5
shot league_lobby.png

tap btn_grade_2
wait "For each fight"
wait 0.5
shot league_rewards.png
back
tap btn_grade_6
tap btn_top_ranks
wait "Rank 10"
wait 0.5
shot league_top_ranks.png
dismiss

tap btn_party
tap btn_defense
tap btn_position_2
tap btn_hero_10100305
wait 0.5
shot league_party.png
back

tap btn_action
wait 0.5
shot league_start.png
wait scene battle-league
wait lbl_time
wait 4
shot league_fight.png
wait "A win pays" within 100
shot league_result.png
tap btn_dps
wait PopupDPS
wait 0.5
shot league_damage.png
back
tap btn_get
wait PopupRewardItem
wait 1
back
wait scene stage
wait "Win streak: 1"
expect "4/5"

tap btn_log
wait "Victory"
shot league_log.png
tap btn_ranking
wait own_rank/"Player"
wait ListView/SlotPvPRanking
shot league_ranking.png
tap btn_rank_level
wait ListView/"Player"
tap btn_shop
wait product_31200301
shot league_shop.png
tap product_31200301
tap btn_buy
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
back
wait "(4/5)"
tap btn_shop_limited
wait product_31200401
tap btn_shop_stones
wait "(2/2)"
shot league_stones.png
tap btn_menu_close
wait no BottomMenu
expect agreed

away 604800
dismiss
tap btn_menu_league
wait "Season 2"
tap btn_ranking
tap btn_rank_season
wait "Season 1"
shot league_season.png
tap btnGet
wait PopupRewardItem
wait 1
back
wait "Collected"
expect agreed
tap btn_shop
wait "(5/5)"
