#include "items/screens/extraction/PopupEquipmentExtract.h"

#include "battle/characters/AtlasManager.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ItemTexts.h"
#include "items/screens/PriceButton.h"
#include "items/screens/SlotGradeStat.h"
#include "items/screens/SlotReqItem.h"
#include "items/screens/extraction/ContainerEquipmentExtract.h"
#include "items/screens/inventory/PopupUserInventory.h"
#include "net/V2SM.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using Custom::UI;

namespace {

const PopupClass<PopupEquipmentExtract> popupClass("PopupEquipmentExtract");

constexpr Size kFrame{680, 598};
constexpr Size kYieldRow{700, 110};
constexpr float kYieldStep = 120;
constexpr float kGradeStep = 58;  // as wide as the bag's count beside the buttons allows
constexpr float kTabGap = 6;
constexpr float kCloseY = 104;  // in the row of buttons
constexpr int kGrades = 8;
constexpr int kClasses = 3;

constexpr std::string_view kChosenTab = "res/dev/ui/menu/inventory/img/img_btn_tab_inventory_02_wide.png";
constexpr std::string_view kOtherTab = "res/dev/ui/menu/inventory/img/img_btn_tab_inventory_01_wide.png";

KorvoItemController& items() { return *KorvoItemController::getInstance(); }

/// The lowest grade is gray anyway, so a button that is off is dimmed as well.
void showSwitch(CustomUI* button, bool on)
{
    button->setGray(!on);
    button->findUI(UI::ICON)->setOpacity(on ? 255 : 100);
}

}  // namespace

PopupEquipmentExtract* PopupEquipmentExtract::open()
{
    return static_cast<PopupEquipmentExtract*>(PopupCreator::createPopup("PopupEquipmentExtract"));
}

PopupEquipmentExtract::PopupEquipmentExtract()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_inventory.plist"},
                      .dimming = 0.96f,
                      .area = kDesignSize,
                      .opening = ShowPopupType::Normal})
{
}

// ---- The screen

void PopupEquipmentExtract::createUI()
{
    addTouchEventListener([this](Widget*, Widget::Phase phase) {
        if (phase != Widget::Phase::Ended) return;
        ui::play(ui::Sound::Tap);
        closeBack(true);
    });
    ui::addText(getArea(), text("ui_0014_26"), {.size = 48, .color = ui::kGold, .at = ui::atShare({0.5f, 0.925f})})->setShadow();

    auto* frame = addBox("res/dev/ui/menu/inventory/img/img_bg_menu_inventory_01.png", kFrame, ui::atShare({0.5f, 0.6f}));
    grid_ = ui::add(frame, ContainerEquipmentExtract::create({kFrame.width * 0.9f, kFrame.height * 0.9f}, [this] { showSelection(); }));
    count_ =
        ui::addText(frame, "", {.size = 28, .at = ui::at({kFrame.width - 8, kFrame.height + 30}, {1, 0.5f}), .name = "lbEquipmentQnty"});
    ui::addPicture(frame, "res/dev/ui/menu/inventory/img/icon_menu_inventory_quantity.png",
                   {.scale = 0.5f, .at = ui::at({kFrame.width - 134, kFrame.height + 30})});
    yieldRow_ = ui::addBox(getArea(), kYieldRow, {.at = ui::atShare({0.5f, 0.255f}), .name = "rewards"});

    createSortingButtons();
    createClassTabs();
    createButtons();
    createCloseButton([this] { closeBack(true); })->setPositionY(kCloseY);
}

void PopupEquipmentExtract::createSortingButtons()
{
    auto* row = ui::addBox(getBox(), {kGradeStep * (kGrades + 1), 60}, {.shields = true, .at = ui::at({0, kFrame.height}, {0, 0})});
    for (int grade = 1; grade <= kGrades + 1; ++grade) {
        auto* button = ui::add(row, SlotGradeStat::create(), ui::at({kGradeStep * (float(grade) - 0.5f), 30}));
        button->setScale(1.25f);
        button->setTouchMargin({3, 4});
        gradeButtons_.push_back(button);
        if (grade <= kGrades) {
            button->setName(format("btn_grade_%d", grade));
            button->setGrade(SlotGradeStat::Equipment, grade);
            ui::onTap(button, [this, grade] { toggleGrade(grade); });
        } else {
            button->setName("btn_grade_all");
            button->setIcon("res/dev/ui/common/icon/img/icon_grade_star_big_01.png");
            button->setScale(UI::ICON, 1.3f);
            ui::addText(button, "ALL", {.size = 16, .order = int(UI::TEXT)});
            ui::onTap(button, [this] { toggleAllGrades(); });
        }
    }
}

