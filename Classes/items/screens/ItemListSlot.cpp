#include "items/screens/ItemListSlot.h"

#include "hero/model/HeroData.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "ui/ColorHelper.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr std::string_view kFrame = "res/dev/ui/common/base/img/img_slot_inventory_%02d.png";
constexpr int kPlainFrame = 1, kFrameOfGradeZero = 10;
constexpr int kFramesByRarity[] = {13, 15, 17};
constexpr Size kPower{ItemListSlot::kSize.width, 38};

}  // namespace

bool ItemListSlot::init()
{
    if (!ItemTile::init()) return false;
    setButton(format(kFrame, kPlainFrame));
    return true;
}

const ItemListSlot::Item* ItemListSlot::getItem() const { return KorvoItemController::getInstance()->getUserData(type_, id_); }

void ItemListSlot::setData(const Item* item, Look look)
{
    if (!item) return;
    type_ = item->ItemType;
    id_ = item->Id;
    hideMarks();
    if (type_ != ItemType::Equipment) return showArtifact(*item);
    look == Look::Equipment ? showEquipment(*item) : showMaterial(*item);
    showWearer(item->LinkHeroId, "ItemListSlot_setItemLinkedHero");
}

void ItemListSlot::showMaterial(const Item& piece)
{
    setButton(format(kFrame, kFrameOfGradeZero + piece.Grade));
    setItemPicture(piece.BasicData->Icon);
    showCount(text("data_0001", piece.BuildUp), 22);
    setGray(piece.BuildUp > 1 || piece.isWorn());
}

std::string ItemListSlot::artifactFrame(const Item& artifact)
{
    const int rarity = artifact.BasicData->BasicGrade;
    return format(kFrame, rarity >= 1 && rarity <= std::ssize(kFramesByRarity) ? kFramesByRarity[rarity - 1] : kPlainFrame);
}

void ItemListSlot::showArtifact(const Item& artifact)
{
    setFitsPicture(false);
    setButton(artifactFrame(artifact));
    setItemPicture(format(artifact.BasicData->InboxIcon, artifact.Grade != 0 ? artifact.Grade : artifact.BasicData->BasicGrade));
    setGray(!artifact.IsOwned);
}

void ItemListSlot::setHeroStones(const DB::Struct::Hero::UserData& hero)
{
    setItemPicture(hero.BasicData->StoneIcon);
    showCount(std::to_string(UserResourceManager::getInstance()->getHeroStoneQuantity(hero.HeroId)), 30);
}

void ItemListSlot::setEquipmentBP()
{
    if (Node* old = getDirectChild("uiCombat")) old->remove();
    const FloatsInteger power = KorvoItemController::getInstance()->getItemBattlePower(id_);
    if (power.isZero()) return;

    auto* bar = ui::addBox(this, kPower, {.at = ui::at({kSize.width / 2, 0}, {0.5f, 1}), .name = "uiCombat"});
    ui::addPicture(bar, "res/dev/ui/common/icon/img/icon_combat_rating.png", {.fit = {26, 26}, .at = ui::at(UIPoint::Left, {2, 0})});
    ui::addText(bar, power.toString(),
                {.size = 20, .area = {80, 32}, .align = AlignX::Center, .alignY = AlignY::Center, .at = UIPoint::Right});
}

void ItemListSlot::setEquipmentGradeupNotice()
{
    const Item* piece = getItem();
    showGradeUpSign(piece && piece->isDueForGradeUp());
}

void ItemListSlot::showArtifactInfo()
{
    const Item* artifact = getItem();
    if (!artifact) return;
    const auto& kind = *artifact->BasicData;

    auto* title = ItemListSlot::create();
    title->setData(artifact);
    title->setText(descriptText(kind.DetailsNameText));
    title->setFontColor(::Color::ColorHelper::getTextColor(kind.TypeColor));
    UIController::getInstance()->createTooltip(title, descriptText(kind.DetailsText), descriptText(kind.DetailsText + "_01"));
}
