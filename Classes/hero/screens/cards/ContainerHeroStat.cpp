#include "hero/screens/cards/ContainerHeroStat.h"

#include "battle/characters/AnimComponent.h"
#include "engine/ui/ScrollView.h"
#include "foundation/FindComponent.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr std::string_view kArrow = "res/local/spine/ui/icon_arrow_ui/";
constexpr int kRowsInSight = 5;

}  // namespace

ContainerHeroStat* ContainerHeroStat::create(Size size)
{
    auto* panel = make<ContainerHeroStat>();
    panel->setContentSize(size);
    panel->createUI();
    return panel;
}

void ContainerHeroStat::createUI()
{
    const Size size = getContentSize();
    ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png", {.size = size, .border = 30});
    ui::addText(this, text("ui_0005_29"), {.size = 26, .at = ui::at(UIPoint::OnTop, {0, 12}), .order = 1});

    auto* view = ui::addScroll(this, size * 0.95f, {.name = "list_stats"});

    auto* arrows = FindComponent::find<AnimComponent>(this, "AnimComponent");
    arrows->loadSpineByName(kArrow, "arrowUpAnim");
    arrows->loadSpineByName(kArrow, "arrowDownAnim");
    arrows->setAnchorPoint({0.5f, 0.5f}, {size.width + 14, size.height - 20}, "arrowUpAnim");
    arrows->setAnchorPoint({0.5f, 0.5f}, {size.width + 14, 20}, "arrowDownAnim");
    list_.attach(view, view->getContentSize().height / kRowsInSight, 22, [arrows](bool moreAbove, bool moreBelow) {
        arrows->playAnimation(moreAbove ? "arrow_top_active" : "arrow_top_idle", true, "arrowUpAnim");
        arrows->playAnimation(moreBelow ? "arrow_bottom_active" : "arrow_bottom_idle", true, "arrowDownAnim");
    });
}
