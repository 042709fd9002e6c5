/*
 * Shows ranked players one page at a time under two tabs. createUI must have run before setData,
 * because reloadUI uses the tab buttons and select uses the list and the frame. From setData on,
 * control runs through reloadUI to select, which empties the list and asks for the first page.
 * Reaching the end of the list asks for the following page, using the requests of the tab in
 * selected_.
 */
#include "engine/ui/ListView.h"
#include "modes/tower/TowerManager.h"
#include "net/V2HttpSession.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/ListEnd.h"

using namespace engine;

/// The rankings of this season and the last. Scrolling to the end of the list loads the next page.
class PopupTowerRanking : public PopupInterface {
public:
    PopupTowerRanking();

protected:
    void createUI() override;
    void setData(const Payload& record) override;

private:
    struct Tab;

    CustomButton* createSubButton(const Tab& tab, float x);
    void reloadUI();
    void select(const Tab& tab);
    void loadRanking(bool first);

    const TowerManager::Record* record_ = nullptr;
    const Tab* selected_ = nullptr;
    int season_ = 0;
    ui::Pages pages_;

    std::vector<CustomButton*> subButtons_;
    Sprite* frame_ = nullptr;
    ListView* list_ = nullptr;
    Node* userRanking_ = nullptr;

    static const Tab kCurrent, kPrevious;
};

// Holds everything that differs between the two rankings, including the requests as pointers to
// methods of TowerManager. A tab is recognised by its address, so pass kCurrent or kPrevious
// themselves and not a copy.
struct PopupTowerRanking::Tab {
    using Ask = void (TowerManager::*)(TowerManager::PageDone);

    int id;
    const char* name;
    const char* caption;
    const char* title;
    Ask firstPage;
    Ask nextPage;
};

const PopupTowerRanking::Tab PopupTowerRanking::kCurrent = {
    35100, "tab_current", "ui_0081_28", "data_0093", &TowerManager::callbackRecordList, &TowerManager::nextRecordList};
const PopupTowerRanking::Tab PopupTowerRanking::kPrevious = {
    35110, "tab_previous", "ui_0081_30", "ui_0081_30", &TowerManager::callbackPrevRecordList, &TowerManager::prevNextRecordList};

namespace {

const PopupClass<PopupTowerRanking> popupClass("PopupTowerRanking");

constexpr Size kBox{640, 940};
constexpr Size kRow{560, 76};
constexpr float kListTop = 140;
constexpr float kMargin = 30;
constexpr std::size_t kPageSize = 10;
constexpr int kMedals = 3;

/// One row of the ranking.
class SlotTowerRanking : public Layout {
public:
    /// Place 0 means not ranked.
    static SlotTowerRanking* create(int place, const std::string& nickname, int floor, bool isOwn)
    {
        auto* row = make<SlotTowerRanking>();
        row->setContentSize(kRow);
        ui::addPicture(row, format("res/dev/ui/popup/img/img_inbox_list_%02d.png", isOwn ? 2 : 1), {.size = kRow, .border = 20});
        // The number starts at 76 to clear the medal, which is 52 wide around 42 and so ends at
        // 68. Without a place there is no medal, and the text can start at 24.
        ui::addText(row, place != 0 ? text("data_0080_01", place) : text("ui_0081_48"),
                    {.size = 26, .at = ui::at(UIPoint::Left, {place != 0 ? 76.f : 24.f, 0})});
        ui::fitLine(
            ui::addText(row, nickname, {.size = 26, .color = isOwn ? ui::kGold : Color::white, .at = ui::atShare(Vec2{0.56f, 0.5f})}), 260);
        // Leaving here also keeps place 0 from the medal test below, which it would pass and then
        // ask for an icon numbered 00.
        if (place == 0) return row;

        ui::addText(row, std::to_string(floor), {.size = 26, .color = ui::kGold, .at = ui::at(UIPoint::Right, {-26, 0})});
        if (place <= kMedals)
            ui::addPicture(row, format("res/dev/ui/menu/ranking/img/icon_menu_rank_%02d.png", place),
                           {.fit = {52, 52}, .at = ui::at({42, kRow.height / 2})});
        return row;
    }
};

}  // namespace

PopupTowerRanking::PopupTowerRanking() : PopupInterface({.box = kBox}) {}

void PopupTowerRanking::createUI()
{
    createCloseButton2();
    subButtons_ = {createSubButton(kCurrent, 40), createSubButton(kPrevious, 250)};
    frame_ = ui::addPicture(getBox(), "res/dev/ui/common/base/img/img_bg_box_02.png", {.at = ui::at(UIPoint::TopCenter, {0, -kListTop})});
    list_ = ui::addList(getBox(), kRow, {.gap = 3, .at = ui::at(UIPoint::TopCenter, {0, -kListTop - 10}), .name = "list_ranking"});
    // The list is filled from outside this callback too, so it has to ask pages_ first whether
    // another page is left.
    ui::onEndReached(list_, [this] {
        if (pages_.hasMore()) loadRanking(false);
    });
}

