#include "shop/screens/draw/SlotCardDraw.h"

#include "engine/action/Actions.h"
#include "hero/model/Heroes.h"
#include "items/data/Items.h"
#include "items/data/KorvoItemController.h"
#include "ui/Screen.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kMarkOrder = int(CardUI::Animation) - 1;  // below the card's back
constexpr float kHalfTurn = 0.16f;                      // until the back has disappeared
constexpr int kShadeOpacity = 100;                      // the hero is visible behind the stones

const DB::Struct::Hero::BasicData* heroRow(const DrawnItem& item)
{
    const auto* hero = item.ItemCategory == ItemCategory::Hero ? heroes::find(item.ItemId) : nullptr;
    return hero ? hero->BasicData : nullptr;
}

}  // namespace

bool DrawnItem::isRareHero() const { return ItemCategory == ::ItemCategory::Hero && Grade > DB::Struct::Hero::kTopCommonGrade; }

bool SlotCardDraw::init()
{
    if (!CardSlot::init()) return false;
    addSpineAnimation("res/local/spine/ui/btn_shop_menu_card/", "");
    newMark_ =
        ui::addPicture(this, "res/dev/ui/common/icon/img/icon_new_01.png", {.at = UIPoint::TopRight, .order = kMarkOrder, .name = "spNew"});
    newMark_->setVisible(false);
    return true;
}

void SlotCardDraw::setData(const DrawnItem& item)
{
    item_ = item;
    const bool isHero = item.ItemCategory == ItemCategory::Hero;
    const bool isEquipment = item.ItemCategory == ItemCategory::Equipment;
    if (isHero) setCardSlotType(CardSlotType::Hero)->setData(heroRow(item), true);
    if (isEquipment) {
        const auto* row = KorvoItemController::getInstance()->getBasicData(ItemType::Equipment, item.ItemId);
        setCardSlotType(CardSlotType::Equipment)->setData(row, true);
    }
    addTouchEventListener([=] {
        ui::play(ui::Sound::Tap);
        if (isHero || isEquipment) PopupCreator::createItemBasicInfoPopup(item.ItemCategory, item.ItemId);
    });

    newMark_->setVisible(isHero && item.IsNew);
    reloadStoneQuantity();
    const int grade = std::clamp(item.Grade, 1, DB::Struct::Hero::kTopGrade);
    setSkin(format("grade_%d", grade));
    playAnimation(format("idle_%d", grade), true);
}

void SlotCardDraw::turnOver()
{
    playAnimation("press", false);
    runAction(sequence({scaleTo(kHalfTurn, 0, getScaleY()), scaleTo(kHalfTurn, getScaleY(), getScaleY())}));
}

void SlotCardDraw::showFace()
{
    stopAnimation();
    stopActions();
    setScaleX(getScaleY());
}

void SlotCardDraw::reloadStoneQuantity()
{
    if (stoneBadge_) std::exchange(stoneBadge_, nullptr)->remove();
    const auto* hero = item_.IsNew ? nullptr : heroRow(item_);
    if (!hero) return;

    stoneBadge_ = ui::addBox(this, getContentSize(), {.order = kMarkOrder, .name = "stoneBadge"});
    stoneBadge_->setCascadeOpacity(true);
    ui::addPicture(stoneBadge_, "res/dev/ui/common/base/img/img_bg_blank_slot_card.png", {.size = getContentSize(), .border = 0})
        ->setOpacity(kShadeOpacity);
    ui::addPicture(stoneBadge_, Custom::resolvePicture(this, hero->StoneIcon, Custom::Source::File),
                   {.fit = {64, 64}, .at = ui::at(UIPoint::Center, {-34, -36})});
    ui::addText(stoneBadge_, text("data_0031_01", hero->StoneQuantity), {.size = 34, .at = ui::at(UIPoint::Center, {34, -36})});
}

void SlotCardDraw::playStoneQuantityAction()
{
    if (!stoneBadge_) return;
    stopStoneQuantityAction();
    stoneBadge_->setVisible(true);
    stoneBadge_->setOpacity(255);
    stoneBadge_->runAction(repeatForever(sequence({wait(1), fadeIn(0.5f), wait(1), fadeOut(0.5f)})));
}

void SlotCardDraw::stopStoneQuantityAction()
{
    if (!stoneBadge_) return;
    stoneBadge_->stopActions();
    stoneBadge_->setVisible(false);
}
