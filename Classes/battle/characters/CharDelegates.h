#pragma once

#include "battle/characters/CharCode.h"
#include "foundation/DelegateList.h"

class BTSContainer;
class CharHpBarObject;

/// Notified of a character's death. An engine object, which may be destroyed before the character.
class ObjectStateDelegate {
public:
    virtual ~ObjectStateDelegate() = default;
    virtual void state(CharCode code) = 0;
};

/// Notified when a hit, a heal or a drain has changed a character's health.
class UIScoreDelegate : public Delegate {
public:
    virtual ~UIScoreDelegate() = default;
    virtual void updateScoreBar(CharHpBarObject* bar) = 0;
};

/// Shows the buffs of one character. An engine object, which may be destroyed before the character.
class HeroBTSUIDelegate {
public:
    virtual ~HeroBTSUIDelegate() = default;
    virtual void addBuffUI(BTSContainer* buff) = 0;
    virtual void removeBuffUI(BTSContainer* buff) = 0;
};

/// Events from the fight to the screen.
namespace CharEvent {
inline constexpr const char* kRespawnHeroes = "respawn_heroes";
inline constexpr const char* kFormed = "party.formed";      ///< the party is in place, or runs back to its places
inline constexpr const char* kSkillCut = "show.skill.cut";  ///< a ValueMap with "SkillCutRes"
}  // namespace CharEvent
