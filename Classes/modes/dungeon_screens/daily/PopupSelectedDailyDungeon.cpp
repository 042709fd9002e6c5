#include "battle/characters/CharElementType.h"
#include "engine/action/Actions.h"
#include "menu/BottomMenuController.h"
#include "modes/dungeon/ModeDataManager.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/TapHint.h"

#include <algorithm>

using namespace engine;

namespace {

struct CardShape {
    Size size;
    Vec2 picture, plate, badge;
};
constexpr CardShape kTall{{200, 445}, {100, 270}, {100, 130}, {100, 392}};
constexpr CardShape kWide{{470, 230}, {122, 115}, {338, 130}, {235, 230}};

struct Card {
    int dungeonId;
    int element;
    Vec2 middle;  ///< as fractions of the screen
    const CardShape& shape;
};
constexpr Card kCards[] = {
    {28000101, 1, {0.19f, 0.58f}, kTall},
    {28000201, 2, {0.5f, 0.58f}, kTall},
    {28000301, 3, {0.81f, 0.58f}, kTall},
    {28000401, 99, {0.5f, 0.28f}, kWide},
};

/// The four daily dungeons. Those that are open today can be entered.
class PopupSelectedDailyDungeon : public PopupInterface {
public:
    PopupSelectedDailyDungeon()
        : PopupInterface(
              {.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist", "res/dev/ui/menu/sheet_menu_dungeon.plist"}, .dimming = 0.88f})
    {
    }

private:
    void createUI() override
    {
        ui::addText(getArea(), text("ui_0117_15"), {.size = 48, .color = ui::kGold, .at = ui::atShare(Vec2{0.5f, 0.82f})});
        ui::addTapHint(getArea(), text("ui_0019_29"), 0.14f);

        cards_ = ui::addBox(getArea(), getArea()->getContentSize());
        addCards();
        ui::onNewDay(this, [this] {
            cards_->removeAll();
            addCards();
        });
    }

    void addCards()
    {
        for (const auto* dungeon : ModeDataManager::getDailyDataListByELType()) {
            const Card* card = std::ranges::find(kCards, dungeon->DungeonId, &Card::dungeonId);
            if (card != std::end(kCards)) addCard(*card, *dungeon);
        }
    }

    void addCard(const Card& card, const ModeDataManager::Daily& dungeon)
    {
        const CardShape& shape = card.shape;
        auto* box =
            ui::addBox(cards_, shape.size, {.shields = true, .at = ui::atShare(card.middle), .name = format("card_%d", card.dungeonId)});
        ui::addPicture(
            box, dungeon.isOpen ? "res/dev/ui/menu/basic/img/img_bg_menu_big_01.png" : "res/dev/ui/menu/basic/img/img_bg_menu_box_10.png",
            {.size = shape.size, .border = 40});
        ui::setGray(ui::addPicture(box, dungeon.InfoIcon, {.at = ui::at(shape.picture)}), !dungeon.isOpen);
        ui::add(box, CharElementType::create(), ui::at(shape.badge))->setElementType(card.element, 0);

        auto* plate = ui::addPicture(box, "res/dev/ui/menu/basic/img/img_bg_textbox_01.png",
                                     {.size = {170, 60}, .border = 20, .at = ui::at(shape.plate)});
        ui::addText(plate, dbText(dungeon.DungeonName + "_01"),
                    {.size = 24, .area = {156, 54}, .align = AlignX::Center, .alignY = AlignY::Center});
        ui::addText(
            plate, dbText(dungeon.DungeonName + "_02"),
            {.size = 20, .area = {170, 60}, .align = AlignX::Center, .alignY = AlignY::Center, .at = ui::atShare({0.5f, 0}, {0.5f, 1})});

        ui::onTap(box, [this, id = card.dungeonId, isOpen = dungeon.isOpen] {
            isOpen ? enterDailyDungeonMenu(id) : SimpleNotification::showNoti(text("ui_0019_22"));
        });
    }

    void enterDailyDungeonMenu(int dungeonId)
    {
        const ValueMap dungeon{{"ModeType", int(ModeType::DailyDungeon)}, {"DungeonId", dungeonId}};
        if (BottomMenuController::getInstance()->change(MainMenu::DailyDungeon, &dungeon)) closeNow();
    }

    Node* cards_ = nullptr;
};

const PopupClass<PopupSelectedDailyDungeon> popupClass("PopupSelectedDailyDungeon");

}  // namespace
