#include "league/screens/lists/PvPMenuShop.h"

#include "engine/ui/ListView.h"
#include "menu/ContainerMenuResource.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/pages/SlotShopProductionBase.h"

using namespace engine;
using namespace league;

void PvPMenuShop::createUI()
{
    createFrame(820);
    Node* container = createContainer(776);
    list_ = createListView(container, 12);
    emptyText_ = addLine(container, text("ui_0021_13"), 30, 560, {}, AlignX::Center, ui::kCream);
    createSubButton(PvPMenu::ShopHonor, PvPMenu::ShopStones, [this] { reloadUI(); });

    ui::add(this, ContainerMenuResource::create(), ui::at({360, 30}))->setMenuResource(ContainerMenuResource::kLeagueShop);
    resetTime_ = addIconPlate(this, "res/dev/ui/common/icon/img/icon_time.png", {170, 42}, ui::at({660, 30}, {1, 0}));
    ui::repeatEvery(resetTime_, 1, [this] { showResetTime(); });
    ui::onNewDay(container, [this] { reloadUI(); });
}

void PvPMenuShop::reloadUI()
{
    using Type = Shop::ContentType;
    const int type = view_ == PvPMenu::ShopHonor ? Type::Honor : view_ == PvPMenu::ShopLimited ? Type::LimitedHonor : Type::HeroStone;
    const auto products = ShopAssistant::getListByContentType(type);
    period_ = products.empty() ? ResetType::None : ResetType(products.front()->ResetType);
    showResetTime();
    emptyText_->setVisible(products.empty());

    list_->removeAll();
    for (const auto* product : products) {
        auto* block = SlotShopProductionBase::create();
        block->setSingleProduct(true);
        block->setProductionSize({list_->getContentSize().width, 160});
        block->setProductionSlot(product);
        list_->addChild(block);
    }
    list_->jumpToTop();
}

/// Shows when the view's offers are restocked.
void PvPMenuShop::showResetTime()
{
    const std::string left = TimeManager::getInstance()->getAfterString(period_);
    resetTime_->setString(left);
    resetTime_->getParent()->setVisible(!left.empty());
}
