// Every request that changes something loses its answer, and the player retries. The result must be the same as after a single request.
// The test fails if a route of the server is neither in a case nor in the list of reads.
#include "app/GameEvents.h"
#include "app/Texts.h"
#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "desktop/Standing.h"
#include "engine/core/Clock.h"
#include "engine/storage/Config.h"
#include "events/missions/MissionController.h"
#include "events/rewards/MessageManager.h"
#include "items/data/EquipmentDB.h"
#include "league/core/PvPController.h"
#include "modes/dungeon/ModeDB.h"
#include "modes/tower/TowerDB.h"
#include "net/FailedRequests.h"
#include "net/V2SM.h"
#include "shop/data/ConvenientDB.h"
#include "shop/data/ShopAssistant.h"
#include "tests/PlayerTest.h"
#include "tests/WalkFiles.h"

using namespace engine;
using namespace testing;
using GameServer::V2Type;

namespace {

// The tests' player must get this id: the state that is compared and the session opened below are
// looked up by it.
constexpr std::int64_t kPlayer = 1001;

using Names = std::set<std::string>;

/// "POST api/User/Wagons/BuildUp/{player}/{steps}" becomes "Wagons/BuildUp". A command becomes its number, and a GET ends with "?".
std::string shortName(std::string_view route)
{
    // The comparison is exact, so "heroes" and "Heroes" in two routes remain different names, and
    // the lists below must use the server's spelling.
    static const Names kPlain = {"GET", "POST", "api", "User", "erl", "cmd"};
    std::string name;
    for (const std::string& piece : split(route, " /"))
        if (!piece.starts_with('{') && !kPlain.contains(piece)) name += (name.empty() ? "" : "/") + piece;
    // The question mark keeps a GET apart from a POST with the same path. "GET
    // api/User/Infos/Offtime/{player}" becomes "Infos/Offtime?".
    return route.starts_with("GET") ? name + "?" : name;
}

/// Sits between the game and a server that loses its answer to every change, and retries for the player.
class LostAnswers : public PlayerTest {
public:
    // Wraps the local server's answer function and installs it as the game's transport. A
    // truncated reply is remembered by its request. When the same request comes again, its answer
    // and the server's state are checked, and the route is noted in retried.
    LostAnswers()
    {
        Config::addOverride("option.menu", "all");
        server().loseAnswersToChanges();
        auto functions = desktop::localServer(server());
        functions.answer = [this, answer = functions.answer](const HttpRequest& request) {
            // Only a retry needs the state from before the request, and there can be no retry
            // while nothing is lost.
            const std::string before = lost_.empty() ? "" : stateOnServer();
            const LocalAnswer reply = answer(request);
            const std::string route = shortName(server::Json::parse(reply.answer.body).get("RequestMethod").string());
            if (reply.truncated) {
                // The body is still whole here, although the game won't get it like that, so it
                // can be compared with the answer to the retry.
                lost_[whole(request)] = {route, reply.answer.body};
            } else if (const auto first = lost_.extract(whole(request))) {
                // The retry must get the very answer that was lost, not an error or a newly drawn
                // result. Extracting the entry also settles it, so that lost_ ends up empty when
                // all is retried.
                EXPECT_EQ(reply.answer.body, first.mapped().answer) << route;
                // The states are compared outside of EXPECT_EQ, which would print both of them in
                // full.
                EXPECT_TRUE(stateOnServer() == before) << route << " is carried out twice";
                retried.insert(route);
            }
            return reply;
        };
        Transport::use(std::make_unique<LocalTransport>(functions));
    }

    void playLines(std::string_view lines)
    {
        desktop::Hand hand;
        hand.setServer(&server());
        ASSERT_TRUE(hand.readLines(lines));
        // Each frame retries before the hand acts, so that a failed request is dealt with before
        // the next line of the walk is played.
        for (; !hand.hasEnded() && !Director::isEnding(); frames()) {
            retry();
            hand.act(Clock::seconds());
        }
        // This only leaves playLines(). A caller that must stop too has to check for the fatal
        // failure itself.
        ASSERT_EQ(hand.getMissed(), 0) << lines;
    }

    void send(V2Type type, const ValueMap& parameters = {})
    {
        // The callback runs after the retry, while the line below lets time pass. It captures
        // nothing, so it may outlive this call.
        V2SM::getInstance()->send(type, parameters, [](int code) { EXPECT_EQ(code, 0); });
        playLines("wait 1");
    }

    // Waits until no answer is missing and game and server agree, then reports what is left. When
    // the server is known to be ahead, only the missing answers count.
    void expectTheStateOfOneRequest(bool isServerAhead)
    {
        const auto difference = [&] { return isServerAhead ? "" : desktop::disagreement(server()); };
        const auto isSettled = [&] {
            // The wait has to retry as well, because a request may still fail after the last line
            // of a walk.
            retry();
            return lost_.empty() && difference().empty();
        };
        playUntil(isSettled, 10);
        for (const auto& [request, first] : lost_) ADD_FAILURE() << first.route << " is never retried";
        // Asked once more, so that a failure shows what differs.
        EXPECT_EQ(difference(), "");
    }

