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

/// Which heroes fight and which support, in each mode, and where the cells of the battle grid lie.
///
/// The stage's party lives in the hero records and on the server. Dungeons, tower and world boss keep theirs on the device.
/// All other modes get the stage's.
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

    // Reading. What a mode keeps on the device is read anew each time.
    Formation getFormationHeroes(ModeType mode, FormationType type) const;
    Formation getSpawnHeroes(ModeType mode) const { return getFormationHeroes(mode, FormationType::Battle); }
    Formation getSupportHeroes(ModeType mode) const { return getFormationHeroes(mode, FormationType::Support); }
    Lineup getLineup(ModeType mode, FormationType type) const;
    void giveSupportBuffs(ModeType mode, const std::vector<CharObject*>& fighters) const;
    int getFormationHeroesCount(ModeType mode, FormationType type) const;  ///< 0 for a mode that borrows the stage's party
    FloatsInteger getTotalHeroBP(ModeType mode) const;
    std::vector<int> getLocalFormationList(ModeType mode, FormationType type) const;
    bool fightsBesideStage(int heroId) const;      ///< for a mode that keeps its party on the device
    const Entry* findHeroEntry(int heroId) const;  ///< the hero's own, which knows no mode

    /// For pickers: those placed in that half, then the others owned, then the rest. Class 0 is any.
    std::vector<Entry> getHeroes(ModeType mode, FormationType type, int heroClass = 0, bool ownedOnly = false);
    int getSelectedHeroIndex(int heroId) const;  ///< in the last such list; its length for a hero that isn't in it

    // Changing. Nothing is sent, and the callback comes within the call.
    void saveFormation(ModeType mode, FormationType type, const Lineup& lineup, Done done = {});
    /// Gives the mode the stage's party. A level becomes the chosen one first, as each daily dungeon has a party of its own.
    void autoSaveLocalFormation(ModeType mode, const DB::Struct::Renew::DungeonFightData* level = nullptr);

    /// Tells the server how the stage's party differs from what it was. Without a difference there is no callback either.
    void sendServerSaveFormation(FormationType type, const Lineup& previous, Done answered = {});
    bool compareFormationData(FormationType type, const Lineup& previous);  ///< true when nothing differs

    /// The new place of each hero (0: taken out), for the request that is being built. It keeps its copy for a retry.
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

    void placeOnStage(FormationType type, int place, const Record& hero);  ///< and nowhere else
    void saveStageFormationData(FormationType type, const Lineup& lineup);
    void saveLocalFormationData(ModeType mode, FormationType type, const Lineup& lineup);
    void reapplySupportBuffs();

    std::deque<Entry> heroEntries_;
    std::vector<Entry> heroList_;
    std::map<int, int> changeHeroState_;
    Party stage_;
};
