#include "items/screens/PopupItemUpgrade.h"

#include "items/screens/ItemTexts.h"
#include "stats/StatContainer.h"
#include "stats/StatManager.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/Backlight.h"
#include "ui/widgets/TapHint.h"

using namespace engine;
using Item = DB::Struct::Item::UserData;

namespace {

const PopupClass<PopupItemUpgrade> popupClass("PopupItemUpgrade");

constexpr Size kPicture{160, 160};
constexpr float kRowHeight = 80;
constexpr float kStatFontSize = 32;

}  // namespace

void PopupItemUpgrade::createUI()
{
    const float width = getArea()->getContentSize().width;
    title_ = ui::addText(getArea(), text("ui_0040_08"),
                         {.size = 50, .color = ui::kGold, .at = ui::atShare({0.5f, 0.865f}), .order = 1, .name = "title"});
    subTitle_ = ui::addText(getArea(), "",
                            {.size = 34,
                             .area = {width * 0.9f, 120},
                             .align = AlignX::Center,
                             .alignY = AlignY::Center,
                             .at = ui::atShare({0.5f, 0.79f}),
                             .order = 1});
    ui::addTapHint(getArea(), text("ui_0074_04"), 0.15f);
    title_->setShadow();
    subTitle_->setShadow();

    showcase_ = ui::addBacklight(getArea(), ui::atShare({0.5f, 0.65f}));
}

void PopupItemUpgrade::setData(const Payload& data)
{
    const auto* item = data.as<const Item>();
    if (!item) return;
    setItemUI(*item);
    setContianerStats(*item);
}

void PopupItemUpgrade::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(ui::Sound::Fanfare);
}

void PopupItemUpgrade::setItemUI(const Item& item)
{
    const std::string name = dbText(item.BasicData->Name);
    const bool isEquipment = item.ItemType == ItemType::Equipment;
    subTitle_->setString(isEquipment ? text("data_0046_02", item.Grade, name) : text("data_0032_02", name));
    if (!isEquipment) title_->setString("");

    const std::string picture = Custom::resolvePicture(this, format(item.BasicData->Icon, item.Grade), Custom::Source::File);
    ui::addPicture(showcase_, picture, {.fit = kPicture, .order = UIOrder::Topmost});
    ui::addText(showcase_, text("data_0001", item.BuildUp),
                {.size = 36, .at = ui::at(UIPoint::Center, {0, -120}), .order = UIOrder::Topmost});
}

void PopupItemUpgrade::setContianerStats(const Item& item)
{
    const auto category = item.ItemType == ItemType::Equipment ? STAT::Category::Equipment : STAT::Category::Artifact;
    const StatContainer* container = StatManager::getInstance()->findStatContainer(category, item.Id);
    if (!container) return;

    const Size size{getArea()->getContentSize().width * 0.76f, kRowHeight};
    const float room = size.width - kRowHeight - 5;
    std::vector<Text*> labels;
    float y = 0;
    for (const StatClass* stat : container->getStatListBySortNum(false)) {
        auto* row = ui::addBox(getArea(), size, {.at = ui::atShare(UIPoint::TopCenter, {0, -0.5f}, {0, y}), .name = "statslot"});
        y -= kRowHeight;
        if (const auto* type = stat->getStatData()->TypeData)
            ui::addPicture(row, type->Icon, {.scale = 1.5f, .at = ui::at({kRowHeight / 2, kRowHeight / 2}), .name = "spIcon"});

        const auto addLabel = [&](std::string_view name, const std::string& shown, float share, AlignX align, ui::Place place) {
            const Size area = Size{room * share, kRowHeight} * 0.95f;
            labels.push_back(ui::addText(
                row, shown, {.size = kStatFontSize, .area = area, .align = align, .alignY = AlignY::Center, .at = place, .name = name}));
        };
        addLabel("lbName", statName(*stat), 0.65f, AlignX::Left, ui::at(UIPoint::Left, {kRowHeight + 5, 0}));
        addLabel("lbValue", statValueText(*stat), 0.35f, AlignX::Right, ui::at(UIPoint::Right, {-5, 0}));
    }
    ui::shareSmallestFont(labels);
}
