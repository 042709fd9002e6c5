#pragma once

/// The screens that the player `late` can reach from the stage. Tests and a benchmark visit them all.
struct ScreenWay {
    const char* name;
    const char* way;  // the buttons to tap, from the stage
};

inline constexpr ScreenWay kScreens[] = {
    {"roster", "btn_menu_hero"},
    {"hero", "btn_menu_hero hero_10100501"},
    {"skills", "btn_menu_hero hero_10100501 node_btn_2/0"},
    {"equipment", "btn_menu_hero hero_10100501 node_btn_3/0"},
    {"party", "btn_menu_party"},
    {"formations", "btn_menu_party btn_equipped_group"},
    {"dungeons", "btn_menu_dungeon"},
    {"boss_dungeon", "btn_menu_dungeon btn_dungeon_boss"},
    {"relic_dungeon", "btn_menu_dungeon btn_dungeon_relic"},
    {"daily_choice", "btn_menu_dungeon btn_dungeon_daily"},
    {"daily_dungeon", "btn_menu_dungeon btn_dungeon_daily card_28000401"},
    {"treasure", "btn_menu_dungeon btn_dungeon_treasure"},
    {"tower", "btn_menu_dungeon btn_dungeon_tower"},
    {"tower_ranks", "btn_menu_dungeon btn_dungeon_tower btn_ranking"},
    {"league", "btn_menu_league"},
    {"shop", "btn_menu_shop"},
    {"shop_goods", "btn_menu_shop shop_menu_3"},
    {"summon", "btn_menu_shop box_31420001"},
    {"rates", "btn_menu_shop box_31420011 btn_rates"},
    {"bag", "btn_side_inventory"},
    {"smithy", "UIBlackSmith"},
    {"wagon", "UIWagon"},
    {"drops", "btn_drop_info"},
    {"quests", "btn_side_quest"},
    {"missions", "btn_missions"},
    {"mail", "btn_side_mail"},
    {"ranks", "btn_side_ranking"},
    {"daily_gift", "btn_side_gift"},
    {"event_gift", "btn_side_event_gift"},
    {"effects", "btn_side_effects"},
    {"events", "btn_side_events"},
    {"event_tasks", "btn_side_events list_menu/\"Tasks\""},
    {"hundred_draws", "btn_side_hundred_draw"},
    {"contracts", "btn_side_contract"},
    {"funds", "btn_side_fund"},
    {"first_charge", "btn_side_first_charge"},
    {"value_pack", "btn_side_value_pack"},
    {"chain_pack", "btn_side_chain_pack"},
    {"options", "btn_option"},
    {"cartoons", "btn_option slot_cartoon"},
    {"announcement", "btn_option slot_announcements banner_3"},
};
