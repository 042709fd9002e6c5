#include "items/screens/PopupItemBasicInfo.h"

#include "hero/model/Heroes.h"
#include "hero/model/SkinData.h"
#include "items/data/Items.h"
#include "items/data/KorvoItemController.h"
#include "items/screens/ItemInfoPanel.h"
#include "party/FormationStatData.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using namespace DB::Struct;

namespace {

const PopupClass<PopupItemBasicInfo> popupClass("PopupItemBasicInfo");

}  // namespace

void PopupItemBasicInfo::createUI()
{
    panel_ = ItemInfoPanel::create();
    ui::add(addBox(kBoxPicture, panel_->getContentSize()), panel_);
    letBoxClose();
}

void PopupItemBasicInfo::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(ui::Sound::ItemOpen);
}

void PopupItemBasicInfo::setBasicData(int category, int id)
{
    const auto* items = KorvoItemController::getInstance();
    if (category == ItemCategory::Equipment) return setBasicData(items->getBasicData(ItemType::Equipment, id));
    if (category == ItemCategory::Skin) return setBasicData(items->getSkinDataBySkinID(id));
    const auto* hero = category == ItemCategory::Hero ? heroes::find(id) : nullptr;
    if (hero) setBasicData(hero->BasicData);
}

void PopupItemBasicInfo::setBasicData(const Payload& row)
{
    if (!panel_) return;
    if (const auto* kind = row.as<Item::BasicData>()) {
        panel_->setCard(CardSlotType::Equipment, row);
        panel_->setGrade(SlotGradeStat::Equipment, kind->BasicGrade);
        panel_->setTexts(kind->DetailsText);
    } else if (const auto* skin = row.as<ItemSkinData>()) {
        panel_->setCard(CardSlotType::Skin, row);
        panel_->setGrade(SlotGradeStat::Skin, skin->Grade);
        panel_->setTexts(skin->DetailsText);
    } else if (const auto* hero = row.as<Hero::BasicData>()) {
        panel_->setHero(*hero);
    } else if (row.as<FormationStat::GroupData>()) {
        panel_->setCard(CardSlotType::Formation, row);
    }
}
