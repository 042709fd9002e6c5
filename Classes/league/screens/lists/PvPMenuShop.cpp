#include "league/screens/lists/PvPMenuShop.h"

#include "app/TimeManager.h"
#include "engine/core/Pending.h"
#include "engine/ui/ListView.h"
#include "menu/ContainerMenuResource.h"

using namespace engine;
using namespace league;

void PvPMenuShop::createUI()
{
    createFrame(820);
    Node* container = createContainer(776);
    list_ = createListView(container, 12);
    emptyText_ = addLine(container, text("ui_0021_13"), 30, 560, {}, AlignX::Center, kCream);
    createSubButton(PvPMenu::ShopHonor, PvPMenu::ShopStones, [this] { reloadUI(); });

    ui::add(this, ContainerMenuResource::create(), ui::at({360, 30}))->setMenuResource(ContainerMenuResource::kLeagueShop);
    resetTime_ = addIconPlate(this, "res/dev/ui/common/icon/img/icon_time.png", {170, 42}, ui::at({660, 30}, {1, 0}));
    repeatEvery(resetTime_, 1, [this] { resetTime_->setString(TimeManager::getInstance()->getAfterString(ResetType::Daily)); });
}

void PvPMenuShop::reloadUI() { setContainerShop(); }

void PvPMenuShop::setContainerShop()
{
    resetTime_->getParent()->setVisible(view_ == PvPMenu::ShopStones);
    PENDING("the shop's products");
}
