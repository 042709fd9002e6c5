#include "party/FormationController.h"

#include "engine/core/Pending.h"
#include "party/FormationStatManager.h"

using Self = FormationController;

void Self::init() {}
void Self::addHeroData(const Record*) { PENDING("the party's formation"); }
void Self::syncFormationData(const Record*) { PENDING("the party's formation"); }
void Self::initStageFormationData(const Record*) { PENDING("the party's formation"); }
void Self::initStageSupportData(const Record*) { PENDING("the party's formation"); }
const Self::Formation& Self::getFormationHeroes(ModeType, FormationType type) { return stage_[type]; }
Self::Lineup Self::getLineup(ModeType, FormationType) { return {}; }
int Self::getFormationHeroesCount(ModeType, FormationType) { return 0; }
FloatsInteger Self::getTotalHeroBP(ModeType) { return {}; }
const Self::Entry* Self::findHeroEntry(int) const { return nullptr; }
const std::vector<const Self::Entry*>& Self::getHeroes(ModeType, FormationType, int, bool) { return heroList_; }
int Self::getSelectedHeroIndex(int) const { return 0; }
engine::Vec2 Self::getCharPosition(int, IdentityType) { return {}; }
HVType Self::getHorizontalID(int) { return HVType::None; }
HVType Self::getVerticalID(int) { return HVType::None; }
void FormationStatManager::equipFormationStat(ModeType, CharObject*, int) { PENDING("formation groups"); }
void FormationStatManager::setActiveFormationStat(const Group*, bool) { PENDING("formation groups"); }
