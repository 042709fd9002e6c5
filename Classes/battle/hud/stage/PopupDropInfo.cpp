#include "battle/hud/stage/PopupDropInfo.h"

#include "battle/stage/DropInfoDB.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "engine/ui/ListView.h"
#include "items/data/UserResourceManager.h"
#include "modes/dungeon/ModeDataManager.h"
#include "ui/CustomActionManager.h"
#include "ui/UIController.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using DB::Struct::DropInfoData;

namespace {

const PopupClass<PopupDropInfo> popupClass("PopupDropInfo");

constexpr float kBoxWidth = 685;
constexpr float kStageHeight = 294;
constexpr float kDungeonHeight = 690;
constexpr float kRim = 50;
constexpr Size kSection{600, 210};
constexpr Size kStrip{560, 116};
constexpr Size kSlot{72, 72};
constexpr float kSlotGap = 10;

/// An item with its chance; a tap describes it.
class SlotDropInfo : public CustomUI {
public:
    using CustomUI::init;
    bool init(const DropInfoData& drop, std::string_view rateFormat)
    {
        if (!CustomUI::init()) return false;
        setButton("res/dev/ui/common/base/img/img_bg_slot_equipment_small.png");
        const std::string icon = UserResourceManager::getInstance()->getItemIconPath(drop.ItemCategory, drop.ItemId);
        ui::addPicture(this, Custom::resolvePicture(this, icon, Custom::Source::File), {.fit = kSlot * 0.84f});
        if (drop.Quantity > 1)
            ui::addText(this, toText(drop.Quantity), {.size = 16, .at = ui::at(UIPoint::TopRight, {-5, -5}), .name = "lbQuantity"});
        ui::addText(this, text(rateFormat, drop.Rate, drop.Rate / 100.0),
                    {.size = 18, .at = ui::atShare({0.5f, 0}, {0.5f, 1}), .name = "lbl_rate"});

        ui::onTap(this, [drop] { UIController::getInstance()->createItemTooltip(drop.ItemCategory, drop.ItemId); }, {.inList = true});
        setSwallowTouches(false);
        return true;
    }
};

void addSlots(Node* strip, const std::vector<DropInfoData*>& drops, std::string_view rateFormat)
{
    auto* view = ui::addScroll(strip, kStrip * 0.98f, {.sideways = true, .name = "scrollview"});
    view->setSwallowTouches(false);
    view->setInnerSize({kSlotGap + float(drops.size()) * (kSlot.width + kSlotGap), 0});

    Vec2 place{kSlotGap, view->getContentSize().height - kSlot.height / 2 - 10};
    for (const DropInfoData* drop : drops) {
        auto* slot = ui::add(view, make<SlotDropInfo>(*drop, rateFormat), ui::at(place, {0, 0.5f}));
        slot->runAction(CustomActionManager::createShowHAction(place, {-100, place.y}, 0.1f, false));
        place.x += kSlot.width + kSlotGap;
    }
}

}  // namespace

PopupDropInfo::PopupDropInfo() : PopupInterface({.dimming = 0.9f, .opening = ShowPopupType::Normal}) {}

void PopupDropInfo::createUI()
{
    ui::addPicture(getArea(), "res/dev/ui/common/icon/img/icon_box_treasure_01.png", {.fit = {96, 96}, .at = ui::atShare({0.5f, 0.85f})});
    ui::addText(getArea(), text("ui_0051_01"), {.size = 40, .area = {650, 60}, .at = ui::atShare({0.5f, 0.785f})});
}

void PopupDropInfo::setData(const Payload& data)
{
    const auto* parameters = data.as<ValueMap>();
    const auto mode = parameters ? ModeType(VMHelper::getInt(*parameters, "ModeType")) : ModeType::None;
    createBox(!parameters || mode == ModeType::Stage ? kStageHeight : kDungeonHeight);
    if (!parameters) return;
    mode == ModeType::Stage ? setStageDropInfo() : setDungeonDropInfo(mode, VMHelper::getInt(*parameters, "DungeonGroup"));
}

void PopupDropInfo::createBox(float height)
{
    const Size size{kBoxWidth, height};
    const Size inner{size.width - kRim, size.height - kRim};
    auto* box = ui::addBox(getArea(), size, {.at = ui::atShare({0.5f, 0.75f}, {0.5f, 1})});
    setBox(box);
    ui::addPicture(box, "res/dev/ui/common/base/img/img_bg_popup_box_01.png", {.size = size, .border = 0});
    ui::addPicture(box, "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png", {.size = inner, .border = 20});
    list_ = ui::addList(box, {kSection.width, inner.height * 0.98f}, {.bounce = false, .name = "list_drops"});
}

void PopupDropInfo::setStageDropInfo()
{
    const auto* stage = StageController::getInstance();
    if (!stage->getPlayStageData()) return;
    addSection(text("data_0022_02", stage->getPlayZoneNum()), stage->getStageDropCode(stage->getPlayZoneNum()), "data_0030_06");
    ui::addText(getBox(), text("ui_0051_02"),
                {.size = 24,
                 .area = {kBoxWidth * 0.92f, 100},
                 .align = AlignX::Center,
                 .alignY = AlignY::Center,
                 .at = ui::atShare({0.5f, 0}, {0.5f, 1})});
}

void PopupDropInfo::setDungeonDropInfo(ModeType mode, int group)
{
    const int dungeonType = mode == ModeType::BossDungeon ? 1 : 2;
    for (const auto* level : ModeDataManager::getInstance()->getBossDungeonDataList(dungeonType, group))
        addSection(dbText(level->TextDifficulty), level->DropCode, "data_0030_05");
}

void PopupDropInfo::addSection(std::string_view title, int dropCode, std::string_view rateFormat)
{
    auto* section = Layout::create(kSection);
    if (!list_->inner()->getChildren().empty())
        ui::addPicture(section, "res/dev/ui/common/base/img/img_bg_deco_bar.png",
                       {.size = {kSection.width * 0.9f, 5}, .at = UIPoint::TopCenter});
    list_->addChild(section);

    auto* plate = ui::addPicture(section, "res/dev/ui/common/base/img/img_bg_ressult_small.png",
                                 {.size = {400, 64}, .at = ui::at(UIPoint::TopCenter, {0, -14})});
    ui::addText(plate, title, {.size = 32, .area = {340, 56}});
    addDropStrip(section, dropCode, rateFormat, ui::at(UIPoint::BottomCenter, {0, 6}));
}

Node* PopupDropInfo::addDropStrip(Node* parent, int dropCode, std::string_view rateFormat, const ui::Place& place)
{
    auto* strip = ui::addPicture(parent, "res/dev/ui/common/base/img/img_bg_box_02.png",
                                 {.size = kStrip, .border = 20, .at = place, .name = "rewardBg"});
    addSlots(strip, DB::table<DB::DropInfoDB>().getDropInfoList(dropCode), rateFormat);
    return strip;
}
