#include "items/screens/ContainerEquipmentInfo.h"

#include "app/LanguageManager.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/detail/BMHeroTop.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ItemTexts.h"
#include "items/screens/PopupItemList.h"
#include "items/screens/SlotGradeStat.h"
#include "items/screens/SlotUserInventory.h"
#include "stats/StatContainer.h"
#include "stats/StatManager.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

constexpr Size kSize{720, 909};
constexpr Vec2 kLayoutOrigin{0, -220};
constexpr Size kWearer{72, 72};
constexpr Size kYieldIcon{44, 44};
constexpr float kAboveBattlePower = 0.62f;  // the battle power's banner crosses the middle at the same moment
constexpr int kUnlistedStone = 30410401;

KorvoHeroClassManager& heroes() { return *KorvoHeroClassManager::getInstance(); }
void closePopup(std::string_view name) { UIController::getInstance()->removePopup(name); }
void addLine(std::string& lines, const std::string& line) { lines += (lines.empty() ? "" : "\n") + line; }

}  // namespace

bool ContainerEquipmentInfo::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    loadLayout("res/dev/csb/popup/hero/EquipmentInfo.csb", this)->setPosition(kLayoutOrigin);
    grade_ = ui::add(part("ph_grade"), SlotGradeStat::create());
    writeText("lbl_title_info", text("ui_0013_34"));
    writeText("lbl_title_extra", text("ui_0013_41"));
    showPart("listArrow", false);

    using Self = ContainerEquipmentInfo;
    const auto addAction = [this](std::string_view button, const std::string& caption, void (Self::*action)(Piece&)) {
        partsOf(button).writeText("txt", caption);
        onTap(button, [this, action] {
            if (Piece* piece = getPiece()) (this->*action)(*piece);
        });
    };
    addAction("btn_puton", text("ui_0040_09"), &Self::equip);
    addAction("btn_putoff", text("ui_0040_10"), &Self::unequip);
    addAction("btn_putoff_change", text("ui_0040_10"), &Self::unequip);
    addAction("btn_extract", text("ui_0014_26"), &Self::askToExtract);
    addAction("btn_extract_gray", text("ui_0014_26"), &Self::askToExtract);
    addAction("btn_change", text("ui_0014_43"), &Self::change);
    return true;
}

ContainerEquipmentInfo::Piece* ContainerEquipmentInfo::getPiece() const
{
    return KorvoItemController::getInstance()->getUserData(ItemType::Equipment, recordId_);
}

void ContainerEquipmentInfo::setData(int recordId, int heroId)
{
    recordId_ = recordId;
    if (heroId != 0) heroId_ = heroId;
    reloadUI();
}

// ---- What it shows

void ContainerEquipmentInfo::reloadUI()
{
    const Piece* piece = getPiece();
    if (!piece) return;
    showButtons(*piece);
    setEquipmentInfo(*piece);
    setEquipmentStat(*piece);
    setEquipmentQnty(*piece);
}

void ContainerEquipmentInfo::showButtons(const Piece& piece)
{
    const bool isThisHeros = piece.isWorn() && piece.LinkHeroId == heroId_;
    showPart("panel_puton", !piece.isWorn());
    showPart("panel_putoff", piece.isWorn() && !isThisHeros);
    showPart("panel_change", isThisHeros);
    showPart("panel_prof", !isThisHeros);
    showPart("btn_extract", !piece.isWorn());
    showPart("btn_extract_gray", piece.isWorn());
    setPartGray("btn_puton", heroId_ == 0);
}

void ContainerEquipmentInfo::setEquipmentInfo(const Piece& piece)
{
    auto* slot = SlotUserInventory::create();
    slot->setData(ItemCategory::Equipment, piece.Id);
    slot->setItemLinkedHeroVisible(false);
    slot->setVisible(Custom::UI::NOTICE, false);
    part("ph_equip")->removeAll();
    ui::add(part("ph_equip"), slot);

    // The grade's name, and perhaps a line about the top level.
    const auto* view = UserResourceManager::getInstance()->getItemViewData(ItemCategory::Equipment, piece.EquipmentId);
    const auto lines = LanguageManager::splitString(descriptText(view->DetailsText + "_02"), "\n");
    grade_->setGrade(SlotGradeStat::Equipment, piece.Grade);
    writeText("lbl_grade_name", lines.empty() ? "" : lines[0]);
    writeText("lbl_lv_max", lines.size() > 1 ? lines[1] : format("/ %d", piece.BuildMaximum));
    writeText("lbl_lv_title", text("ui_equipment_level"));
    writeText("lbl_lv", std::to_string(piece.BuildUp));
    writeText("lbl_name", dbText(piece.BasicData->Name));
    writeText("lbl_bp", KorvoItemController::getInstance()->getItemBattlePower(piece.Id).toString());

    writeText("lbl_on_equip", piece.isWorn() ? text("ui_equip_on") : text("ui_equip_none"),
              {.color = piece.isWorn() ? ui::kGain : Color::white});
    showPart("img_icon", piece.isWorn());
    if (const auto* wearer = heroes().getHeroData(piece.LinkHeroId)) {
        setPartPicture("img_icon", Custom::resolvePicture(this, wearer->BasicData->Icon, Custom::Source::File));
        ui::scaleToFit(part("img_icon"), kWearer);
    }
}

