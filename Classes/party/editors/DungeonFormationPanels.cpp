/*
 * Builds three panels around a mode's party and passes changes between them and the shared
 * managers. A framed half wraps one editor, chosen once by its FormationType, and hands it the
 * mode and the selected place. The strip makes a badge per group; both a change of party and an
 * equip end in its setData, which redraws the badges around the equipped group. The bar keeps one
 * mode for life, loads its fighters on entering the scene and loads them again when the popup it
 * opened closes. None of the panels stores a lineup.
 */
#include "party/editors/DungeonFormationPanels.h"

#include "engine/ui/ScrollView.h"
#include "modes/dungeon_screens/PopupDungeonParty.h"
#include "party/FormationStatManager.h"
#include "party/editors/ContainerSupport.h"
#include "ui/SimpleNotification.h"

using namespace engine;

namespace {

constexpr Size kTab{320, 300};
constexpr Size kStrip{540, 60};
constexpr float kGroupScale = 0.5f;
constexpr float kGroupPitch = 58;
constexpr Size kBar{660, 300};
constexpr std::string_view kPowerIcon = "res/dev/ui/common/icon/img/icon_combat_rating.png";

}  // namespace

// ---- A half in the popup

bool ContainerDungeonFormation::init(FormationType type)
{
    type_ = type;
    setTag(int(type_));
    background_ = ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_05.png", {.size = kTab, .border = 20});
    tabIcon_ = ui::add(background_, Sprite::create(), ui::at(UIPoint::OnTop, {0, 34}));
    // The type decides the editor once. Only the Battle half sets fighters_, so later a null
    // fighters_ means the support half.
    if (type_ == FormationType::Battle)
        createContainerFormation();
    else
        editor_ = ui::add(background_, ContainerSupport::create(kTab - Size{20, 20}, 1));
    return true;
}

void ContainerDungeonFormation::createContainerFormation()
{
    // Both pointers name the same editor: editor_ serves the calls that both halves share,
    // fighters_ those that only a ContainerPartyFormation has.
    editor_ = fighters_ = ui::add(background_, ContainerPartyFormation::create(ContainerPartyFormation::Kind::DungeonPopup));
    ui::addPicture(background_, kPowerIcon, {.scale = 0.6f, .at = ui::atShare(Vec2{0.84f, 0.18f})});
    auto* power = ui::addText(background_, "", {.size = 20, .at = ui::atShare(Vec2{0.84f, 0.08f}), .name = "lbl_power"});
    // The label starts empty and gets its number when the editor calls back. It is captured as a
    // plain pointer; label and editor are both children of background_.
    fighters_->setUpdateCallback([this, power] { power->setString(fighters_->getTotalHeroBP().toString()); });
}

void ContainerDungeonFormation::setData(ModeType mode, FormationType selectedType, int selectedPlace)
{
    const bool isSelected = selectedType == type_;
    background_->setPicture(format("res/dev/ui/menu/basic/img/img_bg_menu_box_%02d.png", isSelected ? 6 : 5));
    // Applied again after the change of picture, with the size and border from init, so that the
    // frame stays stretched over the whole tab.
    ui::setSlices(background_, kTab, 20);
    tabIcon_->setPicture(fighters_ ? format("res/dev/ui/menu/party/img/icon_menu_formation_%02d.png", isSelected ? 2 : 1)
                                   : format("res/dev/ui/menu/party/img/icon_party_support_%02d.png", isSelected ? 2 : 1));
    editor_->setData(mode);
    // The place counts only in the half that holds the selection. With Battle and place 3, the
    // battle half selects 3 and the support half gets 0, which clears its mark.
    editor_->select(isSelected ? selectedPlace : 0);
}

void ContainerDungeonFormation::updateFormationStat()
{
    if (fighters_) fighters_->updateFormationStatSlot();
}

// ---- The strip of groups

ContainerDungeonFormationStat* ContainerDungeonFormationStat::create(ModeType mode, int partyIndex, UpdateUIDelegate* owner)
{
    auto* strip = make<ContainerDungeonFormationStat>();
    strip->owner_ = owner;
    // Comes after make, because setData walks slots_, which init fills.
    strip->setParty(mode, partyIndex);
    return strip;
}

