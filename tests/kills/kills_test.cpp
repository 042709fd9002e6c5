// The game is killed while it buys, draws, upgrades and fights, and started again with its files: nothing is lost or repeated, and client
// and server agree. For half of the players, the server is inside the program and is killed, too; half play over a slow connection.
//
// KILLS=1000 makes a long run, and prints how often each change was interrupted. GTEST_TOTAL_SHARDS=4 GTEST_SHARD_INDEX=0 plays a quarter.
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "tests/TemporaryFolder.h"
#include "tests/kills/Game.h"

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <csignal>
#include <cstdlib>

using namespace engine;
using namespace kills;

namespace {

constexpr int kKillsOfAPlayer = 3;

int players()
{
    const char* wanted = std::getenv("KILLS");
    return (wanted ? toInt(wanted) : 24) / kKillsOfAPlayer;
}

/// "https://host/api/User/heroes/LevelUp/1001/7?…" becomes "/api/User/heroes/LevelUp". A command keeps its number: "/erl/cmd/1001/11021".
std::string routeOf(const std::string& address)
{
    std::string path = address.substr(0, address.find('?'));
    path.erase(0, path.find('/', path.find("//") + 2));
    return path.starts_with("/erl") ? path : path.substr(0, path.find_first_of("0123456789") - 1);
}

desktop::Standing readStanding(const Texts& message)
{
    desktop::Standing standing;
    for (std::size_t i = 2; i + 1 < message.size(); i += 2) standing[message[i]] = FloatsInteger(message[i + 1]);
    return standing;
}

/// The moment when a game is killed: after some changes, or at any time.
class Moment {
public:
    explicit Moment(Random& dice) : isAtChange(dice.fraction() < 0.75f), isAtStart_(dice.fraction() < 0.15f)
    {
        left_ = dice.integer(1, isAtChange ? 6 : 150);
    }

    void pass(const std::string& kind)
    {
        hasStarted_ |= kind == "sound";
        if ((hasStarted_ || isAtStart_) && (kind == "change") == isAtChange) --left_;
    }
    bool hasCome() const { return left_ <= 0; }
    std::string describe(const std::string& change) const { return !hasStarted_ ? "at the start" : isAtChange ? change : "at any moment"; }

    const bool isAtChange;

private:
    bool isAtStart_;
    int left_;
    bool hasStarted_ = false;
};

/// A player whose game is killed again and again.
class Killed : public testing::TestWithParam<int> {
protected:
    Killed() { server_.setWelcome({Game::welcome()}); }

    void startAndKill();
    void startWell();

    static void TearDownTestSuite()
    {
        if (!std::getenv("KILLS")) return;
        for (const auto& [moment, count] : moments_) std::printf("%5d  %s\n", count, moment.c_str());
    }

private:
    /// Starts the game, and handles its messages until it is killed. It must not end in any other way.
    void hear(const Callback<bool(const Line& line, const Texts& message)>& isKilledAt);
    void note(const Texts& message);
    void answer(const Line& line, const Texts& message);
    void killAround(const Line& line, const Texts& request);
    void kill() const { ::kill(game_, SIGKILL); }
    void waitAMoment() { usleep(useconds_t(dice_.integer(0, 4000))); }

    static inline std::map<std::string, int> moments_;

    TemporaryFolder folder_;
    Remains remains_ = {.folder = folder_.path(),
                        .time = EngineTest::kStartTime,
                        .held = {},
                        .least = {},
                        .most = {},
                        .paidOrders = {},
                        .hasServerElsewhere = GetParam() % 2 == 1,
                        .isOnSlowLine = GetParam() % 4 >= 2};
    server::Server server_{"", [this] { return remains_.time; }};
    ServerHere here_{server_};
    Random dice_{unsigned(GetParam())};
    pid_t game_ = 0;
};

void Killed::startAndKill()
{
    Moment moment(dice_);
    std::string change;
    hear([&](const Line& line, const Texts& message) {
        if (message[0] == "change") change = routeOf(message[1]);
        moment.pass(message[0]);
        const bool isRequest = message[0] == "request";
        if (!moment.hasCome() || (moment.isAtChange && remains_.hasServerElsewhere && !isRequest)) return false;

        ++moments_[moment.describe(change)];
        if (isRequest) {
            killAround(line, message);
        } else {
            if (moment.isAtChange) waitAMoment();  // the server inside the program is handling it
            kill();
        }
        return true;
    });
}

void Killed::startWell()
{
    hear([this](const Line&, const Texts& message) {
        const bool isSound = message[0] == "sound";
        if (isSound) kill();
        return isSound;
    });
}

void Killed::hear(const Callback<bool(const Line& line, const Texts& message)>& isKilledAt)
{
    remains_.seed = unsigned(dice_.integer(0, 1 << 30));
    int ends[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends), 0);
    game_ = fork();
    if (game_ == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        close(ends[0]);
        std::freopen(remains_.errors().c_str(), "a", stderr);
        const Line line(ends[1]);
        Game(line, remains_).play();
    }
    close(ends[1]);

    const Line line(ends[0]);
    bool isKilled = false;
    for (Texts message = line.receive(); !message.empty(); message = line.receive()) {
        note(message);
        if (isKilled) continue;  // it was killed
        isKilled = HasFailure() || isKilledAt(line, message);
        if (HasFailure()) kill();
        if (!isKilled) answer(line, message);
    }
    waitpid(game_, nullptr, 0);
    EXPECT_TRUE(isKilled) << "the game ended by itself\n" << std::ifstream(remains_.errors()).rdbuf();
}

void Killed::note(const Texts& message)
{
    const std::string& kind = message[0];
    if (kind == "fault") ADD_FAILURE() << testing::PrintToString(message);
    if (kind == "change") remains_.held.clear();
    if (kind == "held") remains_.held = readStanding(message);
    if (kind == "paid") remains_.paidOrders.insert(message.begin() + 1, message.end());
    if (kind != "calm" && kind != "busy") return;

    remains_.time = toInt64(message[1]);
    const desktop::Standing seen = readStanding(message);
    if (kind == "calm" && !seen.empty()) remains_.least = remains_.most = seen;
    for (const auto& [name, number] : seen) {
        remains_.least[name] = std::min(remains_.least[name], number);
        remains_.most[name] = std::max(remains_.most[name], number);
    }
}

void Killed::answer(const Line& line, const Texts& message)
{
    if (message[0] == "record") line.send({server_.look(kPlayer).text()});
    const Texts answer = here_.answer(message);
    if (message[0] == "request" || message[0] == "message") line.send(answer);
}

/// Kills the game before the request arrives, while it is handled, before the answer is sent, or while the game reads the answer.
void Killed::killAround(const Line& line, const Texts& request)
{
    const int moment = dice_.integer(0, 3);
    if (moment == 1) kill();
    if (moment > 0) {
        const Texts reply = here_.answer(request);
        if (moment == 3) line.send(reply);
        if (moment == 3) waitAMoment();
    }
    kill();
}

TEST_P(Killed, TheGameLosesAndRepeatsNothing)
{
    for (int kill = 0; kill < kKillsOfAPlayer && !HasFailure(); ++kill) startAndKill();
    if (!HasFailure()) startWell();
}

INSTANTIATE_TEST_SUITE_P(Player, Killed, testing::Range(0, players()));

}  // namespace
