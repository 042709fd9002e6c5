#include "items/screens/PopupEquipmentInfo.h"

#include "foundation/VMHelper.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ContainerEquipmentInfo.h"
#include "items/screens/ItemTexts.h"
#include "menu/MenuIds.h"
#include "tutorial/guide/UserGuideController.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/PLoadingBar.h"

#include <algorithm>

using namespace engine;
using Custom::UI;
using DB::Struct::Item::UpgradeData;

namespace {

const PopupClass<PopupEquipmentInfo> popupClass("PopupEquipmentInfo");

constexpr Size kButton{272, 73};
constexpr Size kRequirement{200, 44};

/// What the next step costs.
struct Requirement {
    std::string icon;
    int owned = 0;
    int needed = 0;
    bool isMet = false;
};

Requirement requirementOf(const DB::Struct::Item::UserData& piece)
{
    const auto* items = KorvoItemController::getInstance();
    if (piece.hasLevelsLeft()) {
        return {piece.BasicData->Icon, int(items->getBuildupConsumeItemList(&piece).size()), 1,
                items->getBuildupConsumeItemData(&piece) != nullptr};
    }
    const auto& costs = piece.UpgradeDataList;
    if (costs.empty()) return {};
    const auto stones = std::ranges::find(costs, ItemCategory::Stone, &UpgradeData::ItemCategory);
    const UpgradeData& cost = **(stones != costs.end() ? stones : costs.begin());
    const auto* resources = UserResourceManager::getInstance();
    return {resources->getItemIconPath(cost.ItemCategory, cost.CostItemId), resources->getUserResCnt(cost.CostItemId, cost.ItemCategory),
            cost.Quantity, items->isUpgradeCheck(&piece)};
}

bool canGrow(const DB::Struct::Item::UserData& piece) { return piece.hasLevelsLeft() || piece.hasGradesLeft(); }

}  // namespace

PopupEquipmentInfo::PopupEquipmentInfo() : ReportingPopup({.dimming = 0.75f, .area = kDesignSize}) {}

void PopupEquipmentInfo::createUI()
{
    panel_ = ui::add(getArea(), ContainerEquipmentInfo::create(), ui::at(UIPoint::Center, {0, 60}));
    ui::onTap(panel_->getChild<Widget>("btn_close"), [this] { closePopup(); });

    bar_ = PLoadingBar::create();
    bar_->setLoadingBar("res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu_bj.png",
                        "res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu.png",
                        "res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu.png");
    ui::add(getArea(), bar_, ui::atShare(UIPoint::Center, {0, -0.14f}))->setVisible(false);

    // Even when disabled it can be tapped: it only looks different.
    buildupButton_ = ui::addButton(getArea(),
                                   {.picture = "res/dev/ui/common/button/img/but_gongyong_changyonganniu_huang.png",
                                    .caption = text("ui_0014_10"),
                                    .fontSize = 26,
                                    .size = kButton,
                                    .sort = CustomButton::SortUI::MIDDLE,
                                    .at = ui::atShare({0.5f, 0.3f}),
                                    .name = "btn_buildup"},
                                   [this] { buildup(); });
    ui::onDisabledTap(buildupButton_, [this] { buildup(); });
    requirement_ =
        ui::addButton(getArea(), {.picture = "res/dev/ui/common/base/img/img_bg_textbox_03.png",
                                  .fontSize = 22,
                                  .size = kRequirement,
                                  .sort = CustomButton::SortUI::MIDDLE,
                                  .tap = {.sound = ui::Sound::None},
                                  .at = ui::atShare(UIPoint::Center, {0, -0.2f}, {0, -(kButton.height + kRequirement.height) / 2 - 4}),
                                  .name = "requirement"});

    listen(UserGuideController::kFinishEvent, [this](const Payload& guide) {
        const auto* progress = guide.as<const UserGuideController::Progress>();
        if (progress && progress->contentId == SubMenu::HeroEquipment) closePopup();
    });
}

void PopupEquipmentInfo::setData(const Payload& data)
{
    const auto* map = data.as<const ValueMap>();
    const Piece* piece =
        map ? KorvoItemController::getInstance()->getUserData(ItemType::Equipment, VMHelper::getInt(*map, "ItemId")) : nullptr;
    if (!piece) return;
    recordId_ = piece->Id;
    panel_->setData(recordId_, VMHelper::getInt(*map, "HeroId", 0));
    setEquipmentBuild(*piece);
    setEquipmentButton(*piece);
}

void PopupEquipmentInfo::setEquipmentBuild(const Piece& piece)
{
    bar_->setVisible(true);
    bar_->setPercent(float(piece.buildUpPercent()));
    bar_->setTitleLoadingBarText(canGrow(piece) ? text("data_0050", piece.BuildUp) : text("ui_0005_07"), UIPoint::BottomCenter, {0, 1.12f});
}

void PopupEquipmentInfo::setEquipmentButton(const Piece& piece)
{
    const Requirement next = canGrow(piece) ? requirementOf(piece) : Requirement();
    buildupButton_->setTouchEnabled(next.isMet);
    buildupButton_->setGray(!next.isMet);
    if (next.isMet) buildupButton_->setNotice();
    buildupButton_->setPoint(UI::NOTICE, UIPoint::TopRight, {-0.04f, -0.1f});

    if (!canGrow(piece)) {
        buildupButton_->setString(text("ui_0005_07"));
        requirement_->setString(text("ui_0005_07"));
    } else if (!next.icon.empty()) {
        requirement_->setSpriteFrame(next.icon);
        requirement_->setString(text("data_0041_03", next.owned, next.needed));
        requirement_->setFontColor(next.owned >= next.needed ? Color::white : kAmiss);
    }
}

void PopupEquipmentInfo::setUpdateUIDelegate(UpdateUIDelegate* opener)
{
    ReportingPopup::setUpdateUIDelegate(opener);
    if (panel_) panel_->setUpdateUIDelegate(opener);
}

void PopupEquipmentInfo::buildup()
{
    if (recordId_ == 0) return;
    ReportingPopup::open("PopupGradeup", {{"ItemCategory", int(ItemCategory::Equipment)}, {"Id", recordId_}}, getOpener());
    closePopup();
}
