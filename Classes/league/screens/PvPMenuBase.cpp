#include "league/screens/PvPMenuBase.h"

#include "engine/ui/ListView.h"
#include "menu/BMContentInterface.h"
#include "ui/widgets/ListEnd.h"

using namespace engine;

namespace {

constexpr float kWidth = 670, kTop = 995, kMargin = 22;
constexpr Size kSubButton{196, 92};

}  // namespace

bool PvPMenuBase::init()
{
    if (!Layout::init()) return false;
    setContentSize(BMContentInterface::kSize);
    setTouchEnabled(true);
    createUI();
    return true;
}

void PvPMenuBase::setData(const league::Record* record)
{
    record_ = record;
    for (auto* button : subButtons_) {
        const bool needsLastSeason = button->getMenu() == PvPMenu::RankPrevSeason;
        button->setVisible(record_ ? !needsLastSeason || league::controller().getUserPrevSeeznRankData()
                                   : button->getMenu() == PvPMenu::RankAll);
    }
    reloadUI();
}

void PvPMenuBase::createFrame(float height)
{
    background_ =
        ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_05.png",
                       {.size = {kWidth, height}, .border = 20, .at = ui::at({getContentSize().width / 2, kTop}, {0.5f, 1}), .order = 10});
}

Node* PvPMenuBase::createContainer(float height)
{
    return ui::addPicture(background_, "res/dev/ui/menu/basic/img/img_bg_menu_box_17.png",
                          {.size = {kWidth - 2 * kMargin, height}, .border = 20, .at = ui::at(UIPoint::TopCenter, {0, -kMargin})});
}

ListView* PvPMenuBase::createListView(Node* container, float gap, Callback<void()> reachedEnd)
{
    auto* list = ui::addList(container, container->getContentSize() - kListMargin, {.gap = gap, .name = "ListView"});
    ui::onEndReached(list, std::move(reachedEnd));
    return list;
}

void PvPMenuBase::createSubButton(PvPMenu first, PvPMenu last, Callback<void()> changed)
{
    view_ = first;
    for (int tag = int(first); tag <= int(last); ++tag) {
        const Vec2 corner{62 + float(subButtons_.size()) * (kSubButton.width + 4), kTop - background_->getContentSize().height};
        auto* button = subButtons_.emplace_back(ui::add(this, make<PvPMenuButton>(PvPMenu(tag), kSubButton), ui::at(corner, {0, 1})));
        ui::onTap(button, [this, button, changed] {
            if (std::exchange(view_, button->getMenu()) == button->getMenu()) return;
            setSubMenuButton();
            changed();
        });
    }
    setSubMenuButton();
}

void PvPMenuBase::setSubMenuButton()
{
    for (auto* button : subButtons_) button->selectedMenuButton(button->getMenu() == view_, true);
}
