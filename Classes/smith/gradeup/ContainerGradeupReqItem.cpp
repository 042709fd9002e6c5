#include "smith/gradeup/ContainerGradeupReqItem.h"

#include "app/GameController.h"
#include "hero/model/HeroPrices.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "items/data/KorvoItemController.h"
#include "items/screens/ItemTexts.h"
#include "items/screens/PopupItemList.h"
#include "items/screens/SlotReqItem.h"
#include "ui/widgets/PLoadingBar.h"

#include <algorithm>

using namespace engine;
using namespace DB::Struct;

namespace {

constexpr Size kSize{610, 236};
constexpr Size kSlotRow{kSize.width, 110};
constexpr Vec2 kGaugePlace{kSize.width / 2, 20};

float gapBetween(std::size_t slots) { return slots == 2 ? 90 : slots == 3 ? 20 : 10; }

}  // namespace

bool ContainerGradeupReqItem::init()
{
    if (!UIAnimPanel::init()) return false;
    setContentSize(kSize);
    slots_ = ui::addBox(this, kSlotRow, {.at = UIPoint::TopCenter});

    gauge_ = ui::add(this, PLoadingBar::create(), ui::at(kGaugePlace));
    gauge_->setLoadingBar("res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu_bj.png",
                          "res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu.png",
                          "res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu.png");
    gauge_->setTextFontSize(22);
    gauge_->setVisible(false);
    GameController::callLuaGlobalFunc("ContainerGradeupReqItem_setItemBuildGuageBar", gauge_);
    loadAnimation("res/local/spine/ui/btn_upgrade_equipment/");
    setAnimationAnchorPoint({0.5f, 0.5f}, kGaugePlace);
    return true;
}

void ContainerGradeupReqItem::setData(const Hero::UserData& hero)
{
    Price price = heroPriceOf(hero.HeroId, KorvoHeroClassManager::getInstance()->getUpgradeDataList(&hero));
    std::ranges::sort(price, {}, [](const Cost& cost) { return std::pair(cost.category, cost.itemId); });
    ui::place(slots_, ui::at(UIPoint::TopCenter, {0, -30}));
    showPrice(price);
}

void ContainerGradeupReqItem::setData(const Item::UserData& piece, int materialId)
{
    piece.hasLevelsLeft() ? showMaterial(piece, materialId) : showPrice(priceOf(piece.UpgradeDataList));
    setItemBuildGuageBar(piece);
}

void ContainerGradeupReqItem::showPrice(const Price& price)
{
    slots_->removeAll();
    float place = (1 - float(price.size())) / 2;
    for (const Cost& cost : price) {
        auto* slot = SlotReqItem::create();
        ui::add(slots_, slot, ui::at(UIPoint::Center, {place++ * (slot->getContentSize().width + gapBetween(price.size())), 0}));
        slot->setName(format("cost_%d", cost.itemId));
        slot->updateUI(cost.category, cost.itemId, int(cost.whole));
    }
}

void ContainerGradeupReqItem::showMaterial(const Item::UserData& piece, int materialId)
{
    slots_->removeAll();
    auto* slot = ui::add(slots_, SlotReqItem::create());
    slot->setName("material");
    slot->setItemPicture(piece.BasicData->Icon);
    slot->setReqQuantity(text("data_0047_07"));
    const Item::UserData* material = KorvoItemController::getInstance()->getUserData(ItemType::Equipment, materialId);
    slot->setGray(!material);
    if (material && material->BuildUp > 1) slot->setText(text("data_0001", material->BuildUp));  // its levels will be lost too

    const ValueMap list{{"UIDispType", int(PopupItemList::Material)},
                        {"ItemType", int(ItemType::Equipment)},
                        {"ConsumeEquipmentRecordId", materialId},
                        {"RecordId", piece.Id}};
    ui::onTap(slot, [this, list] { ReportingPopup::open("PopupItemList", list, owner_.get()); });
}

void ContainerGradeupReqItem::setItemBuildGuageBar(const Item::UserData& piece)
{
    gauge_->setVisible(piece.hasLevelsLeft() || piece.hasGradesLeft());
    gauge_->setPercent(float(piece.buildUpPercent()));
    gauge_->setTitleLoadingBarText(piece.hasLevelsLeft() ? text("ui_0013_23") : "", UIPoint::BottomCenter, {0, 1.08f});
    gauge_->setLoadingBarText(text("data_0001", piece.BuildMaximum), UIPoint::Left, {1.02f, 0});
}