    Names retried;

private:
    struct Lost {
        std::string route, answer;
    };

    // A retry must repeat address, headers and body exactly. With a new key it would count as
    // another request, and the first would be reported as never retried.
    static std::string whole(const HttpRequest& request) { return request.address + PrintToString(request.headers) + request.body; }

    // The common part is included because a change can also touch what isn't stored with the
    // player. The player may be missing, as after the account is deleted.
    std::string stateOnServer() { return server().common().text() + (server().hasPlayer(kPlayer) ? server().player(kPlayer).text() : ""); }

    // Retries the first failed request, if there is one. The button has to be visible, but the
    // event is sent directly, so the walk's own taps aren't disturbed.
    static void retry()
    {
        auto* failed = FailedRequests::getInstance()->first();
        if (!failed) return;
        EXPECT_TRUE(shown("btn_retry")) << "the player has no way to retry, in scene " << sceneType();
        Events::send(event::kRetryRequest, failed);
    }

    std::map<std::string, Lost> lost_;  // by request, including its key
};

// ---- Requests that no walk sends. Some are made by calling what a button calls, instead of opening its screen.

void useSmallFeatures(LostAnswers& game)
{
    // Ends up as the last piece that is linked to a hero, since a LinkHeroId of 0 means that
    // nobody wears it.
    int worn = 0;
    for (const auto& [id, piece] : game.stored().get("Equipment").members())
        if (piece.get("LinkHeroId").number() != 0) worn = toInt(id);
    DB::table<DB::EquipmentDB>().itemUnEquip(worn, {});
    DB::table<DB::ConvenientDB>().callbackAction(ConvenientType::Trial, {});
    MissionController::getInstance()->collectMission(MissionController::getInstance()->getAcitveRepeatData(), {});
    game.playLines("wait 1\ndismiss");
    DB::table<DB::GameContentDB>().claimVipReward(21, {{"ContentNo", 21}}, {});
    game.playLines("wait 1\ndismiss");
    game.send(V2Type::UserReviewed);
    // Gives the release something to change. A request that changes nothing keeps its answer, and
    // its route would then be missing from the retried ones.
    game.stored()["NoticeWaits"] = true;
    game.send(V2Type::UserStateRelease);
}

void emptyTheMailbox(LostAnswers& game)
{
    // Takes the first mail, so the player must start with at least one. This comes before the
    // deletion of all mails.
    game.send(V2Type::UserMessageReceive, {{"MessageId", int(game.stored().get("Mails").items().front().get("Id").number())}});
    game.playLines("wait 1\ndismiss");
    MessageManager::getInstance()->deleteAllMsg({});
}

void buyEntries(LostAnswers& game)
{
    constexpr int kTower = 26000001, kTreasurePlay = 2, kTicketAd = 6;
    DB::table<DB::TowerDB>().callbackCollectVIPReward(kTower, 1, {});
    game.playLines("wait 1\ndismiss");
    DB::table<DB::TowerDB>().callbackBuyEnterTicket(kTower, {});
    PvPController::getInstance()->buy({});
    game.send(V2Type::MatchBattleLeagueBot, {{"PvPType", 1}});
    // Written straight into the stored player, in place of watching an ad, before the ticket for
    // it is requested.
    game.stored()["Ads"][kTicketAd] = {{"Count", 1}};
    DB::table<DB::ModeDB>().buyTreasureTicketAD({{"PlayType", kTreasurePlay}}, {});
}

/// Tickets and seasons are renewed when the game reads them.
void lookAgainAWeekLater(LostAnswers& game)
{
    for (const V2Type type : {V2Type::SyncDailyDungeon, V2Type::PrevSeeznRank, V2Type::UserBattleLeagueRewards, V2Type::UserTowerCheck,
                              V2Type::GetUserTowerRank, V2Type::UserTreasureList, V2Type::DungeonTreasureCheckTicket}) {
        // Time advances before each request, because a renewal that has just happened leaves
        // nothing to change for the next one. Eight days exceed both a day and a week, and the
        // seven requests together cover 56 days.
        Clock::advance(8 * server::kDay);
        game.send(type, {{"PvPType", 1}});
    }
}

void drawRareAndSendAReceipt(LostAnswers& game)
{
    constexpr int kRareBox = 31420021;
    const int type = Shop::BoxType::HighGrade;
    ShopAssistant::buy({.id = kRareBox, .buyType = Shop::BuyType::Box, .priceCategory = int(server::Ticket), .payType = 2, .boxType = type},
                       {});
    game.playLines("wait 1");
    // The order has to exist under the same id that the next request sends.
    game.stored()["Orders"]["order"] = {{"Status", 0}};
    game.send(V2Type::SetWalletRecord, {{"orderID", "order"}});
}

void renameAndDeleteTheAccount(LostAnswers& game)
{
    game.playLines("tap btn_option\ntap btn_change\ntype Brask\ntap btn_ok\nwait 2\nexpect \"Brask\"\nexpect agreed");
    game.playLines("tap slot_delete\ntap edit_confirmation\nwait 0.5");
    // The word to type comes from the game's texts, so it matches what the game asks for in its
    // current language.
    desktop::type(text("ui_0076_13") + "\n");
    game.playLines("tap btn_delete\ntap btn_notice_middle\nwait 10\nplayer new\ndismiss");
}

// ---- The routes

struct Case {
    std::string name;  // of a walk, unless there is a deed
    // Short names separated by spaces. Each must be retried in this case; an empty list demands
    // none.
    const char* routes = "";
    const char* staffCommands = "";  // for the player of the deed, who starts as "mid"
    // Without a deed, the lines of the walk called name are played.
    void (*deed)(LostAnswers&) = nullptr;
};

// The names also become test names, so they must be unique and consist of letters, digits and
// underscores. A case may retry routes listed under another one, as many of them log in.
const Case kCases[] = {
    {"fight", "Infos/Session/2 Infos/Create/2 Infos/Login 10011 StatCollects/Change Play/Begin"},
    {"stage", "Play/End Zones/Reward"},
    {"buffs", "Zones/Auto"},
    {"heroes",
     "heroes/LevelUp heroes/upgrade heroes/Refund heroes/Extract heroes/Extract/Under heroes/Skin Skills/BuildUp Equipments/Equip/All"},
    {"items", "Equipments/Equip Equipments/BuildUp Equipments/Upgrade Equipments/Extract 12001 12002 12003"},
    {"smith", "ShopBoxesCraft/Select ShopBoxesCraft/Group"},
    {"party",
     "heroes/States Heroes/Supporter ItemPassives/BuildUp ItemFormationGroups/Buy ItemFormationGroups/BuildUp Artifacts/BuyList "
     "Artifacts/Select Artifacts/Change Artifacts/BuildUp Artifacts/Upgrade"},
    {"wagon", "Wagons/Collect Wagons/BuildUp Wagons/Upgrade Wagons/Advertise Advertises/Record Infos/Offtime? OffRewards/Do"},
    {"missions", "missionguides/Do"},
    {"quests", "QuestDailies/Do AchieveLevels/Do GameContents/Do 10012"},
    {"treasure", "Dungeons/GroupSelect Dungeons/Select"},
    {"tower", "Dungeontowers/reward/request"},
    {"league",
     "PvP/League/Events? PvP/League/Events/join/party PvP/League/Parties/set PvP/League/Events/match play/pvp/leagues/begin "
     "play/pvp/leagues/End PvP/League/Rewards/Request"},
    {"shop", "Buys/Do ShopBoxes/Select Contractgifts/Do"},
    {"draws", "ShopBoxHeroes/Select ShopBoxHeroes/Group/Select 11092 11093"},
    {"purchases", "11021 11023 11002 11005"},
    {"gifts",
     "Dailygifts/Do Dailygifts/Change Eventgifts/Do TimeRewardEvents/Request OffRewards/Do/Advertise 11012 Messages/Read? Messages/Receive "
     "Messages/Delete RankEvents/join RankRewards/Request"},
    {"partner", "11032 11042 11062 11072"},
    {"tutorial", "ContentTutorials/Do ContentTips/Do ContentCartoons/Do"},
    {"staff", "10002"},

    {"small_features", "Equipments/Unequip Requests/Do missionrepeats/Do GameContents/Do/Vip Infos/Reviewed Infos/Release",
     "set_pass,1; set_pass,2; add_goal,1,100000", useSmallFeatures},
    {"mailbox", "Messages/Delete/All", "", emptyTheMailbox},
    {"entries", "Dungeontowers/reward/vip Play/Extra Play/Extra/Ad pvp/League/Events/Extra PvP/League/Events/match/force",
     "set_pass,1; set_pass,2; set_tickets,2,0; set_tickets,6,0; set_league,1200,0", buyEntries},
    {"renewals",
     "DungeonDailies/Now? PvP/League/Events/Last? PvP/League/Rewards? Dungeontowers/Check DungeonTowers? dungeons? dungeons/Check",
     "set_league,1200", lookAgainAWeekLater},
    {"rare_draw", "ShopBoxHeroes/HighGrade/Select Wallets/Record", "set_item,33310201,1", drawRareAndSendAReceipt},
    {"account", "Nicknames/Change Infos/optout", "", renameAndDeleteTheAccount},
};

/// Routes that change nothing. The same is true for all below "Resource" and "kelm". Those below "local" aren't for the game.
constexpr const char* kReads =
    "10001 10003 10013 11001 11003 11004 11022 Advertiserewards? Artifacts? Contractgifts? Dailygifts? Equipments/Check Equipments? "
    "Eventgifts? Infos? ItemStoneRelics? ItemStones? ItemTickets? Messages? Nicknames? RankEvents? RankRewards? Requests/Time? ShopBoxes? "
    "Shopstoneheroes? Specials? Wagons? Wallets? Zones/Latest Zones? dungeonlevels? itemgoods? play/PvP/Leagues/Opponent? "
    "play/PvP/Leagues? play/zones/last? zones/Num?";

// Compares whole words, so "Infos?" isn't found in "Infos/Offtime?".
bool isAmong(std::string_view names, const std::string& name) { return std::ranges::count(split(names, " "), name) > 0; }

bool isRead(const std::string& name) { return isAmong(kReads, name) || name.starts_with("Resource/") || name.starts_with("kelm/"); }

bool hasCase(const std::string& name)
{
    return std::ranges::any_of(kCases, [&](const Case& each) { return isAmong(each.routes, name); });
}

/// Includes walks without a route of their own.
std::vector<Case> allCases()
{
    std::vector<Case> all(std::begin(kCases), std::end(kCases));
    // These walks get no routes, so no particular retry is demanded, but their lost answers and
    // final state are checked like the others.
    for (const std::string& walk : walks::names())
        if (std::ranges::count(all, walk, &Case::name) == 0) all.push_back({walk});
    return all;
}

using Routes = LostAnswers;
struct Retries : LostAnswers, WithParamInterface<Case> {};

}  // namespace