// The tabs hang from behind the frame.
void PopupEquipmentExtract::createClassTabs()
{
    for (int heroClass = 1; heroClass <= kClasses; ++heroClass) {
        auto* tab = classTabs_.emplace_back(CustomUI::create());
        tab->setName(format("tab_class_%d", heroClass));
        tab->setButton(kChosenTab);
        tab->setIcon(AtlasManager::getCharClassType(heroClass));
        tab->setScale(UI::ICON, 1.4f);
        const Vec2 top{float(heroClass - 2) * (tab->getContentSize().width + kTabGap), 8 - kFrame.height / 2};
        ui::add(getArea(), tab, ui::at(getBox()->getPosition() + top, {0.5f, 1}), -1);
        ui::onTap(tab, [this, heroClass] {
            items().setSelectedClassType(heroClass);
            reloadUI();
        });
    }
}

void PopupEquipmentExtract::createButtons()
{
    selectAllButton_ = ui::addButton(getArea(),
                                     {.picture = "res/dev/ui/common/button/img/img_btn_toggle_yellow_01.png",
                                      .caption = text("ui_0029"),
                                      .at = ui::atShare(UIPoint::BottomCenter, {-0.35f, 0.088f}),
                                      .name = "btn_select_all"},
                                     [this] { grid_->onSelectEquipment(); });
    extractButton_ = ui::addButton(getArea(),
                                   {.look = ButtonLook::Green + ButtonLook::Wide,
                                    .caption = text("ui_0014_32"),
                                    .at = ui::atShare(UIPoint::BottomCenter, {0, 0.08f}),
                                    .name = "btn_extract"},
                                   [this] { extract(); });
    selectedCount_ = ui::addText(getArea(), "", {.size = 28, .at = ui::atShare({0.5f, 0.06f}), .name = "m_lbExtractInfo"});
}

void PopupEquipmentExtract::reloadUI()
{
    const int heroClass = items().getSelectedClassType();
    for (int index = 0; index < kClasses; ++index) classTabs_[index]->setButton(index + 1 == heroClass ? kChosenTab : kOtherTab);
    for (int index = 0; index < kGrades; ++index) showSwitch(gradeButtons_[index], grades_.contains(index + 1));
    showSwitch(gradeButtons_.back(), grades_.size() == kGrades);
    showBagCount(count_);
    grid_->setData(heroClass, grades_);
}

void PopupEquipmentExtract::showSelection()
{
    const int count = int(grid_->getSelection().size());
    selectAllButton_->initButtonTexture(grid_->isAllSelectEquipment() ? "res/dev/ui/common/button/img/img_btn_toggle_yellow_02.png"
                                                                      : "res/dev/ui/common/button/img/img_btn_toggle_yellow_01.png");
    selectedCount_->setString(count > 0 ? text("data_0045_10", count) : "");
    showYield();
}

void PopupEquipmentExtract::showYield()
{
    std::map<std::pair<int, int>, std::int64_t> yield;  // by category and item id
    for (const int recordId : grid_->getSelection()) {
        const auto* piece = items().getUserData(ItemType::Equipment, recordId);
        if (!piece) continue;
        for (const auto* row : piece->ExtractDataList)
            yield[{row->ItemCategory, row->ItemId}] += std::int64_t(row->Quantity) * piece->BuildUp;
    }
    PriceButton::setObstacle(extractButton_, yield.empty() ? text("ui_0014_41") : "");

    yieldRow_->removeAll();
    yieldRow_->setScale(std::min(1.f, kYieldRow.width / (kYieldStep * float(std::max<std::size_t>(yield.size(), 1)))));
    float x = -kYieldStep * (float(yield.size()) - 1) / 2;
    for (const auto& [item, quantity] : yield) {
        auto* slot = ui::add(yieldRow_, SlotReqItem::create(), ui::at(UIPoint::Center, {x, 0}));
        slot->setItemPicture(UserResourceManager::getInstance()->getItemIconPath(item.first, item.second));
        slot->setReqQuantity(text("data_0045_07", quantity));
        x += kYieldStep;
    }
}

// ---- What it does

void PopupEquipmentExtract::toggleGrade(int grade)
{
    if (grades_.erase(grade) == 0) grades_.insert(grade);
    reloadUI();
}

void PopupEquipmentExtract::toggleAllGrades()
{
    if (grades_.size() == kGrades) {
        grades_.clear();
    } else {
        for (int grade = 1; grade <= kGrades; ++grade) grades_.insert(grade);
    }
    reloadUI();
}

// The pieces are read again even after a refusal: the server may have sent its own list.
void PopupEquipmentExtract::extract()
{
    const auto& selection = grid_->getSelection();
    items().itemExtractAll({selection.begin(), selection.end()}, ui::waitFor(this, [this](int code) {
                               reloadUI();
                               if (code != 0) return V2SM::getInstance()->replaceNotification(code, text("ui_0014_46"));
                               extractCompleteCallback();
                           }));
}

void PopupEquipmentExtract::closeBack(bool close)
{
    if (!close || !isOpened() || isClosing()) return;
    closePopup();
    if (inventoryType != 0 && !UIController::getInstance()->findPopup("PopupBlackSmith")) PopupUserInventory::open(inventoryType);
}
