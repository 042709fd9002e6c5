#include "events/missions/popups/PopupMission.h"

#include "engine/ui/ListView.h"
#include "events/missions/MissionController.h"
#include "events/missions/popups/SlotMission.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/MoreArrow.h"

using namespace engine;
using DB::Quest::ContentType;

namespace {

const PopupClass<PopupMission> popupClass("PopupMission");

constexpr Size kBox{589.6f, 800};
constexpr Size kPlate{kBox.width, 67};
constexpr Size kPanel{kBox.width * 0.94f, kBox.height * 0.96f - kPlate.height / 2};
constexpr Size kList{kPanel.width, kPanel.height * 0.98f};
constexpr Size kRow{kBox.width * 0.92f, 115};
constexpr Size kTab{200, 70};
constexpr std::size_t kRowsInView = 6;

struct TabLook {
    int contentId;
    ContentType missions;
    std::string_view title;
    std::string_view icon;
    std::string_view name;
};

constexpr TabLook kTabs[] = {
    {54100, ContentType::Guide, "ui_0139_01", "res/dev/ui/menu/quest/img/icon_mission_guide.png", "tab_guide"},
    {54200, ContentType::Repeat, "ui_0139_02", "res/dev/ui/menu/quest/img/icon_mission_repeat.png", "tab_repeat"},
};

MissionController::Missions listedMissions(ContentType type)
{
    auto missions = MissionController::getInstance()->getMissionList(type);
    if (type != ContentType::Guide) return missions;
    std::erase_if(missions, [](const auto* step) { return step->collected && !step->isLocked(); });
    missions.resize(std::min(missions.size(), kRowsInView));
    return missions;
}

}  // namespace

PopupMission::PopupMission() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist", goalUI::kSheet}, .dimming = 0.75f}) {}

void PopupMission::createUI()
{
    auto* box = addBox("res/dev/ui/popup/img/img_bg_popup_01.png", kBox, UIPoint::Center, 10);

    auto* plate = ui::addPicture(box, "res/dev/ui/popup/img/img_popup_title_01.png",
                                 {.size = kPlate, .border = 20, .at = UIPoint::OnTop, .order = UIOrder::Topmost, .name = "spTitle"});
    title_ = ui::addText(plate, "", {.size = 36, .area = {kPlate.width - 100, 70}, .align = AlignX::Center});
    emptyNotice_ = ui::addText(box, text("ui_0057_01"), {.size = 46, .order = UIOrder::Topmost});
    emptyNotice_->setVisible(false);

    createSubButton(Guide);
    createSubButton(Repeat);
}

// The tabs hang from the box's lower edge.
void PopupMission::createSubButton(TabIndex index)
{
    const TabLook& look = kTabs[index];
    auto* button = ui::addButton(getBox(),
                                 {.picture = "res/dev/ui/menu/basic/img/img_btn_tab_top_02.png",
                                  .icon = look.icon,
                                  .caption = text(look.title),
                                  .fontSize = 22,
                                  .size = kTab,
                                  .tap = {.sound = ui::Sound::None, .lock = false},
                                  .at = ui::at({10 + float(index) * kTab.width, 0}, {0, 1}),
                                  .name = look.name},
                                 [this, index] { showTab(index); });
    if (MissionController::getInstance()->enabledCollectMissionData(look.missions)) button->setNotice();
    tabs_[index].button = button;
}

void PopupMission::setData(const Payload& data)
{
    if (const auto* mission = data.as<DB::Struct::MissionData>()) showTab(mission->isGuide() ? Guide : Repeat);
}

void PopupMission::showTab(TabIndex index)
{
    if (!tabs_[index].panel) createPanel(index);
    title_->setString(text(kTabs[index].title));
    emptyNotice_->setVisible(tabs_[index].list->getCount() == 0);

    for (const Tab& tab : tabs_) {
        const bool isChosen = &tab == &tabs_[index];
        if (tab.panel) tab.panel->setVisible(isChosen);
        tab.button->initButtonTexture(isChosen ? "res/dev/ui/menu/basic/img/img_btn_tab_top_01.png"
                                               : "res/dev/ui/menu/basic/img/img_btn_tab_top_02.png");
        tab.button->setTouchEnabled(!isChosen);
        if (isChosen) tab.button->setVisible(Custom::UI::NOTICE, false);
    }
}

void PopupMission::createPanel(TabIndex index)
{
    Tab& tab = tabs_[index];
    tab.panel = ui::addPicture(getBox(), "res/dev/ui/menu/basic/img/img_bg_menu_box_05.png",
                               {.size = kPanel, .border = 20, .at = ui::atShare(UIPoint::BottomCenter, {0, 0.02f})});
    tab.list = ui::addList(tab.panel, kList, {.gap = (kList.height - kRowsInView * kRow.height) / (kRowsInView - 1), .name = "ListView"});
    tab.list->setPadding((kList.width - kRow.width) / 2, 0);
    fillList(index);
    index == Guide ? tab.list->setTouchEnabled(false) : createArrows();
}

void PopupMission::fillList(TabIndex index)
{
    ListView* list = tabs_[index].list;
    list->removeAll();
    for (auto* mission : listedMissions(kTabs[index].missions)) {
        auto* row = SlotMission::create(kRow, this);
        list->addChild(row);
        row->setData(mission);
    }
    list->jumpToTop();
}

// The chain moves up by one row; the row of a repeat mission has already redrawn itself.
void PopupMission::updateUI(UpType, const Payload& collected)
{
    const auto* mission = collected.as<DB::Struct::MissionData>();
    if (!mission || !mission->isGuide() || !mission->collected) return;
    fillList(Guide);
    emptyNotice_->setVisible(tabs_[Guide].list->getCount() == 0);
}

void PopupMission::createArrows()
{
    up_ = ui::add(tabs_[Repeat].panel, make<MoreArrow>("top"), ui::at({kPanel.width / 2, kPanel.height - 14}), UIOrder::Topmost);
    down_ = ui::add(tabs_[Repeat].panel, make<MoreArrow>("bottom"), ui::at({kPanel.width / 2, 0}), UIOrder::Topmost);
    tabs_[Repeat].list->onScroll([this](ScrollView*, ScrollView::Event) { playArrowAnimation(); });
    playArrowAnimation();
}

void PopupMission::playArrowAnimation()
{
    const ListView* list = tabs_[Repeat].list;
    const float hiddenBelow = -list->getInnerPosition().y;
    const float hiddenAbove = list->getInnerSize().height - kList.height - hiddenBelow;
    up_->setMore(hiddenAbove > kRow.height / 2);
    down_->setMore(hiddenBelow > kRow.height / 2);
}

void PopupMission::onExit()
{
    for (const TabLook& tab : kTabs) UIMenuNoticeController::getInstance()->setNotice(tab.contentId, false);
    PopupInterface::onExit();
}
