#include "artifact/screens/ArtifactPanels.h"

#include "artifact/ArtifactDB.h"
#include "artifact/screens/ArtifactPopups.h"
#include "data/DataHelper.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/ImageView.h"
#include "hero/screens/HeroViews.h"
#include "items/screens/GradeStars.h"
#include "items/screens/PopupItemList.h"
#include "items/screens/PriceButton.h"
#include "menu/MenuDelegates.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "ui/ColorHelper.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr int kShownStats = 4;
constexpr int kLevelsInGauge = 10;
constexpr ui::Sound kBuildSound{1201};
constexpr std::string_view kSlotFrame = "res/dev/ui/menu/party/img/img_slot_artifact.png";
constexpr std::string_view kSelectedFrame = "res/dev/ui/menu/party/img/img_slot_artifact_active.png";

}  // namespace

std::string artifactPicture(const Artifact& artifact)
{
    return format(artifact.BasicData->InboxIcon, artifact.Grade != 0 ? artifact.Grade : artifact.BasicData->BasicGrade);
}

void showArtifactInfo(const Artifact& artifact)
{
    auto* tile = ItemListSlot::create();
    tile->setData(&artifact);
    tile->showArtifactInfo();
}

// ---- A slot

bool PartyArtifactSlot::init(int listNo, SelectDelegate* selector, UpdateUIDelegate* tab)
{
    if (!CustomUI::init()) return false;
    listNo_ = listNo;
    selector_ = selector;
    tab_ = tab;
    setName(format("btn_artifact_%d", listNo_));
    setTag(listNo_);
    setButton(kSlotFrame);
    lock_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_locked_01.png", {.name = "img_locked"});
    vacancy_ = ui::addPicture(this, "res/dev/ui/menu/party/img/icon_party_vacancy.png");
    stars_ = ui::add(this, GradeStars::create(), ui::at(UIPoint::OnBottom, {0, 14}), UIOrder::Topmost);
    stars_->setScale(0.9f);

    setAnimation("res/local/spine/ui/btn_artifact/", "halo");
    setPoint(UI::ANIMATION, UIPoint::Center);
    animCompleteCallback([this](const std::string& animation, const Playback&) {
        if (animation == "artifact_press" && isSelected_) playAnimation("artifact_idle", true);
    });
    ui::onTap(this, [this] { artifactTouchEvent(); });
    return true;
}

void PartyArtifactSlot::setData(const Artifact* artifact, int slotsBought)
{
    artifact_ = artifact;
    lock_->setVisible(!artifact && slotsBought < listNo_);
    vacancy_->setVisible(!artifact && slotsBought >= listNo_);
    stars_->setVisible(artifact != nullptr);
    if (artifact) {
        setIcon(artifactPicture(*artifact), Custom::Source::File);
        setScale(UI::ICON, 0.85f);
        stars_->setGrade(artifact->Grade);
    }
    setVisible(UI::ICON, artifact != nullptr);
    setSelectedArtifactSlot(0);
}

void PartyArtifactSlot::setSelectedArtifactSlot(int artifactId)
{
    isSelected_ = artifact_ && artifact_->Id == artifactId;
    setButton(isSelected_ ? kSelectedFrame : kSlotFrame);
    setScale(isSelected_ ? 1 : 0.85f);
    setTouchEnabled(!isSelected_);
    setVisible(UI::ANIMATION, isSelected_);
    if (isSelected_)
        playAnimation("artifact_press", false);
    else
        stopAnimation();
}

void PartyArtifactSlot::artifactTouchEvent()
{
    if (!artifact_) return void(ReportingPopup::open(lock_->isVisible() ? "PopupArtifactBuy" : "PopupArtifactMake", listNo_, tab_.get()));
    if (selector_) selector_->setSelectedUI(artifact_->Id);
}

// ---- Stats

