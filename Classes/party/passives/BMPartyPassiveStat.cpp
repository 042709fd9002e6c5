/*
 * Shows the party's passives as trees, one at a time, with a button for each tree. The tab builds
 * a tree when its kind is first chosen and afterwards only shows or hides it. A tree fills each
 * column by following the Next links from the passive in row 1, then scrolls once to where the
 * player can continue. After a build-up the popup's event makes the tab refresh its level label
 * and the visible tree; a hidden tree catches up when it is chosen, since selectKind ends with a
 * reload.
 */
#include "party/passives/BMPartyPassiveStat.h"

#include "data/DataHelper.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/ScrollView.h"
#include "party/PartyPassiveDB.h"
#include "party/passives/PopupPassiveBuildup.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr float kSlotSide = 84;
// Measured from centre to centre: with slots of 84, a gap of 28 is left between rows.
constexpr float kRowPitch = 112;
constexpr float kTopSpace = 10;
constexpr float kBottomSpace = 6;

struct Tree {
    int kind;
    std::string_view caption;
    std::string_view emblem;
};

// The kinds are not consecutive (1, 2, 4), so they serve as map keys and never as positions.
constexpr Tree kTrees[] = {
    {1, "ui_0024_29", "res/dev/ui/menu/party/img/img_bg_menu_party_02.png"},
    {2, "ui_0024_30", "res/dev/ui/menu/party/img/img_bg_menu_party_03.png"},
    {4, "ui_0024_31", "res/dev/ui/menu/party/img/img_bg_menu_party_04.png"},
};

constexpr std::string_view kChosenTab = "res/dev/ui/menu/party/img/but_erji_fenye01.png";
constexpr std::string_view kWaitingTab = "res/dev/ui/menu/party/img/but_erji_fenye02.png";

DB::PartyPassiveDB& passives() { return DB::table<DB::PartyPassiveDB>(); }

}  // namespace

// ---- A passive

bool PartyPassiveSlot::init(const Passive* passive)
{
    if (!CustomUI::init()) return false;
    passive_ = passive;
    setName(format("btn_passive_%d", passive_->Id));
    setButton("res/dev/ui/menu/party/img/img_duiwu_buff_kuang.png");
    setIcon(passive_->Icon);
    setScale(UI::ICON, 0.8f);
    setAnimation("res/local/spine/ui/slot_partypassive/", "shine");
    setPoint(UI::ANIMATION, UIPoint::Center);

    constexpr int kOver = UIOrder::Topmost;
    lockMask_ = ui::addPicture(this, "res/dev/ui/menu/party/img/img_duiwu_buff_zhezhao.png", {.order = kOver, .name = "m_lockMask"});
    lockMask_->setOpacity(140);
    lock_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_locked_01.png", {.scale = 0.65f, .order = kOver, .name = "spActive"});
    auto* plate =
        ui::addPicture(this, "res/dev/ui/menu/party/img/img_duiwu_buff_dengji_kuang.png", {.at = UIPoint::OnBottom, .order = kOver});
    level_ = ui::addText(plate, "", {.size = 18});
    stamp_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_stamp_maxlevel.png",
                            {.scale = 0.42f, .at = ui::atShare(Vec2{0.8f, 0.35f}), .order = kOver});

    ui::onTap(this, [this] { touch(); }, {.inList = true});
    setSwallowTouches(false);
    reloadUI();
    return true;
}

// Sets one of three looks from the passive's current data: locked is grey under the mask and lock,
// growing plays the idle animation, and finished shows the stamp with the animation stopped. Every
// part is set on each call, so a slot can go from one look to another without leftovers.
void PartyPassiveSlot::reloadUI()
{
    const bool isLocked = !passive_->active;
    const bool canGrow = !isLocked && !passive_->isFinished();
    level_->setString(text("data_0045_05", passive_->BuildUp, passive_->Maximum));
    setGray(isLocked);
    lockMask_->setVisible(isLocked);
    lock_->setVisible(isLocked);
    stamp_->setVisible(passive_->isFinished());
    setVisible(UI::ANIMATION, canGrow);
    if (canGrow)
        playAnimation("slot_partypassive_idle", true);
    else
        stopAnimation();
}

void PartyPassiveSlot::touch()
{
    if (passive_->active) {
        PopupCreator::createPopup("PopupPassiveBuildup", passive_);
        return;
    }
    // A locked passive has nothing to show for its present level, so the tooltip gives the value
    // of the next one.
    const std::string effect = format("%.1f", PopupPassiveBuildup::getEffect(*passive_, true));
    UIController::getInstance()->createTooltip(passive_->Icon, Custom::Source::Frame, dbText(passive_->PassiveName),
                                               dbText(passive_->PassiveName + "_02", effect, passive_->getRequiredTotal()),
                                               text("ui_0024_09"));
}

// ---- A tree