CustomButton* PopupTowerRanking::createSubButton(const Tab& tab, float x)
{
    // The tap keeps a reference to the tab, which is valid because both tabs are static. The
    // button's lower left corner is at height 940 - 140 = 800, where the top of the frame is, so
    // the tab stands on the frame.
    auto* button = ui::addButton(getBox(),
                                 {.picture = "res/dev/ui/menu/basic/img/img_btn_tab_top_02.png",
                                  .caption = text(tab.caption),
                                  .size = {200, 60},
                                  .tap = {.sound = ui::Sound::Tab},
                                  .at = ui::at({x, kBox.height - kListTop}, {0, 0}),
                                  .name = tab.name},
                                 [this, &tab] { select(tab); });
    button->setTag(tab.id);
    return button;
}

void PopupTowerRanking::setData(const Payload& data)
{
    // The empty record stands in when the payload holds none, so record_ is never null after this.
    // It is static because record_ keeps only a pointer; for the same reason a record that is
    // passed in must outlive the popup.
    static const TowerManager::Record kNoRecord;
    record_ = data.as<const TowerManager::Record>() ? data.as<const TowerManager::Record>() : &kNoRecord;
    reloadUI();
    ui::onNewWeek(this, [this] { reloadUI(); });
}

void PopupTowerRanking::reloadUI()
{
    season_ = record_->RepeatCount;
    // The last button is the tab of the previous season, because createUI puts it second. With a
    // RepeatCount of 1 there is no earlier season to show, from 2 on there is.
    subButtons_.back()->setVisible(season_ > 1);

    const std::string nickname = GameServer::V2HttpSession::getInstance()->getNickname();
    // A new week runs this method again, so the old row has to go before its successor is added.
    if (userRanking_) userRanking_->remove();
    userRanking_ = ui::add(getBox(), SlotTowerRanking::create(record_->UserRank, nickname, record_->LastRank, true),
                           ui::at(UIPoint::BottomCenter, {0, kMargin}));
    userRanking_->setName("own_rank");
    // Without this reset, select would take the current tab for already open and return without
    // loading anything.
    selected_ = nullptr;
    select(kCurrent);
}

void PopupTowerRanking::select(const Tab& tab)
{
    // The exchange stores the new tab and compares the old one in a single step, so a tap on the
    // open tab neither clears the list nor sends a request.
    if (std::exchange(selected_, &tab) == &tab) return;
    reloadBasicPopupUI(text(tab.title, season_));
    for (auto* button : subButtons_) {
        // The size is read before the picture is swapped and set again afterwards, so the tab
        // keeps it whatever the new picture measures.
        const Size size = button->getContentSize();
        button->setButton(format("res/dev/ui/menu/basic/img/img_btn_tab_top_%02d.png", button->getTag() == tab.id ? 1 : 2));
        button->setContentSize(size);
    }

    // The own row is built from the current record, so it would be wrong under last season's
    // ranking.
    userRanking_->setVisible(&tab == &kCurrent);
    // The previous tab has 940 - 140 - 30 = 770 for the frame. The current one gives up 76 + 12
    // for the own row, which leaves 682. The list is 20 lower than the frame in both cases.
    const float height = kBox.height - kListTop - kMargin - (userRanking_->isVisible() ? kRow.height + 12 : 0);
    ui::setSlices(frame_, {kRow.width + 20, height}, 20);
    list_->removeAll();
    list_->setContentSize({kRow.width, height - 20});
    list_->jumpToTop();
    // Paging starts over only after the list is empty and before the first request, so that the
    // new tab begins with its own first page.
    pages_.restart();
    loadRanking(true);
}

void PopupTowerRanking::loadRanking(bool first)
{
    // Pages are appended in the order in which they arrive. The player's own row is found by the
    // id and not by the nickname.
    const auto addPage = [this](const std::vector<DB::Struct::Tower::RankData*>& page) {
        const auto ownId = GameServer::V2HttpSession::getInstance()->getPID();
        for (const auto* row : page)
            list_->addChild(SlotTowerRanking::create(row->UserRank, row->Nickname, row->LastRank, row->UserId == ownId));
    };
    (TowerManager::getInstance()->*(first ? selected_->firstPage : selected_->nextPage))(pages_.waitFor(this, kPageSize, addPage));
}