bool ContainerArtifactStat::init(engine::Size size, Look look)
{
    if (!Layout::init()) return false;
    look_ = look;
    setContentSize(size);
    const bool isCompact = look_ == Look::Compact;
    constexpr float kGap = 70;
    grid_ = isCompact ? ui::Grid{1, {size.width, size.height / kShownStats}}
                      : ui::Grid{2, {(size.width - kGap) / 2, size.height / 2}, {kGap, 0}};
    for (int i = 0; i < kShownStats; ++i) {
        auto* cell = cells_.emplace_back(StatSlot::create());
        cell->setContentSize(grid_.cell);
        cell->setSideSpace(isCompact ? 8 : 4);
        cell->setStatSlotType(StatSlotType::Artifact);
        cell->setBlackLayout(isCompact && i % 2 == 0);
        cell->setFontSize(isCompact ? 18 : 26);
        cell->setIconScale(isCompact ? 0.6f : 1.2f);
        ui::add(this, cell, ui::gridPlace(grid_, i));
        if (isCompact)
            names_.push_back(ui::addText(cell, "",
                                         {.size = 17,
                                          .color = ui::kCream,
                                          .area = {146, 26},
                                          .align = AlignX::Left,
                                          .alignY = AlignY::Center,
                                          .at = ui::at(UIPoint::Left, {42, 0}),
                                          .order = UIOrder::Topmost}));
    }
    name_ = ui::addText(
        this, "",
        {.size = 26, .area = {size.width, grid_.cell.height}, .align = AlignX::Center, .at = ui::at(UIPoint::BottomCenter, {0, 18})});
    return true;
}

void ContainerArtifactStat::setData(const Artifact& artifact)
{
    const auto* container = StatManager::getInstance()->findStatContainer(STAT::Category::Artifact, artifact.Id);
    auto stats = container ? container->getStatListBySortNum(false) : StatContainer::Stats();
    const bool isAlone = look_ == Look::Large && stats.size() == 1;
    ui::place(cells_.front(), isAlone ? ui::Place(UIPoint::TopCenter) : ui::gridPlace(grid_, 0));
    name_->setString(isAlone ? dbText(stats.front()->getStatData()->TypeData->StatName) : "");
    const std::size_t stillToCome = look_ == Look::Compact ? DB::table<DB::ArtifactDB>().countStatsAtTop(artifact) : 0;
    stats.resize(cells_.size());
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        const StatClass* stat = stats[i];
        const auto* type = stat ? stat->getStatData()->TypeData : nullptr;
        cells_[i]->setVisible(stat || i < stillToCome);
        cells_[i]->setData(type, stat ? stat->getStatType() : 0, stat ? stat->getStatValue() : FloatsInteger());
        if (!names_.empty()) names_[i]->setString(type ? dbText(type->StatName) : "");
        ui::onTap(cells_[i], [type] { heroes::showStatTooltip(type); });
    }
}

void ContainerArtifactStat::playAction()
{
    for (auto* cell : cells_) cell->playActionText();
}

// ---- The selected artifact

bool ContainerArtifactBuild::init(UpdateUIDelegate* tab)
{
    tab_ = tab;
    loadLayout("res/dev/csb/menu/party/artifact/container_party_artifact_build.csb", this);
    picture_ = ui::add(part("picture"), CustomUI::create());

    gauge_ = ui::add(part("gauge_bar"), PLoadingBar::create());
    gauge_->setLoadingBar("res/dev/ui/common/base/img/img_bg_bar_menu_small_01.png", "res/dev/ui/common/base/img/img_bar_menu_small_01.png",
                          "res/dev/ui/menu/party/img/img_bar_artifact_flash.png");
    gauge_->setTextFontSize(18);
    ui::addPicture(gauge_->getBackground(), "res/dev/ui/common/icon/img/icon_grade_star.png", {.at = ui::at(UIPoint::OnRight, {18, 0})});

    Node* holder = part("container_slot");
    stats_ = ui::add(holder, make<ContainerArtifactStat>(holder->getContentSize(), ContainerArtifactStat::Look::Compact));
    createButtons();
    return true;
}

