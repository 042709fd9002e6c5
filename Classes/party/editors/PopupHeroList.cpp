/*
 * Offers heroes for one place of the party and passes the picks to the editor that asked. open
 * finds or creates the popup, then sets the editor before the place, so an open picker simply
 * switches over. The other static calls find it by name and cope with its absence.
 */
#include "party/editors/PopupHeroList.h"

#include "foundation/VMHelper.h"
#include "hero/screens/roster/BMHeroList.h"
#include "party/FormationController.h"
#include "party/PartyWidgets.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr std::string_view kName = "PopupHeroList";
const PopupClass<PopupHeroList> popupClass(kName);

constexpr Size kSize{720, 632};
constexpr float kMiddleY = 434;  // it covers the tabs
constexpr Size kList{690, 582};

}  // namespace

PopupHeroList::PopupHeroList() : PopupInterface({.dimming = 0, .backgroundCloses = false, .opening = ShowPopupType::Normal}) {}

PopupHeroList* PopupHeroList::find() { return dynamic_cast<PopupHeroList*>(UIController::getInstance()->findPopup(kName)); }

void PopupHeroList::close()
{
    if (auto* picker = find()) picker->closeNow();
}

void PopupHeroList::tell(std::string_view message, ui::Sound sound)
{
    SimpleNotification::Toast toast{.sound = sound};
    // Moves the toast to the picker's top edge, 434 + 316 = 750.
    if (find()) toast.position.y = kMiddleY + kSize.height / 2;
    SimpleNotification::showNoti(message, toast);
}

PopupHeroList* PopupHeroList::open(const ValueMap& place, BMHeroDelegate* editor)
{
    auto* picker = dynamic_cast<PopupHeroList*>(PopupCreator::findOrCreate(kName));
    if (!picker) return nullptr;
    // Relies on createUI having run, because list_ is null until then.
    picker->setHeroDelegate(editor);
    picker->setData(&place);
    return picker;
}

void PopupHeroList::createUI()
{
    const Size screen = UIController::getInstance()->getMenuUISize();
    setPopupContentSize(kSize);
    setPopupPosition({0.5f, 0.5f}, {screen.width / 2, kMiddleY});

    ui::addPicture(getArea(), "res/dev/ui/menu/basic/img/img_bg_menu_big_01.png", {.size = kSize, .border = 40});
    list_ = BMHeroList::create();
    list_->setContentSize(kList);
    ui::add(getArea(), list_);
    rule_ = ui::addText(getArea(), "", {.size = 26, .color = ui::kCream, .at = ui::at(UIPoint::BottomCenter, {0, 40}), .name = "lbl_rule"});

    // The popup's centre is at 434, not mid-screen, so the box is shifted back: on a screen 1280
    // high, by 206. Order -1 keeps it behind the list.
    auto* outside = ui::addBox(this, screen, {.at = ui::at(UIPoint::Center, {0, screen.height / 2 - kMiddleY}), .order = -1});
    ui::onTap(outside, [this] { closePopup(); }, {.sound = ui::Sound::None});
    outside->setSwallowTouches(false);
}

void PopupHeroList::setData(const Payload& place)
{
    const auto* map = place.as<const ValueMap>();
    if (!map) return;
    list_->setData(*map);
    // Only battle places have a rule of their own; for the support half the cell is 0.
    const int cell = VMHelper::getInt(*map, "HeroFormationType") == int(FormationType::Battle) ? VMHelper::getInt(*map, "PositionId") : 0;
    rule_->setString(party::ruleOfPlace(cell));
}

void PopupHeroList::setHeroDelegate(BMHeroDelegate* editor) { list_->setHeroDelegate(editor); }

void PopupHeroList::changeHeroSlot(int oldHeroId, int newHeroId) { list_->changeHeroSlot(oldHeroId, newHeroId); }
