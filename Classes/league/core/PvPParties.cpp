/*
 * Manages the local lineups of the attack and defense parties, fighters and supporters alike, and
 * sends a party when it differs from the server's copy. The lineups are first filled by
 * initLocalFormationList, either from the stage lineup or from the saved parties, and
 * needFormationInit_ marks whether that is still to be done. Comparing or sending before then
 * would use places that were never loaded. isFormationSaved is the common test, and the update
 * methods work through the two parties one after the other.
 */
#include "app/PlayerPrefs.h"
#include "hero/model/Heroes.h"
#include "league/core/PvPController.h"
#include "net/V2SM.h"
#include "party/FormationController.h"
#include "party/FormationStatManager.h"

#include <algorithm>

// Keeps the controller's two parties, and sends them to the server.

using DB::Struct::PvP::PartyData;

namespace {

// Set once the player's record has entries for both parties, and never set back here.
constexpr std::string_view kUploaded = "initBattleLeagueParty2";
constexpr PartyType kParties[] = {PartyType::Attack, PartyType::Defense};

/// Every hero's snapshot includes the party's supporters and formation. An empty place has a text too, but no snapshot.
std::string snapshotOf(const PvPController::Party& party)
{
    const auto hero = std::ranges::find_if(party, [](const PartyData& entry) { return entry.HeroId != 0 && !entry.Stat.empty(); });
    // The first fighter with a text speaks for the whole party. A party without one gives an empty
    // string, which isFormationSaved treats as nothing to compare.
    return hero == party.end() ? "" : hero->Stat;
}

void equipGroup(PartyType party, int groupId)
{
    FormationStatManager::getInstance()->saveEquipFormationGroupData(ModeType::BattleLeague, groupId, int(party));
}

}  // namespace

void PvPController::saveLocalFormationList(FormationType kind, PartyType party, int place, int heroId)
{
    // The pair of kind and party must already be in lineups_, since at() doesn't create it.
    // Unknown places are ignored, because adding one would make the lineup differ from the saved
    // party.
    Lineup& lineup = lineups_.at({kind, party});
    if (lineup.contains(place)) lineup[place] = heroId;
}

void PvPController::initLocalFormationList(bool fromStage)
{
    // Clears the flag before loading, so later calls return at once and the player's edits aren't
    // overwritten. Whichever caller comes first decides the source.
    if (!std::exchange(needFormationInit_, false)) return;
    for (const PartyType party : kParties) {
        if (fromStage) {
            for (const FormationType kind : {FormationType::Battle, FormationType::Support}) {
                for (const auto& [place, heroId] : FormationController::getInstance()->getLineup(ModeType::Stage, kind))
                    saveLocalFormationList(kind, party, place, heroId);
            }
            // Both parties start with the same stage lineup and the default formation group.
            equipGroup(party, FormationStatManager::kDefaultGroup);
            continue;
        }
        const Party saved = getPartyList(true, party, getUserData());
        const std::string snapshot = snapshotOf(saved);
        for (const PartyData& entry : saved) saveLocalFormationList(FormationType::Battle, party, entry.PositionId, entry.HeroId);
        // Supporters and formation groups have no entries of their own in a saved party, so they
        // are read from the snapshot.
        for (const auto& [slot, supporter] : getSupportStatMap(snapshot))
            saveLocalFormationList(FormationType::Support, party, slot, supporter.HeroId);
        for (const auto& [groupId, level] : getFormationStatMap(snapshot)) equipGroup(party, groupId);
    }
}

bool PvPController::isFormationSaved(PartyType party) const
{
    const Party saved = getPartyList(true, party, getUserData());
    Lineup fighters;
    for (const PartyData& entry : saved) fighters[entry.PositionId] = entry.HeroId;
    // Places count as well as heroes: 101 and 102 having swapped places is a difference. So is a
    // party that the server doesn't have, as long as the local lineup has places.
    if (fighters != getFormationList(FormationType::Battle, party)) return false;

    const std::string snapshot = snapshotOf(saved);
    return snapshot.empty() ||
           (getStringStat(snapshot, 1) == getSupportStatString(party) && getStringStat(snapshot, 2) == getFormationStatString(party));
}

/// True if a fighter or a supporter has grown or changed its skin, or if an edit never reached the server.
bool PvPController::isFormationStale(PartyType party) const
{
    const Party saved = getPartyList(true, party, getUserData());
    const auto hasChanged = [](const PartyData& entry) {
        // An empty place, or a hero that isn't found, doesn't count as changed.
        const auto* hero = heroes::find(entry.HeroId);
        return hero && (hero->BattlePower != entry.CombatRating || hero->ItemSkinId != entry.SkinNo);
    };
    // A party that the server has never had isn't stale. saveInitUserPartyData sends the first
    // one.
    return !saved.empty() && (std::ranges::any_of(saved, hasChanged) || !isFormationSaved(party));
}

void PvPController::updateServerFormationList(PartyType party, Done done)
{
    if (!getUserData()) return done(nullptr);
    initLocalFormationList(false);  // never send places that haven't been loaded
    // A null record in done also means that nothing had to be sent, so callers can't take it for a
    // failure.
    isFormationStale(party) ? saveServerFormationList(party, std::move(done)) : done(nullptr);
}

void PvPController::reportParties()
{
    if (!getUserData() || needFormationInit_) return;
    for (const PartyType party : kParties) {
        // Tests only for edits, so a hero's growth alone sends nothing here. No answer is awaited.
        if (!isFormationSaved(party))
            V2SM::getInstance()->send(GameServer::V2Type::SetBattleLeaguePartyByUser, {{"PvPType", kPvPType}, {"PartyType", int(party)}});
    }
}

void PvPController::initUpdateServerFormationList(engine::Callback<void()> done)
{
    // The defense party waits for the attack party's answer, and done runs whatever the results
    // were.
    updateServerFormationList(PartyType::Attack,
                              [this, done](UserData*) { updateServerFormationList(PartyType::Defense, [done](UserData*) { done(); }); });
}

/// Keeps parties that the server already has, even on a device that has never sent any: the player has set them up elsewhere.
void PvPController::initializeUserPartyData(engine::Callback<void()> done)
{
    const UserData* user = getUserData();
    if (!user || !user->basicData) return done();

    const auto noteUpload = [this] {
        // Both parties must be there, so an upload that stopped after the first isn't noted as
        // finished.
        const auto isThere = [this](PartyType party) { return !getPartyList(true, party, getUserData()).empty(); };
        if (std::ranges::all_of(kParties, isThere)) PlayerPrefs::getInstance()->setForKey(kUploaded, true);
    };
    noteUpload();
    // The mark alone isn't enough: if the record holds no parties at all, the first upload is made
    // again.
    if (PlayerPrefs::getInstance()->getForKey(kUploaded, false) && !user->parties.empty()) return initUpdateServerFormationList(done);

    saveInitUserPartyData(PartyType::Attack, [this, noteUpload, done] {
        saveInitUserPartyData(PartyType::Defense, [noteUpload, done] {
            noteUpload();
            done();
        });
    });
}

void PvPController::saveInitUserPartyData(PartyType party, engine::Callback<void()> done)
{
    // The call for the attack party fills both lineups, so the one for the defense party finds the
    // flag cleared and only sends.
    initLocalFormationList(true);
    saveServerFormationList(party, [done](UserData*) { done(); });
}