void ContainerArtifactBuild::createButtons()
{
    buildup_ =
        ui::addButton(part("buildupNode"), {.look = ButtonLook::Upgrade, .tap = {.sound = kBuildSound}, .name = "btn_artifact_raise"},
                      [this] { report(UpType::BuildUp); });

    gradeup_ =
        ui::addButton(part("buildupNode"), {.look = ButtonLook::Evolve, .size = buildup_->getContentSize(), .name = "btn_artifact_grade"},
                      [this] { report(UpType::GradeUp); });

    ui::addButton(part("changeNode"),
                  {.picture = "res/dev/ui/common/button/img/img_btn_change_artifact.png", .name = "btn_artifact_change"},
                  [this] { report(UpType::Change); });
}

void ContainerArtifactBuild::report(UpType kind)
{
    if (tab_) tab_->updateUI(kind, {});
}

void ContainerArtifactBuild::setArtifactBuildUI(bool flash)
{
    const Artifact* artifact = DB::table<DB::ArtifactDB>().find(artifactId_);
    if (!artifact) return;
    setPartPicture("picture", ItemListSlot::artifactFrame(*artifact));
    picture_->setIcon(artifactPicture(*artifact), Custom::Source::File);
    writeText("label_name", dbText(artifact->BasicData->Name) + "\n" + text("data_0050", artifact->BuildUp),
              {.color = ::Color::ColorHelper::getTextColor(artifact->BasicData->TypeColor)});

    const bool isComplete = !artifact->hasLevelsLeft() && !artifact->hasGradesLeft();
    gauge_->setPercent(isComplete ? 100 : ui::percentOf(artifact->BuildUp - 1, artifact->BuildMaximum - 1));
    gauge_->setTitleLoadingBarText(text("data_0045_09", artifact->BuildUp, kLevelsInGauge), UIPoint::BottomCenter, {0, 1});
    gauge_->setLoadingBarText(artifact->hasGradesLeft() ? std::to_string(artifact->Grade + 1) : text("ui_0005_07"), UIPoint::Left,
                              {1.2f, 0});

    stats_->setData(*artifact);
    setBuildupBtn(*artifact);
    if (!flash) return;
    stats_->playAction();
    gauge_->actionLoadingBar(true, false);
}

void ContainerArtifactBuild::setBuildupBtn(const Artifact& artifact)
{
    buildup_->setVisible(artifact.hasLevelsLeft());
    gradeup_->setVisible(!artifact.hasLevelsLeft());
    gradeup_->setString(text(artifact.hasGradesLeft() ? "ui_0040_08" : "ui_0005_07"));
    PriceButton::setObstacle(gradeup_, artifact.hasGradesLeft() ? "" : text("ui_0013_06"));
    if (artifact.BuildDataList.empty()) return;
    const auto& price = *artifact.BuildDataList.front();
    PriceButton::show(buildup_, costOf(price), text("data_0047_01", price.Quantity), text("ui_0040_01"));
}

// ---- None selected

bool ContainerArtifactMake::init()
{
    loadLayout("res/dev/csb/menu/party/artifact/container_party_artifact_make.csb", this);
    writeText("label_top", text("ui_0015_07"));
    writeText("label_bottom", text("ui_0015_08"));
    ui::addButton(part("initMakeNode"),
                  {.icon = "res/dev/ui/common/icon/img/icon_backpack_details_01.png",
                   .caption = text("ui_0015_01"),
                   .fontSize = 22,
                   .size = {240, 72},
                   .sort = CustomButton::SortUI::MIDDLE,
                   .name = "btn_artifact_list"},
                  [] { ReportingPopup::open("PopupItemList", {{"UIDispType", int(PopupItemList::Artifacts)}}, nullptr); });
    return true;
}