TEST_F(Routes, EachHasACaseOrChangesNothing)
{
    server().setWelcome({server::savedPlayer("late").value()});
    // The player has to exist before a session can be opened, and the requests below need that
    // session.
    server().answer({"POST", "/api/User/Infos/Create/2/phone"});
    const std::string session = "?userKey=" + server().openSession(kPlayer);
    server().answer({"POST", "/erl/cmd/1001/10011" + session, "{}"});

    for (const std::string& route : server::Route::all()) {
        const std::string name = shortName(route);
        if (hasCase(name) || name.starts_with("local/") || name.empty()) continue;  // without a name, it is an unknown command
        // Stops before the request is sent, since the check below is meant only for routes listed
        // as reads.
        ASSERT_TRUE(isRead(name)) << route << " needs a case that reaches " << name;

        const auto pieces = split(route, " /");
        std::string path;
        // The method is dropped and placeholders are filled in:
        // "api/User/Wagons/BuildUp/{player}/{steps}" would become
        // "/api/User/Wagons/BuildUp/1001/1".
        for (const std::string& piece : pieces | std::views::drop(1))
            path += "/" + (piece == "{player}" ? toText(kPlayer) : piece.starts_with('{') ? "1" : piece);
        // After eight days renewals are due. The request that follows takes them first, so that a
        // change seen after it belongs to the route being tried.
        Clock::advance(8 * server::kDay);
        server().answer({"GET", "/api/User/Infos/Offtime/" + toText(kPlayer) + session});  // the game's first request after it comes back
        // The server cuts its answer only after a change, so an uncut one shows that the route has
        // just read.
        EXPECT_FALSE(server().answer({pieces.front(), path + session, "{}"}).cut) << name << " has changed something";
    }
}

