#include "party/screen/BMPartyStatList.h"

#include "engine/scene/Events.h"
#include "engine/ui/ScrollView.h"
#include "stats/StatWidgets.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr int kColumns = 2;
constexpr float kRowHeight = 52;
constexpr Size kCatcher{720, 1100};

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

void BMPartyStatList::setData(const Payload&) { stats::show(list_, kColumns, kRowHeight, stats::linesOf(stats::ofParty(true))); }

void BMPartyStatList::closeBack(bool)
{
    setVisible(false);
    Events::send("BMPartyStatListClose");
}
