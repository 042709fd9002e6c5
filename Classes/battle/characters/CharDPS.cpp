/*
 * Adds up a character's damage while it has a damage panel, and tells the panel after each
 * addition. Without a panel, addDPS() drops the damage.
 */
#include "battle/characters/CharDPS.h"

#include "battle/characters/FightPanels.h"
#include "foundation/FindComponent.h"
#include "ui/UIController.h"

void CharDPS::reloadDPS()
{
    panel_ = FindComponent::find<DamagePanel>(UIController::getInstance()->getGameUI(), "UIBattleDPSComponent");
    if (!panel_) return;
    const CharObject& owner = *getCharOwner();
    // A character without an identity takes the other path, which restarts its total.
    if (owner.getIdentityType() != IdentityType::None) return panel_->setBattleDPS(owner.getIdentityType(), owner.getInfoData());
    total_ = 0;
    panel_->setWispBattleDPS();
}

void CharDPS::addDPS(FloatsInteger damage)
{
    if (!panel_) return;
    total_ += damage;
    panel_->updateBattleDPS(getCharOwner()->getIdentityType() == IdentityType::Mob ? IdentityType::Mob : IdentityType::Hero);
}

void CharDPS::reset()
{
    total_ = 0;
    if (auto* panel = std::exchange(panel_, nullptr).get()) panel->resetBattleDPS();
}
