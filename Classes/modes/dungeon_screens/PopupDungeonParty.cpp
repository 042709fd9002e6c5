#include "modes/dungeon_screens/PopupDungeonParty.h"

#include "foundation/VMHelper.h"
#include "hero/screens/roster/BMHeroList.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr std::string_view kName = "PopupDungeonParty";
const PopupClass<PopupDungeonParty> popupClass(kName);

constexpr Size kBox{720, 1026};  // up to the title of the screen below
constexpr Size kList{690, 460};

}  // namespace

PopupDungeonParty::PopupDungeonParty()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_party.plist"}, .dimming = 0, .opening = ShowPopupType::Up})
{
}

PopupDungeonParty* PopupDungeonParty::find() { return dynamic_cast<PopupDungeonParty*>(UIController::getInstance()->findPopup(kName)); }

PopupDungeonParty* PopupDungeonParty::open(const ValueMap& place)
{
    return find() ? nullptr : dynamic_cast<PopupDungeonParty*>(PopupCreator::createPopup(kName, &place));
}

void PopupDungeonParty::createUI()
{
    auto* box = ui::addBox(getArea(), kBox, {.shields = true, .at = ui::at(UIPoint::BottomCenter, {0, 120})});
    ui::addPicture(box, "res/dev/ui/menu/basic/img/img_bg_menu_big_01.png", {.size = kBox, .border = 40});
    fighters_ = ui::add(box, ContainerDungeonFormation::create(FormationType::Battle), ui::atShare(Vec2{0.265f, 0.768f}));
    supporters_ = ui::add(box, ContainerDungeonFormation::create(FormationType::Support), ui::atShare(Vec2{0.735f, 0.768f}));
    groups_ = ui::add(box, ContainerDungeonFormationStat::create(mode_, 0, this), ui::at(UIPoint::TopCenter, {0, -400}));

    list_ = BMHeroList::create();
    list_->setContentSize(kList);
    list_->setHeroDelegate(this);
    ui::add(box, list_, ui::at({kBox.width / 2, 92 + kList.height / 2}));

    auto* handle = ui::addButton(box,
                                 {.picture = "res/dev/ui/common/button/img/img_btn_quick_formation.png",
                                  .icon = "res/dev/ui/common/icon/img/icon_arrow_up_01.png",
                                  .at = ui::at(UIPoint::BottomCenter, {0, 24}),
                                  .name = "btn_slide_down"},
                                 [this] { show(ShowPopupType::DownClose); });
    handle->findUI(Custom::UI::ICON)->setRotation(180);
    ui::play(ui::Sound::PopupOpen);
}

void PopupDungeonParty::setData(const Payload& place)
{
    const auto* map = place.as<const ValueMap>();
    if (!map) return;
    place_ = VMHelper::getInt(*map, "PositionId", 0);
    if (mode_ == ModeType::None) {
        mode_ = ModeType(VMHelper::getInt(*map, "ModeType", int(ModeType::Stage)));
        initializeDungeonParty();
    } else {
        type_ = FormationType(VMHelper::getInt(*map, "HeroFormationType"));
    }
    reloadUI();
}

void PopupDungeonParty::initializeDungeonParty()
{
    auto* formations = FormationController::getInstance();
    if (formations->getFormationHeroesCount(mode_, FormationType::Battle) == 0) formations->autoSaveLocalFormation(mode_);
    for (const auto& [position, heroId] : formations->getLineup(mode_, FormationType::Battle)) {
        if (place_ == 0 && heroId != 0) place_ = position;
    }
    if (place_ == 0) place_ = placesOf(FormationType::Battle).front();
}

void PopupDungeonParty::reloadUI()
{
    for (auto* half : {fighters_, supporters_}) half->setData(mode_, type_, place_);
    const ValueMap place = {{"PositionId", place_}, {"HeroFormationType", int(type_)}};
    list_->setData(place);
    groups_->setParty(mode_, 0);
}

void PopupDungeonParty::updateHeroUI(int picked)
{
    FormationEditor* edited = fighters_->getEditor();
    FormationEditor* other = supporters_->getEditor();
    if (type_ != FormationType::Battle) std::swap(edited, other);

    const auto heroId = edited->resolvePick(picked);
    if (!heroId) return;
    other->changeFormation(*heroId, [&] {
        const int former = edited->getFormatinoMap()[place_];
        edited->updateFormationData(*heroId);
        list_->changeHeroSlot(former, *heroId);
    });
}

void PopupDungeonParty::updateUI(UpType, const Payload&) { fighters_->updateFormationStat(); }