bool ContainerDungeonFormationStat::init()
{
    if (!Layout::init()) return false;
    setContentSize(kStrip);
    ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_list_box_01.png", {.size = kStrip + Size{0, 10}, .border = 20});

    const auto groups = FormationStatManager::getInstance()->getGroupList();
    const float width = kGroupPitch * float(groups.size());
    // Ten groups need 580, more than 0.9 * 540 = 486, so the view is 486 wide and scrolls. Eight
    // need 464 and fit without scrolling.
    strip_ = ui::addScroll(this, {std::min(width, kStrip.width * 0.9f), kStrip.height}, {.sideways = true});
    strip_->setInnerSize({width, kStrip.height});

    for (const Group* group : groups) {
        // slots_.size() is read before the new badge is added, so it is that badge's index: the
        // first centre is at 29, the second at 87.
        const Vec2 middle{kGroupPitch * (float(slots_.size()) + 0.5f), kStrip.height / 2};
        auto* slot = slots_.emplace_back(ui::add(strip_, PartyFormationStatGroupSlot::create(), ui::at(middle)));
        slot->setName(format("btn_group_%d", group->Id));
        slot->setScale(kGroupScale);
        slot->setData(group);
        ui::addPicture(slot, "res/dev/ui/common/icon/img/img_btn_check.png",
                       {.at = UIPoint::BottomRight, .order = UIOrder::Topmost, .name = "spEquip"});
        ui::onTap(slot, [this, group] { equip(group->Id); }, {.inList = true});
        // setData disables a badge when it is unbought or already equipped, so Bought alone is
        // enough to choose the message.
        ui::onDisabledTap(slot, [group] { SimpleNotification::showNoti(text(group->Bought ? "ui_0024_62" : "ui_0024_65")); },
                          {.inList = true});
        // Lets the touch through to the scroll view, so that a drag starting on a badge can still
        // move the strip.
        slot->setSwallowTouches(false);
    }
    return true;
}

void ContainerDungeonFormationStat::setParty(ModeType mode, int partyIndex)
{
    // Mode and index are kept because a later tap equips for exactly this pair.
    mode_ = mode;
    partyIndex_ = partyIndex;
    setData(FormationStatManager::getInstance()->getEquipFormationGroupData(mode, partyIndex));
}

void ContainerDungeonFormationStat::setData(const Group* equipped)
{
    setVisible(equipped != nullptr);
    for (auto* slot : slots_) {
        const Group* group = slot->getGroup();
        // Hands the badge its own group back, which makes it read Bought again and update its gray
        // state.
        slot->setData(group);
        slot->setTouchEnabled(group->Bought && group != equipped);
        slot->getChild("spEquip")->setVisible(group == equipped);
        if (group == equipped) ui::centerOn(strip_, slot);
    }
}

void ContainerDungeonFormationStat::equip(int groupId)
{
    // Nothing changes on screen until the manager calls back. The strip is redrawn before the
    // owner is told, and the weak pointer covers an owner that has gone.
    FormationStatManager::getInstance()->equipFormationGroup(mode_, groupId, partyIndex_, [this](const Group* equipped) {
        setData(equipped);
        if (owner_) owner_->updateUI(UpType::Select, {});
    });
}

// ---- The bar

bool UIDungeonFormation::init(ModeType mode, engine::Size size)
{
    if (!Layout::init()) return false;
    mode_ = mode;
    setContentSize(size);
    auto* bar =
        ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_18.png", {.size = kBar, .border = 20, .at = UIPoint::BottomCenter});
    const Vec2 rightHalf{0.73f, 0.56f};  // its lower part is left for the button that enters
    ui::addPicture(bar, "res/dev/ui/common/icon/img/icon_menu_party_01.png",
                   {.scale = 0.7f, .at = ui::atShare(rightHalf + Vec2{-0.08f, 0.32f})});
    ui::addText(bar, text("ui_0024"), {.size = 26, .color = ui::kGold, .at = ui::atShare(rightHalf + Vec2{-0.03f, 0.32f}, {0, 0.5f})});

    // A button only for its layout of icon and text: it gets no handler, and its tap is silent.
    auto* power = ui::addButton(bar, {.picture = "res/dev/ui/menu/basic/img/img_bg_textbox_01.png",
                                      .icon = kPowerIcon,
                                      .size = {170, 50},
                                      .tap = {.sound = ui::Sound::None},
                                      .at = ui::atShare(rightHalf + Vec2{-0.12f, 0.1f}),
                                      .name = "lbl_power"});
    ui::addButton(bar,
                  {.picture = "res/dev/ui/common/button/img/img_btn_quick_formation.png",
                   .caption = text("ui_0024_02"),
                   .size = {150, 58},
                   .at = ui::atShare(rightHalf + Vec2{0.135f, 0.1f}),
                   .name = "btn_quick_formation"},
                  [this] { showMiniPartyPopup(); });

    fighters_ = ui::add(bar, ContainerPartyFormation::create(), ui::atShare(Vec2{0.27f, 0.5f}));
    fighters_->setUpdateCallback([this, power] {
        // The label shows the entering power, while getFormationCombat returns the total hero
        // power. Keep the two apart when changing either.
        power->setString(fighters_->getEnteringPower().toString());
        changed_();
    });
    return true;
}

void UIDungeonFormation::onEnter()
{
    Layout::onEnter();
    // The editor's setData has to be called on the scene, so loading waits until here instead of
    // happening in init.
    reloadUI();
}

void UIDungeonFormation::reloadUI() { fighters_->setData(mode_); }

void UIDungeonFormation::showMiniPartyPopup()
{
    auto* popup = PopupDungeonParty::open(mode_);
    if (!popup) return;
    // The popup may outlive the bar, hence ifAlive. A bar that is off the scene skips the reload,
    // since onEnter will do it.
    popup->onExitEvent(ifAlive(this, [this] {
        if (isOnScene()) reloadUI();
    }));
}
