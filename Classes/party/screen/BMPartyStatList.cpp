#include "party/screen/BMPartyStatList.h"

#include "engine/scene/Events.h"
#include "engine/ui/ScrollView.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"

using namespace engine;

namespace {

constexpr int kListedStats[] = {201, 202, 203, 204, 205, 206, 207, 211, 212, 214, 417, 418, 419, 420, 421, 422, 423};
constexpr int kColumns = 2;
constexpr float kRowHeight = 52;
constexpr Size kCatcher{720, 1100};

std::map<int, FloatsInteger> partyBonuses()
{
    std::map<int, FloatsInteger> sums;
    for (const auto category : {STAT::Category::Artifact, STAT::Category::PartyPassive}) {
        for (const auto& [id, container] : StatManager::getInstance()->findContainerMap(STAT::Group::Item, category)) {
            if (!container->isEnabledStat()) continue;
            for (const StatClass* stat : container->getStatList()) sums[stat->getStatType()] += stat->getStatValue();
        }
    }
    return sums;
}

}  // namespace

bool BMPartyStatList::init()
{
    loadCsb();
    auto* catcher = ui::addBox(getRoot(), kCatcher, {.at = ui::at({0, -getArea()->getContentSize().height}, {0, 0}), .order = -1});
    ui::onTap(catcher, [this] { closeBack(true); }, {.sound = ui::Sound::None});

    ui::Parts panel;
    panel.loadLayout("res/dev/csb/popup/party/PartyStatList.csb", getArea());
    panel.writeText("lbl_title", text("ui_party_stats"));
    panel.bind("list_stats", list_);
    panel.onTap("btn_hide", [this] { closeBack(true); });
    return true;
}

void BMPartyStatList::setData(const Payload&)
{
    const ui::Grid grid{kColumns, {list_->getContentSize().width / kColumns, kRowHeight}};
    list_->removeAll();
    ui::setGrid(list_, grid, std::size(kListedStats));

    auto sums = partyBonuses();
    for (int index = 0; const int stat : kListedStats) {
        const auto* display = StatManager::getStatUIData(stat);
        auto* row = StatSlot::create();
        row->setName(format("stat_%d", stat));
        row->setContentSize(grid.cell);
        row->setSideSpace(15);
        row->setBlackLayout2(index / kColumns % 2 == 1);
        row->setStatSlotType(StatSlotType::Bonus);
        row->setData(display, stat, sums[stat]);
        row->setIconScale(0.77f);
        row->setFontSize(20);
        ui::addText(row, display ? dbText(display->StatName) : "",
                    {.size = 18,
                     .color = ui::kFaint,
                     .area = {165, kRowHeight - 4},
                     .align = AlignX::Left,
                     .alignY = AlignY::Center,
                     .at = ui::at(UIPoint::Left, {58, 0}),
                     .order = int(Custom::UI::TEXT)});
        ui::add(list_, row, ui::gridPlace(grid, index++));
    }
}

void BMPartyStatList::closeBack(bool)
{
    setVisible(false);
    Events::send("BMPartyStatListClose");
}
