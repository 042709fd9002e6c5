#include "league/screens/PvPMenuButtons.h"

#include "league/screens/LeagueViews.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/UIHelper.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr struct Look {
    PvPMenu menu;
    int contentId;
    std::string_view name, caption, icon;
} kLooks[] = {
    {PvPMenu::Ranking, PvPController::kRankingContent, "btn_ranking", "ui_0081_16", "res/dev/ui/menu/pvp/img/icon_ranking_list_01.png"},
    {PvPMenu::Log, 81200, "btn_log", "ui_0081_17", "res/dev/ui/menu/pvp/img/icon_battle_list_01.png"},
    {PvPMenu::Party, 81300, "btn_party", "ui_0081_18", "res/dev/ui/menu/pvp/img/icon_party_list_01.png"},
    {PvPMenu::Shop, 81400, "btn_shop", "ui_0081_19", "res/dev/ui/menu/pvp/img/icon_shop_list_01.png"},
    {PvPMenu::RankAll, 81110, "btn_rank_all", "ui_0081_28", "res/dev/ui/menu/pvp/img/icon_ranking_01.png"},
    {PvPMenu::RankLevel, 81120, "btn_rank_level", "ui_0081_29", "res/dev/ui/menu/pvp/img/icon_league_01.png"},
    {PvPMenu::RankPrevSeason, PvPController::kPrevSeasonContent, "btn_rank_season", "ui_0081_30",
     "res/dev/ui/menu/pvp/img/icon_check_01.png"},
    {PvPMenu::ShopHonor, 81410, "btn_shop_honor", "ui_0081_39", "res/dev/ui/menu/pvp/img/icon_shop_honor_01.png"},
    {PvPMenu::ShopLimited, 81420, "btn_shop_limited", "ui_0081_41", "res/dev/ui/menu/pvp/img/icon_shop_honor_02.png"},
    {PvPMenu::ShopStones, 81430, "btn_shop_stones", "ui_0121_02", "res/dev/ui/menu/pvp/img/icon_shop_honor_03.png"},
};

}  // namespace

bool PvPMenuButton::init(PvPMenu menu, Size size)
{
    const Look* look = std::ranges::find(kLooks, menu, &Look::menu);
    if (!Layout::init() || look == std::end(kLooks)) return false;
    menu_ = menu;
    setName(look->name);
    setContentSize(size);
    face_ = ui::add(this, Sprite::create());
    icon_ = ui::addPicture(this, look->icon, {.fit = {size.height / 2, size.height / 2}});
    league::addLine(this, text(look->caption), 21, size.width - 16, ui::at(UIPoint::BottomCenter, {0, 5}));
    setNoticeContentId(look->contentId);
    UIMenuNoticeController::getInstance()->addNoticeDelegate(this);
    return true;
}

void PvPMenuButton::selectedMenuButton(bool selected, bool open)
{
    face_->setPicture(format("res/dev/ui/menu/pvp/img/img_btn_pvp_tab_%02d.png", selected ? 2 : open ? 1 : 3));
    ui::setSlices(face_, getContentSize(), 24);
    ui::place(icon_, ui::atShare(Vec2{0.5f, selected ? 0.68f : 0.63f}));
    ui::setGray(icon_, !open);
    setTouchEnabled(open);
}

void PvPMenuButton::onState(UINoticeState state)
{
    setNoticeState(state);
    UIHelper::setNotice(this, state == UINoticeState::Show);
}
