#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "foundation/ObjectTypes.h"
#include "foundation/Singleton.h"
#include "hero/model/HeroData.h"
#include "modes/ModeType.h"
#include "party/FormationData.h"

#include <deque>
#include <map>
#include <vector>

class CharObject;
namespace DB::Struct::Renew {
struct DungeonFightData;
}

/// Which heroes fight and which support in each mode, and where the cells of the battle grid are.
///
/// The stage's party is kept in the hero records and on the server, those of dungeons, tower and world boss on the device.
/// All other modes use the stage's.
class FormationController : public Singleton<FormationController> {
public:
    using Record = DB::Struct::Hero::UserData;
    using Entry = DB::Struct::Hero::FormationData;
    using Formation = std::map<int, Entry>;  ///< by place; always has the four of placesOf()
    using Lineup = std::map<int, int>;       ///< hero ids by place; 0 or missing is empty
    using Done = engine::Callback<void()>;

    FormationController() { init(); }

    // For the hero table.
    void addHeroData(const Record* hero);
    void syncFormationData(const Record* hero);  ///< after any change to the record
    void initStageFormationData(const Record* hero);
    void initStageSupportData(const Record* hero);

    // Reading. A party kept on the device is read again each time.
    Formation getFormationHeroes(ModeType mode, FormationType type) const;
    Formation getSpawnHeroes(ModeType mode) const { return getFormationHeroes(mode, FormationType::Battle); }
    Formation getSupportHeroes(ModeType mode) const { return getFormationHeroes(mode, FormationType::Support); }
    Lineup getLineup(ModeType mode, FormationType type) const;
    void giveSupportBuffs(ModeType mode, const std::vector<CharObject*>& fighters) const;
    int getFormationHeroesCount(ModeType mode, FormationType type) const;  ///< 0 for a mode that borrows the stage's party
    FloatsInteger getTotalHeroBP(ModeType mode) const;
    std::vector<int> getLocalFormationList(ModeType mode, FormationType type) const;
    bool fightsBesideStage(int heroId) const;      ///< for a mode that keeps its party on the device
    const Entry* findHeroEntry(int heroId) const;  ///< the hero's own entry, for no mode in particular

    /// For pickers: the heroes placed in that half, then the others owned, then the rest. Class 0 is any.
    std::vector<Entry> getHeroes(ModeType mode, FormationType type, int heroClass = 0, bool ownedOnly = false);
    int getSelectedHeroIndex(int heroId) const;  ///< in the last such list; its length for a hero that isn't in it

    // Changing. Nothing is sent, and the callback runs before the call returns.
    void saveFormation(ModeType mode, FormationType type, const Lineup& lineup, Done done = {});
    /// Copies the stage's party to the mode. A given level is chosen first, because each daily dungeon has its own party.
    void autoSaveLocalFormation(ModeType mode, const DB::Struct::Renew::DungeonFightData* level = nullptr);

    /// Sends the changes to the stage's party since `previous`. If there are none, nothing is sent and there is no callback.
    void sendServerSaveFormation(FormationType type, const Lineup& previous, Done answered = {});
    bool compareFormationData(FormationType type, const Lineup& previous);  ///< true if nothing has changed

    /// The new place of each hero (0: taken out), for the request being built, which keeps a copy for retries.
    const std::map<int, int>& getChangeHeroState() const { return changeHeroState_; }
    void addHeroState(int heroId, int place);
    void clearHeroState() { changeHeroState_.clear(); }

    // The grid: cells 1 to 3 are the front column, from the top down.
    static engine::Vec2 getCharPosition(int cell, IdentityType side);
    static HVType getHorizontalID(int cell);
    static HVType getVerticalID(int cell);

    void init();
    void dailyReset() { init(); }

private:
    struct Party {
        Formation battle;
        Formation support;

        Formation& operator[](FormationType type) { return type == FormationType::Battle ? battle : support; }
    };

    void placeOnStage(FormationType type, int place, const Record& hero);  ///< removes it from any other place
    void saveStageFormationData(FormationType type, const Lineup& lineup);
    void saveLocalFormationData(ModeType mode, FormationType type, const Lineup& lineup);
    void reapplySupportBuffs();

    std::deque<Entry> heroEntries_;
    std::vector<Entry> heroList_;
    std::map<int, int> changeHeroState_;
    Party stage_;
};
