/*
 * Builds the tower's screen, fills it once the player's record has arrived, and leads from the
 * enter button into a ticket purchase or a fight. The widgets are created first and the record is
 * requested last, since the answer can come before the request returns. From then on setUI redraws
 * the floors and the button from that one record after a purchase, a collected reward or a new
 * day.
 */
#include "app/TimeManager.h"
#include "items/screens/PriceButton.h"
#include "modes/dungeon_screens/DungeonEntry.h"
#include "modes/dungeon_screens/DungeonScreen.h"
#include "modes/tower/screens/ContainerTower.h"
#include "modes/tower/screens/TowerWidgets.h"
#include "party/editors/DungeonFormationPanels.h"
#include "ui/widgets/Countdown.h"

using namespace engine;

/// The tower's screen: the floors, the party below them, and the button for the next fight.
class BMContentTower : public DungeonScreen {
public:
    void reloadContentUI() override;

protected:
    void loadAtlas() override;
    void createContentUI() override;

private:
    void initUI();
    void setUI();
    void setEnterButton();

    void enterTapped();
    void enterTower();

    TowerManager::Record* towerData_ = nullptr;
    ContainerTower* floorList_ = nullptr;
    UIDungeonFormation* formationBar_ = nullptr;
    CustomButton* enterButton_ = nullptr;
};

namespace {

const ContentScreenClass<BMContentTower> screenClass({MainMenu::Tower});

TowerManager& towers() { return *TowerManager::getInstance(); }

}  // namespace

void BMContentTower::loadAtlas()
{
    addAtlas("res/dev/ui/menu/sheet_menu_dungeon_tower.plist");
    addAtlas("res/dev/ui/menu/sheet_menu_party.plist");
}

void BMContentTower::createContentUI()
{
    floorList_ = ui::add(getMainContent(), ContainerTower::create(), ui::at(UIPoint::TopCenter, {0, -14}));
    formationBar_ =
        ui::add(getMainContent(), UIDungeonFormation::create(ModeType::Tower, {kSize.width, 320}), ui::at(UIPoint::BottomCenter, {0, 20}));
    enterButton_ = ui::addButton(formationBar_,
                                 {.look = ButtonLook::Yellow + ButtonLook::Big,
                                  .size = {290, 84},
                                  .sort = CustomButton::SortUI::MIDDLE,
                                  .tap = {.sound = ui::Sound::EnterFight, .pays = true},
                                  .at = tower::onPartyBar(),
                                  .name = "btn_enter"},
                                 [this] { enterTapped(); });
    loadTip(MainMenu::Tower);

    const auto loaded = [this](TowerManager::Record* record) {
        towerData_ = record;
        // Loading is completed without a record as well; the screen then stays without floors and
        // its button does nothing.
        if (record && isOnScene()) initUI();
        loadComplete();
    };
    towers().initTower(ui::orElse(TowerManager::RecordDone(ifAlive(this, loaded)), ifAlive(this, [this] { loadComplete(); })));
}

void BMContentTower::initUI()
{
    // The tower has to be selected before setUI, which lists the floors of the selected tower.
    towers().setDungeonId(towerData_->DungeonTowerId);
    ui::addCountdown(formationBar_, tower::onPartyBar({14, 68}), [until = ResetType(towerData_->Info->EnterResetType)] {
        return text("data_0067_04", TimeManager::getInstance()->getAfterString(until));
    });
    setUI();
    ui::onNewDay(this, [this] { setUI(); });

    // After a won fight, opening the screen collects that floor's reward. A lost fight gives 0 and
    // asks for nothing, and a reward already collected only leads to another redraw.
    const int cleared = towers().getLastClearRank();
    if (cleared != 0) towers().collectReward(towers().getTowerLevelData(cleared), ui::waitFor(this, [this](auto*) { setUI(); }));
}

void BMContentTower::setUI()
{
    floorList_->setData(towerData_);
    setEnterButton();
}

void BMContentTower::reloadContentUI()
{
    // A reload can come before the record has arrived.
    if (towerData_) setUI();
}

void BMContentTower::setEnterButton()
{
    const auto* cost = towerData_->NextCost;
    // The order matters: a finished tower comes before tickets, and tickets before the limit on
    // extra ones. With 2 tickets the count is shown even if no more can be bought. With none, 1 of
    // 3 extras used and a known cost, the price is shown; at 3 of 3 the limit text is.
    if (!towerData_->CurrentLevel) return PriceButton::show(enterButton_, text("ui_0050_01"), text("ui_0136_01"));
    if (towerData_->EnterTicket > 0) return DungeonEntry::showTickets(enterButton_, towerData_->EnterTicket, towerData_->Info->EnterLimit);
    if (towerData_->ExtraCount >= towerData_->MaxExtraCount || !cost)
        return PriceButton::show(enterButton_, text("ui_0021_15"), text("ui_0019_28"));
    PriceButton::show(enterButton_, {cost->ItemCategory, cost->ItemId, cost->Quantity}, text("data_0060_15", cost->Quantity));
}

// --- Actions

void BMContentTower::enterTapped()
{
    if (!towerData_) return;
    // Without a ticket the tap only buys one, and the player taps again to fight. With a ticket,
    // the party step comes first and enterTower follows from it.
    if (towerData_->EnterTicket < 1) return towers().buyTowerEnterTicket(ui::waitFor(this, [this](auto*) { setUI(); }));
    DungeonEntry::withParty(this, ModeType::Tower, nullptr, [this] { enterTower(); });
}

void BMContentTower::enterTower()
{
    // The code from beginPlay goes straight to begun; it is -1 if there is no floor to fight.
    DungeonEntry::start(this, ModeType::Tower, [](PlayMode::Done begun) { towers().beginPlay(begun); });
}
