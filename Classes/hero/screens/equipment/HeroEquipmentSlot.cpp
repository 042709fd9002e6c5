#include "hero/screens/equipment/HeroEquipmentSlot.h"

#include "hero/model/Heroes.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "items/screens/ItemTile.h"
#include "items/screens/PopupItemList.h"
#include "ui/UIHelper.h"

using namespace engine;

namespace {

constexpr std::string_view kTypeNames[] = {"ui_0014_06", "ui_0014_07", "ui_0014_08", "ui_0014_09"};
constexpr Size kIcon{112, 112};

}  // namespace

bool HeroEquipmentSlot::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/menu/hero/img/img_yingxiong_zhuangbei_zhuagbeidi01.png");
    loadLayout("res/dev/csb/popup/hero/HeroEquipmentSlot.csb", this);
    ui::onTap(this, [this] { tapped(); }, {.inList = true});
    return true;
}

void HeroEquipmentSlot::setData(const DB::Struct::Item::UserData* item)
{
    recordId_ = item ? item->Id : 0;
    writeText("lbl_name", text(kTypeNames[type_ - 1]));
    setPartPicture("img_type", format("res/dev/ui/common/icon/img/icon_equipment_type_%02d.png", type_));
    showPart("img_type", !item);
    showPart("worn", item != nullptr);
    setNoticeUI();
    if (!item) return;

    setPartPicture("img_icon_bg", ItemTile::frameOfGrade(item->Grade));
    setPartPicture("img_icon", Custom::resolvePicture(this, format(item->BasicData->InboxIcon, item->Grade), Custom::Source::File));
    ui::scaleToFit(part("img_icon"), kIcon);
    partsOf("combat").writeText("value", item->BattlePower.toString());
    showPart("icon_gradeup", item->isDueForGradeUp());
    heroes::showStars(part("gradeContainer"), std::max(item->Grade, 1));
}

bool HeroEquipmentSlot::setNoticeUI()
{
    const bool isMarked = KorvoHeroClassManager::getInstance()->isAutoEquip(heroId_, type_);
    UIHelper::setNotice(this, isMarked, {0.03f, 0.04f});  // doesn't cover a long name
    return std::exchange(isMarked_, isMarked) != isMarked;
}

void HeroEquipmentSlot::tapped()
{
    if (recordId_ != 0) {
        ReportingPopup::open("PopupEquipmentInfo", {{"HeroId", heroId_}, {"ItemId", recordId_}}, owner_.get());
    } else if (heroes::find(heroId_)) {
        const ValueMap choice{{"HeroId", heroId_}, {"EquipmentType", type_}, {"UIDispType", int(PopupItemList::Equipment)}};
        ReportingPopup::open("PopupItemList", choice, owner_.get());
    }
}