void ContainerEquipmentInfo::setEquipmentStat(const Piece& piece)
{
    const StatContainer* container = StatManager::getInstance()->findStatContainer(STAT::Category::Equipment, piece.Id);
    if (!container) return;

    const auto stats = container->getStatListBySortNum(false);
    std::string names, values;
    for (const StatClass* stat : stats) {
        if (stat->getStatData()->isEffectLine()) continue;
        addLine(names, statName(*stat));
        addLine(values, statValueText(*stat));
    }
    ui::shareSmallestFont({writeText("lbl_stat", names), writeText("lbl_stat_value", values)});

    auto* view = part<ScrollView>("scrollview");
    const Size room = view->getContentSize();
    view->removeAll();
    auto* label = ui::addText(view, effectLines(stats), {.size = 24, .area = {room.width * 0.95f, 0}, .align = AlignX::Left});
    view->setInnerSize({room.width, label->getContentSize().height});
    ui::place(label, ui::at(UIPoint::TopLeft, {5, 0}));
    showPart("listArrow", label->getContentSize().height * 0.8f > room.height);
}

void ContainerEquipmentInfo::setEquipmentQnty(const Piece& piece)
{
    const auto row = std::ranges::find_if(piece.ExtractDataList, [](const auto* yield) { return yield->ItemId != kUnlistedStone; });
    if (row == piece.ExtractDataList.end()) return;
    setPartPicture("profIcon", UserResourceManager::getInstance()->getItemIconPath((*row)->ItemCategory, (*row)->ItemId));
    ui::scaleToFit(part("profIcon"), kYieldIcon);
    writeText("text_prof_num", std::to_string(std::int64_t((*row)->Quantity) * piece.BuildUp * piece.Quantity));
}

// ---- What it does

void ContainerEquipmentInfo::equip(Piece& piece)
{
    if (heroId_ == 0 || heroId_ == piece.LinkHeroId) return SimpleNotification::showNoti(text("ui_0014_38"));
    BMHeroTop::markBattlePower();
    heroes().itemEquip(heroId_, &piece, ui::waitFor(this, [this](Piece*) {
                           const Piece* worn = getPiece();
                           if (!worn || worn->LinkHeroId != heroId_) return reloadUI();
                           closePopup("PopupItemList");
                           SimpleNotification::showNotiPosY(text("ui_0014_21"), kAboveBattlePower, ui::Sound::GoodNews);
                           closePopup("PopupEquipmentInfo");
                           Events::send(HeroEvent::StatsChanged);
                       }));
}

void ContainerEquipmentInfo::unequip(Piece& piece)
{
    BMHeroTop::markBattlePower();
    heroes().itemRelease(piece.LinkHeroId, &piece, ui::waitFor(this, [this](auto&&...) {
                             reloadUI();
                             report(UpType::Select, {{"RecordId", recordId_}});
                             Events::send(HeroEvent::StatsChanged);
                         }));
}

void ContainerEquipmentInfo::askToExtract(Piece& piece)
{
    if (piece.isWorn()) return SimpleNotification::showNoti(text("ui_0014_19"));
    auto* question = PopupCreator::createBasicNoticePopup(2, text("ui_0013_24"), text("ui_0013_47"));
    question->enabledBackgroundEvent(true);
    question->onAnswer(ButtonPoint::Right, ifAlive(this, [this] { this->extract(); }));
}

void ContainerEquipmentInfo::extract()
{
    KorvoItemController::getInstance()->itemExtract(recordId_, ui::waitFor(this, [this](int code) {
                                                        if (code != 0) return reloadUI();
                                                        report(UpType::Remove, {{"Id", recordId_}, {"Quantity", 0}});
                                                        closePopup("PopupEquipmentInfo");
                                                    }));
}

void ContainerEquipmentInfo::change(Piece& piece)
{
    const ValueMap list{
        {"HeroId", heroId_}, {"EquipmentType", piece.BasicData->EquipmentType}, {"UIDispType", int(PopupItemList::Equipment)}};
    closePopup("PopupEquipmentInfo");
    ReportingPopup::open("PopupItemList", list, owner_.get());
}

void ContainerEquipmentInfo::report(UpType kind, ValueMap data) const
{
    if (owner_) owner_->updateUI(kind, &data);
}
