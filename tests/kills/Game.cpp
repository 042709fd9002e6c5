/*
 * Plays the game inside a process that the test kills at some moment, and reports over a line what
 * the player owns, which changes are requested and what is wrong. The constructor restores the
 * clock and puts its own functions between the game and its server, so each change is announced
 * before the server handles it. Then play starts the game, compares the player with what the last
 * game left, waits until client, server and store agree, and does random deeds until the process
 * dies. A failed check is sent as a fault and doesn't stop the game by itself.
 */
#include "tests/kills/Game.h"

#include "app/GameApplication.h"
#include "desktop/Hand.h"
#include "desktop/LocalServer.h"
#include "desktop/Workers.h"
#include "engine/core/Clock.h"
#include "engine/storage/Files.h"
#include "net/RequestOrder.h"
#include "scenes/KorvoSceneBase.h"
#include "server/Staff.h"

#include <fstream>

using namespace engine;

namespace kills {
namespace {

constexpr const char* kPurse = "set_res,Gold,5E+9; set_res,Ruby,1000000";
// What one granted order brings; settle multiplies it by the number of newly granted orders.
constexpr int kRubiesBought = 300;
// Keys in the record's "Plays". A changed entry there means that the play has ended.
constexpr int kStagePlay = 1, kBossPlay = 3;
constexpr int kGranted = 2;  // an order's "Status"

/// Each step is only tried, because the player is never in the same state twice.
constexpr std::array kDeeds = {
    "store complete\ntry btn_menu_shop within 20\ntry shop_menu_3\nwait 0.5\ntry product_31100011\ntry btn_buy\nwait 2\nback\n"
    "try product_31100011\ntry btn_buy\nwait 2",
    "store late\ntry btn_menu_shop within 20\ntry shop_menu_3\nwait 0.5\ntry product_31100011\ntry btn_buy\nwait 12",
    "try btn_menu_shop within 20\ntry box_31420001\ntry btn_draw_2\ntry btn_skip\nwait 1",
    "try btn_menu_shop within 20\ntry box_31420011\ntry btn_draw_2\ntry btn_skip\nwait 1",
    "try btn_menu_hero within 20\ntry hero_10100501\ntry btnLevelup\ntry btnLevelup\ntry btn_up_times\ntry btnLevelup\ntry btnLevelup",
    "try btn_menu_hero within 20\ntry hero_10100402\ntry node_btn_2/\"Skills\"\ntry btnGradeup\ntry btn_action\nwait 1\nback\nback\n"
    "try passive_1\ntry btn_buildup\ntry btn_buildup",
    "try btn_menu_hero within 20\ntry hero_10100501\ntry node_btn_2/\"Skills\"\ntry btnGradeup\ntry btn_action\nwait 1\nback\nback\n"
    "try passive_6\ntry btn_buildup\ntry btn_buildup",
    "try UIWagon within 20\ntry btn_collect\nwait 1\nback\ntry btn_build\nwait 0.3\ntry btn_build\nwait 0.3\ntry btn_build",
    "try UIBlackSmith within 20\ntry cost_30100003\ntry btn_count\ntry btn_count\ntry \"Craft x10\"\ntry btn_skip\nwait 1",
    "try btn_menu_party within 20\ntry btn_passive_30800001\ntry btn_passive_raise\ntry btn_passive_raise",
    "try btn_side_quest within 20\ntry btn_quest_*\nwait 1\nback\ntry btn_quest_*\nwait 1\nback\ntry \"Achievements\"\ntry btn_quest_*",
    "try btn_side_mail within 20\ntry mail_*\ntry PopupMessageDetail/btn_collect\nwait 1",
    "try UIChallengeBoss within 20\nwait 12",
    "try btn_menu_dungeon within 20\ntry btn_dungeon_boss\ntry btn_enter\ntry \"OK\"\nwait 12\ntry btn_close\nwait 2",
    "try btn_menu_dungeon within 20\ntry btn_dungeon_boss\ntry btn_instant\nwait 1",
};

constexpr std::string_view kReads = "/1001/100";  // commands that begin like this only read the player's state

/// What fighting earns, and how much of it the player may gain after the last report to the test.
struct Earning {
    std::string name;
    // Added to the highest number reported, since the player can earn a little more between that
    // report and the kill.
    int inAMoment;
};
const Earning kEarnings[] = {{"wood", 500}, {"kcoin", 50}, {"keys", 1}};

/// The numbers in a record, as the player would see them.
desktop::Standing standingOf(const server::Json& record)
{
    // A temporary server holds a copy of the record, so the numbers are worked out without
    // touching the real server.
    server::Server copy("", &Clock::unixTime);
    copy.player(kPlayer) = record;
    return desktop::serverStanding(copy);
}

std::int64_t rubiesOf(const server::Json& record) { return standingOf(record).at("ruby").toLong(); }

std::int64_t grantedOrders(const server::Json& record)
{
    // Orders with the statuses 2, 1 and 2 count as two.
    return std::ranges::count_if(record.get("Orders").members(),
                                 [](const auto& order) { return order.second.numberAt("Status") == kGranted; });
}

}  // namespace

std::string Game::welcome() { return server::savedPlayer("mid").value() + kPurse; }

Game::Game(const Line& line, const Remains& remains)
    : line_(line), remains_(remains), surroundings_(remains.folder, false), elsewhere_(line), dice_(remains.seed)
{
    // Continues at the time that the killed game last reported.
    Clock::setUnixTime(remains.time);
    surroundings_.getServer().setWelcome({welcome()});
    server::Service& server = remains.hasServerElsewhere ? static_cast<server::Service&>(elsewhere_) : surroundings_.getServer();
    auto functions = desktop::localServer(server);
    // The order of messages matters. "change" makes the test forget the numbers held before, and
    // "held" brings the new ones after the answer. If the game is killed in between, none are
    // held, and the next start skips that comparison, because the change may or may not have been
    // saved.
    functions.answer = [this, answer = functions.answer](const HttpRequest& request) {
        // A post to "/erl/cmd/1001/11021" is a change, because "/1001/100" doesn't occur in it.
        const bool isChange = request.method == HttpRequest::Method::Post && request.address.find(kReads) == std::string::npos;
        if (isChange) line_.send({"change", request.address});
        if (isChange) tell("busy");
        const LocalAnswer answered = answer(request);
        if (isChange && hasLoggedIn_ && !remains_.hasServerElsewhere) tell("held", standingOf(record()));
        return answered;
    };
    if (remains.isOnSlowLine) functions.travel = desktop::slowLine(remains.seed);
    Transport::use(std::make_unique<LocalTransport>(functions));
}

void Game::play()
{
    start();
    settle();
    // Tells the test that the checks of the start are over. A game that only has to start well is
    // killed at this message.
    line_.send({"sound"});
    while (true) {
        act(*dice_.pick(kDeeds));
        act("dismiss");
    }
}

void Game::start()
{
    // Must be read before the game starts, because starting can already change the record.
    recordAtStart_ = record();
    // The last game may have been killed after the store wrote an order and before the next "paid"
    // message, so the file is read here as well.
    for (const std::string& id : ordersInStore()) remains_.paidOrders.insert(id);
    desktop::useLanguage("en");
    GameApplication::start();
    const auto isLoggedIn = [] {
        const auto* running = dynamic_cast<KorvoSceneBase*>(scene());
        return running && running->getSceneType() == KorvoSceneController::Loading;
    };
    // Presses at frames 0, 8, 16 and so on, until the scene is of the type Loading.
    for (; !isLoggedIn(); frame()) {
        if (frames_ % 8 == 0) desktop::pressThroughBoot();
    }
    // Must come before the first act, whose steps could change what is compared.
    compareWithRemains();
    act("player mid\ndismiss");
}

void Game::frame()
{
    desktop::waitForWorkers();
    Director::step(1.0 / 20);
    // Reports at every fourth frame, which is every 0.2 seconds of stepped time.
    if (++frames_ % 4 != 0) return;
    // At "calm" the test starts a new range from the current numbers; at "busy" it only widens the
    // range. So the range covers everything seen since the last calm report.
    tell(RequestOrder::getInstance()->hasChange() ? "busy" : "calm");
    Texts note = ordersInStore();
    note.insert(note.begin(), "paid");
    line_.send(note);
}

void Game::tell(std::string_view kind) const { tell(kind, hasLoggedIn_ ? desktop::clientStanding() : desktop::Standing()); }

void Game::tell(std::string_view kind, const desktop::Standing& standing) const
{
    Texts note = {std::string(kind), toText(Clock::unixTime())};
    // Names and numbers alternate after the kind and the time, as in "calm", "5000", "wood", "70".
    // The test reads the pairs from the third text on.
    for (const auto& [name, number] : standing) note.insert(note.end(), {name, number.toStrJSON()});
    line_.send(note);
}

void Game::act(std::string_view lines)
{
    desktop::Hand hand;
    if (remains_.isOnSlowLine) hand.expectSlowLine();
    expect(hand.readLines(lines), "the deed can't be read");
    // The hand acts once before the first frame, and again after each one, until its lines are
    // done.
    for (hand.act(Clock::seconds()); !hand.hasEnded(); hand.act(Clock::seconds())) frame();
    expect(hand.getMissed() == 0, format("the player is stuck at %s", hand.getLine()));
}

void Game::expect(bool isSo, const std::string& fault) const
{
    if (!isSo) line_.send({"fault", fault, Files::readText(remains_.errors()), testing::PrintToString(warnings())});
}

server::Json Game::record()
{
    // With the server elsewhere, the record is asked for over the line, and the next message
    // received must be the answer.
    if (!remains_.hasServerElsewhere) return surroundings_.getServer().look(kPlayer);
    line_.send({"record"});
    return server::Json::parse(line_.receive().at(0));
}

Texts Game::ordersInStore() const
{
    Texts ids;
    std::ifstream lines(remains_.folder + "/store.txt");
    // Reads pairs of order and product. A missing file gives an empty list, and a last order
    // without its product is left out.
    for (std::string id, product; lines >> id >> product;) ids.push_back(id);
    return ids;
}

/// Starting the game must not give or take anything, except what was still due: the earnings, drops and victory of a play whose end was
/// being reported to the server, and the keys of an interrupted dungeon.
void Game::compareWithRemains()
{
    // Set before the early return, so that a new player's numbers are reported, too.
    hasLoggedIn_ = true;
    if (recordAtStart_.members().empty()) return;
    const desktop::Standing before = standingOf(recordAtStart_), client = desktop::clientStanding();
    // Nothing is held if the last game was killed during a change, or if the server is elsewhere.
    expect(remains_.held.empty() || before == remains_.held, "a change that the server had confirmed is not in its file");

    const server::Json now = record();
    const auto hasEnded = [&](int type) { return recordAtStart_.get("Plays").get(type) != now.get("Plays").get(type); };
    for (const auto& [name, number] : standingOf(now)) {
        const bool isEarned = std::ranges::count(kEarnings, name, &Earning::name) > 0;
        // A stage that ended during the start may raise these two, but not lower them: with "zone"
        // at 12, 13 passes and 11 is a fault.
        const bool isWon = hasEnded(kStagePlay) && number > before.at(name) && (name == "equipment" || name == "zone");
        const bool isAsBefore = isEarned || isWon || number == before.at(name);
        expect(isAsBefore, format("%s %s, after the start %s", name, before.at(name).toStrJSON(), number.toStrJSON()));
    }
    for (const auto& [name, inAMoment] : kEarnings) {
        // Without an earlier report there is no range to compare with.
        if (remains_.most.empty() || (name == "keys" && hasEnded(kBossPlay))) continue;
        const FloatsInteger number = client.at(name), least = remains_.least.at(name), most = remains_.most.at(name);
        // If wood was seen between 1000 and 1200, the client may now show 1000 to 1700.
        expect(least <= number && number <= most + FloatsInteger(inAMoment),
               format("%s %s to %s, after the start %s", name, least.toStrJSON(), most.toStrJSON(), number.toStrJSON()));
    }
}

/// Checks that client and server agree, and that everything paid for has arrived once.
void Game::settle()
{
    const auto difference = [this] {
        server::Server copy("", &Clock::unixTime);
        copy.player(kPlayer) = record();
        return desktop::disagreement(copy);
    };
    // Gives open orders and requests up to 30 waits of one second, and stops as soon as both are
    // settled.
    for (int second = 0; second < 30 && (!difference().empty() || !ordersInStore().empty()); ++second) act("wait 1");
    expect(difference().empty(), "client and server differ: " + difference());
    expect(ordersInStore().empty(), "a paid order stays open");
    expect(warnings().empty() && Files::readText(remains_.errors()).empty(), "a warning");

    const server::Json now = record();
    for (const std::string& id : remains_.paidOrders)
        expect(now.get("Orders").get(id).numberAt("Status") == kGranted, format("order %s is paid for, but has brought nothing", id));
    if (recordAtStart_.members().empty()) return;
    // If 4 orders were granted before the start and 6 are now, exactly 600 rubies must have come.
    // An order granted twice or without its rubies breaks this.
    const auto owed = kRubiesBought * (grantedOrders(now) - grantedOrders(recordAtStart_)), got = rubiesOf(now) - rubiesOf(recordAtStart_);
    expect(got == owed, format("the start has brought %lld rubies instead of the %lld that were paid for", got, owed));
}

}  // namespace kills
