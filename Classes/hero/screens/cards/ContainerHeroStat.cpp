#include "hero/screens/cards/ContainerHeroStat.h"

#include "engine/ui/ScrollView.h"
#include "ui/Screen.h"
#include "ui/widgets/MoreArrow.h"

using namespace engine;

namespace {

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

    auto* up = ui::add(this, make<MoreArrow>("top"), ui::at({size.width + 14, size.height - 20}));
    auto* down = ui::add(this, make<MoreArrow>("bottom"), ui::at({size.width + 14, 20}));
    list_.attach(view, view->getContentSize().height / kRowsInSight, 22, [up, down](bool moreAbove, bool moreBelow) {
        up->setMore(moreAbove);
        down->setMore(moreBelow);
    });
}
