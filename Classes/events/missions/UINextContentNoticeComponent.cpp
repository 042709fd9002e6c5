#include "events/missions/UINextContentNoticeComponent.h"

#include "battle/characters/AtlasComponent.h"
#include "data/ContentData.h"
#include "engine/ui/ImageView.h"
#include "events/missions/GoalWidgets.h"
#include "events/missions/QuestController.h"
#include "foundation/FindComponent.h"
#include "menu/MenuIds.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

const ComponentClass<UINextContentNoticeComponent> componentClass("UINextContentNoticeComponent");

constexpr float kBuffSlotHeight = 64;  // the row of buffs is below the card
constexpr float kPicture = 46;

void openAdventurePass()
{
    QuestController::getInstance()->openingSubMenu = SubMenu::AdventurePass;
    PopupCreator::createPopup("PopupQuest");
}

}  // namespace

void UINextContentNoticeComponent::onAdd()
{
    UIComponentBase::onAdd();
    if (getAtlas()) getAtlas()->addAtlas(goalUI::kSheet);
    createUI();
    addListener(MenuEvent::ContentsReleased,
                [this](const Payload& next) { showNextContentNotice(next.as<const DB::Struct::ContentData>()); });
    complete();
}

void UINextContentNoticeComponent::createUI()
{
    const Size layer = UIController::getInstance()->getMenuUISize();
    auto* card = ImageView::create("res/dev/ui/common/base/img/img_btn_slot_pass.png");
    card->setName("UINextContentNotice");
    card->setAnchorPoint({0, 0});
    card->setPosition(layer.width * 0.02f, layer.height * 0.2f + kBuffSlotHeight);
    ui::onTap(card, openAdventurePass);
    card->setSwallowTouches(false);
    UIController::getInstance()->addMenuUI(card, UIOrder::Stage);
    card_ = card;

    picture_ = ui::add(card, Sprite::create(), ui::atShare({0.5f, 0.6f}));
    zoneLabel_ = ui::addText(card, "", {.size = 22, .at = ui::atShare(UIPoint::BottomCenter, {0, 0.06f})});
}

void UINextContentNoticeComponent::showNextContentNotice(const DB::Struct::ContentData* content)
{
    if (!card_) return;
    const int shownZone = std::exchange(zone_, content ? content->Zone : 0);
    setVisible(wanted_);
    if (!content || zone_ == shownZone) return;
    goalUI::showFitted(picture_, content->Icon, kPicture);
    zoneLabel_->setString(std::to_string(zone_));
}

void UINextContentNoticeComponent::setVisible(bool visible)
{
    wanted_ = visible;
    if (card_) card_->setVisible(visible && zone_ != 0);
}

void UINextContentNoticeComponent::setPosition(Vec2 bottomLeft)
{
    if (card_) card_->setPosition(bottomLeft);
}
