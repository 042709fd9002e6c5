#include "battle/hud/UIBattleDPSComponent.h"

#include "app/GameEvents.h"
#include "battle/characters/CharDPS.h"
#include "battle/hud/UIBattleDPS.h"
#include "battle/stage/PlayMode.h"
#include "engine/action/Actions.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/Heroes.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

#include <algorithm>

using namespace engine;

namespace {

const ComponentClass<UIBattleDPSComponent> componentClass("UIBattleDPSComponent");

constexpr Size kRow{160, 45};
constexpr float kRowStep = 50;
constexpr int kHeroRows = 4;
constexpr float kSlideWay = 200;
constexpr float kSlideSeconds = 0.25f;

/// For a fighter that has left the field, the last value shown.
FloatsInteger damageOf(IdentityType side, int slot, const UIBattleDPS& row)
{
    const auto* field = KorvoObjectController::getInstance();
    const CharObject* fighter = slot == UIBattleDPS::kWispSlot ? field->findWispObject() : field->findCharID(side, row.getHeroId());
    return fighter ? fighter->getCharDPS()->getDPS() : row.getDamage();
}

/// Empty places in the formation have no row.
void stack(const UIBattleDPSComponent::Rows& rows)
{
    for (const auto& [slot, row] : rows) row->setVisible(false);
    for (int line = 0; UIBattleDPS * row : UIBattleDPSComponent::getFilledRows(rows)) {
        row->setVisible(true);
        ui::place(row, ui::at(UIPoint::TopCenter, {0, -float(line++) * kRowStep}));
    }
}

float middleOfScreen() { return UIController::getInstance()->getGameUISize().width / 2; }

}  // namespace

void UIBattleDPSComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
    onEnterBossBattle();
    addListener(event::kEnterBoss, [this] { onEnterBossBattle(); });
    addListener(event::kExitBoss, [this] { onExitBossBattle(); });
}

void UIBattleDPSComponent::createUI()
{
    root_ = Layout::create({UIController::getInstance()->getGameUISize().width * 0.9f, 0});
    root_->setName("UIBattleDPS");
    UIController::getInstance()->addGameUI(root_, UIOrder::Stage);
    ui::place(root_, ui::atShare(UIPoint::TopCenter, {0, -0.18f}));
}

int UIBattleDPSComponent::getDPSCount(IdentityType side)
{
    const ModeType mode = PlayMode::getModeType();
    const bool hasWisp = mode == ModeType::Stage || mode == ModeType::BossDungeon || mode == ModeType::RelicDungeon;
    return kHeroRows + (hasWisp && side == IdentityType::Hero ? 1 : 0);
}

UIBattleDPSComponent::List& UIBattleDPSComponent::findBattleDPS(IdentityType side)
{
    const bool isParty = side == IdentityType::Hero;
    List& list = lists_[!isParty];
    if (list.panel) return list;

    const int count = getDPSCount(side);
    list.panel =
        ui::addBox(root_, {kRow.width, float(count - 1) * kRowStep + kRow.height}, {.at = isParty ? UIPoint::TopLeft : UIPoint::TopRight});
    for (int i = 0; i < count; ++i) {
        auto* row = UIBattleDPS::create();
        row->setContentSize(kRow);
        list.rows[i < kHeroRows ? 2 * (i + 1) : UIBattleDPS::kWispSlot] = ui::add(list.panel, row);
    }
    stack(list.rows);
    return list;
}

std::vector<UIBattleDPS*> UIBattleDPSComponent::getFilledRows(const Rows& rows)
{
    std::vector<UIBattleDPS*> filled;
    for (const auto& [slot, row] : rows) {
        if (!row->getIcon().empty()) filled.push_back(row);
    }
    std::ranges::stable_partition(filled, [](const UIBattleDPS* row) { return row->getHeroId() != 0; });
    return filled;
}

void UIBattleDPSComponent::setBattleDPS(IdentityType side, const CharInfoData& hero)
{
    if (hero.position == UIBattleDPS::kWispSlot) return;
    const List& list = findBattleDPS(side);
    const auto row = list.rows.find(hero.position);
    if (row == list.rows.end()) return;
    const auto* record = heroes::find(hero.charId);
    row->second->setFighter(hero.charId, record ? record->BasicData->Icon : "");
    stack(list.rows);
    list.panel->setVisible(true);
    root_->setVisible(true);
}

void UIBattleDPSComponent::setWispBattleDPS()
{
    const Rows& rows = findBattleDPS(IdentityType::Hero).rows;
    if (const auto row = rows.find(UIBattleDPS::kWispSlot); row != rows.end())
        row->second->setFighter(0, "res/dev/ui/common/icon/img/icon_spirit_big_01.png");
    stack(rows);
}

void UIBattleDPSComponent::updateBattleDPS(IdentityType side)
{
    FloatsInteger total;
    for (const auto& [slot, row] : getDpsMap(side)) total += damageOf(side, slot, *row);
    for (const auto& [slot, row] : getDpsMap(side)) row->updateBattleDPS(damageOf(side, slot, *row), total);
}

void UIBattleDPSComponent::resetBattleDPS(IdentityType side)
{
    if (side == IdentityType::None) {
        root_->setVisible(false);
        resetBattleDPS(IdentityType::Hero);
        return resetBattleDPS(IdentityType::Mob);
    }
    const List& list = lists_[side != IdentityType::Hero];
    if (list.panel) list.panel->setVisible(false);
    for (const auto& [slot, row] : list.rows) row->resetBattleDPS();
}

void UIBattleDPSComponent::onEnterBossBattle()
{
    root_->stopActions();
    root_->setVisible(true);
    root_->setPositionX(middleOfScreen() - kSlideWay);
    root_->runAction(moveBy(kSlideSeconds, {kSlideWay, 0}));
}

void UIBattleDPSComponent::onExitBossBattle()
{
    root_->stopActions();
    root_->setPositionX(middleOfScreen());
    root_->runAction(sequence({moveBy(kSlideSeconds, {-kSlideWay, 0}), hide()}));
}