TEST_P(Retries, HaveTheSameResultAsOneRequest)
{
    const Case& tried = GetParam();
    const std::string lines = tried.deed ? "player mid\ndismiss" : walks::read(tried.name);
    server::Welcome welcome = walks::welcomeOf(lines);
    welcome.commands += tried.staffCommands;
    // The welcome must be set before the launch, because it decides which player the game finds.
    server().setWelcome(welcome);
    launch();
    ASSERT_NO_FATAL_FAILURE(playLines(lines));
    if (tried.deed) tried.deed(*this);
    // The last step of a deed may have just sent its request, which needs time to fail and be
    // retried.
    playLines("wait 1");

    expectTheStateOfOneRequest(welcome.asStaff);  // a zone set by staff reaches the game at its next login
    // Both directions are checked. A listed route that lost no answer means that the case no
    // longer reaches it or that it changed nothing; a retried route without any case is a change
    // that nobody has listed.
    for (const std::string& name : split(tried.routes, " ")) EXPECT_TRUE(retried.contains(name)) << name << " has not lost an answer";
    for (const std::string& name : retried) EXPECT_TRUE(hasCase(name)) << name << " has changed something";
}

INSTANTIATE_TEST_SUITE_P(, Retries, ValuesIn(allCases()), [](const auto& each) { return each.param.name; });