void ContainerPartyPassiveStat::setData(const DB::Struct::RenewItemPassive::TypeData& kind)
{
    // The longest column decides the height. If the columns end at rows 5, 8, 3 and 6, there are 8
    // rows and the inner height is 10 + 112 * 8 + 6 = 912.
    const int rows = std::max({kind.SortLine1End, kind.SortLine2End, kind.SortLine3End, kind.SortLine4End});
    view_ = ui::addScroll(this, getContentSize());
    view_->setInnerSize({getContentSize().width, kTopSpace + kRowPitch * float(rows) + kBottomSpace});

    // Starts at the last row because each column can only move the focus up. The result is the
    // highest candidate of all columns, or the last row if there is none.
    int focusRow = rows;
    for (int column = 1; column <= kind.kColumns; ++column)
        focusRow = createPassiveStatSlots(passives().findAt(kind.Id, column, 1), focusRow);

    view_->jumpToTop();
    constexpr int kAbove = 2;  // whole rows above the focused one, so the next one fits below it
    // Raising the inner position moves the content up. For row 6 that is 112 * 3 = 336, which
    // leaves rows 4 and 5 above it. The cap at 0 stops the view at the bottom end of the tree.
    // Rows 1 to 3 need no scrolling.
    if (focusRow > kAbove + 1)
        view_->setInnerPosition({0, std::min(0.f, view_->getInnerPosition().y + kRowPitch * float(focusRow - 1 - kAbove))});
}

/// Returns the row to focus: the given one, or this column's last unlocked one if that is higher up.
int ContainerPartyPassiveStat::createPassiveStatSlots(const PartyPassiveSlot::Passive* first, int focusRow)
{
    // A column without a passive in row 1 gets no slots and no line, and leaves the focus as it
    // was.
    if (!first) return focusRow;
    const Size room = view_->getInnerSize();
    // The four columns are centred at 17, 39, 61 and 83 percent of the width, evenly about the
    // middle.
    const float x = room.width * (0.17f + 0.22f * float(first->SortLineX - 1));
    // Heights count from the bottom, so rows are subtracted from the top: row 1 is centred 10 + 42
    // = 52 below the upper edge, row 2 at 164.
    const auto middleOf = [&](int row) { return Vec2{x, room.height - kTopSpace - kSlotSide / 2 - kRowPitch * float(row - 1)}; };

    int lastRow = first->SortLineY;
    for (const auto* passive = first; passive; passive = passive->Next) {
        // lastRow is updated inside the argument; the focus check and the length of the connecting
        // line both use it afterwards.
        slots_.push_back(ui::add(view_, make<PartyPassiveSlot>(passive), ui::at(middleOf(lastRow = passive->SortLineY))));
        // The player's front line in this column: unlocked, still growing, and followed by a
        // locked passive.
        if (passive->active && !passive->isFinished() && passive->Next && !passive->Next->active) focusRow = std::min(focusRow, lastRow);
    }
    // The line hangs by its top end from the first slot's centre and reaches the last one's: 448
    // long for rows 1 to 5. Order -1 keeps it behind the slots.
    ui::addPicture(
        view_, "res/dev/ui/menu/party/img/img_duiwu_buzheng_buff_xian.png",
        {.size = {6, kRowPitch * float(lastRow - first->SortLineY)}, .at = ui::at(middleOf(first->SortLineY), {0.5f, 1}), .order = -1});
    return focusRow;
}

void ContainerPartyPassiveStat::reloadUI()
{
    for (auto* slot : slots_) slot->reloadUI();
}

// ---- The tab

void BMPartyPassiveStat::onEnter()
{
    loadCsb("res/dev/csb/menu/party/knight_stat/content_party_knight_stat.csb");
    for (const Tree& tree : kTrees) {
        // The holders are numbered by position, not by kind: the tree of kind 4 goes into btn_03.
        // The name must be formed before the button enters the map, since it counts the buttons
        // already there.
        Node* holder = part(format("btn_%02d", buttons_.size() + 1));
        buttons_[tree.kind] = ui::addButton(
            holder, {.picture = kWaitingTab, .caption = text(tree.caption), .fontSize = 24, .name = format("btn_tree_%d", tree.kind)},
            [this, kind = tree.kind] { selectKind(kind); });
    }
    ui::styleText(part<Text>("lbl_lv"));
    listen(PopupPassiveBuildup::kBuiltUp, [this](const Payload&) { reloadUI(); });
    // Comes last because it restyles the buttons and writes the level label prepared above.
    selectKind(kind_);
}

void BMPartyPassiveStat::selectKind(int kind)
{
    kind_ = kind;
    if (!trees_.contains(kind)) {
        auto* tree = trees_[kind] = make<ContainerPartyPassiveStat>();
        const Size frame = part("bg")->getContentSize();
        // The size has to be set before setData, which takes the view's size and the column
        // positions from it.
        tree->setContentSize({frame.width * 0.95f, frame.height * 0.95f});
        ui::add(part("bg"), tree);
        // For an unknown type the tree stays empty but is still in the map, where reloadUI expects
        // it.
        if (const auto* type = passives().findKind(kind)) tree->setData(*type);
    }
    for (const auto& [each, tree] : trees_) tree->setVisible(each == kind);
    for (const auto& [each, button] : buttons_) {
        button->initButtonTexture(each == kind ? kChosenTab : kWaitingTab);
        button->setTouchEnabled(each != kind);
        button->setFontColor(each == kind ? ui::kCream : ui::kFaint);
    }
    // The search result is dereferenced directly, so kind must be one of those in kTrees.
    for (const auto* side : {"party_01", "party_02"}) setPartPicture(side, std::ranges::find(kTrees, kind, &Tree::kind)->emblem);
    reloadUI();
}

void BMPartyPassiveStat::reloadUI()
{
    const auto* type = passives().findKind(kind_);
    part<Text>("lbl_lv")->setString(format("Lv.%d", type ? type->totalBuildCount : 0));
    // at() throws for a missing key, so this may run only after selectKind has made the tree.
    trees_.at(kind_)->reloadUI();
}
