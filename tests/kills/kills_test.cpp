// The game is killed while it buys, draws, raises and fights, and started again on its files: nothing is lost, nothing comes twice, and
// client and server agree. Half of the players have their server inside the program, where it dies too; half play on a slow line.
//
// KILLS=1000 makes a long run, which can be shared out: GTEST_TOTAL_SHARDS=4 GTEST_SHARD_INDEX=0. It ends with the requests that were cut
// off.
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "tests/TemporaryFolder.h"
#include "tests/kills/Game.h"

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

/// "https://host/api/User/heroes/LevelUp/1001/…" is "heroes/LevelUp", and a command is its number.
std::string routeOf(const std::string& address)
{
    std::string route;
    for (const std::string& piece : split(address.substr(0, address.find('?')), "/") | std::views::drop(2)) {
        const bool isNumber = piece.find_first_not_of("0123456789") == piece.npos;
        const bool isCommand = isNumber && address.find("/cmd/") != address.npos && piece != "1001";
        if (isCommand || (!isNumber && piece != "api" && piece != "User" && piece != "erl" && piece != "cmd")) route += "/" + piece;
    }
    return route.substr(std::min<std::size_t>(route.size(), 1));
}

desktop::Standing readStanding(const Texts& message)
{
    desktop::Standing standing;
    for (std::size_t i = 2; i + 1 < message.size(); i += 2) standing[message[i]] = FloatsInteger(message[i + 1]);
    return standing;
}

/// One player, whose game is killed again and again.
class Killed : public testing::TestWithParam<int> {
protected:
    Killed() { server_.setWelcome({Game::welcome()}); }

    void startAndKill(bool isLast = false);  ///< the last one only has to start well

    static void TearDownTestSuite()
    {
        if (!std::getenv("KILLS")) return;
        for (const auto& [moment, count] : moments_) std::printf("%5d  %s\n", count, moment.c_str());
    }

private:
    void note(const Texts& message);
    void killAround(const Line& line, const Texts& request);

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

void Killed::note(const Texts& message)
{
    const std::string& kind = message[0];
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

/// Just before the change reaches the server, while it is carried out, or while the game takes in the answer.
void Killed::killAround(const Line& line, const Texts& request)
{
    const int moment = dice_.integer(0, 3);
    if (moment == 1) kill(game_, SIGKILL);
    const Texts answer = moment > 0 ? here_.answer(request) : Texts();
    if (moment == 3) line.send(answer);
    if (moment == 3) usleep(useconds_t(dice_.integer(0, 4000)));
    kill(game_, SIGKILL);
}

void Killed::startAndKill(bool isLast)
{
    remains_.seed = unsigned(dice_.integer(0, 1 << 30));
    int ends[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends), 0);
    game_ = fork();
    if (game_ == 0) {
        close(ends[0]);
        std::freopen(remains_.errors().c_str(), "a", stderr);
        const Line line(ends[1]);
        Game(line, remains_).play();
    }
    close(ends[1]);
    const Line line(ends[0]);

    const bool isEarly = dice_.fraction() < 0.15f;     // while it still starts
    const bool isAtChange = dice_.fraction() < 0.75f;  // else at any moment
    int left = dice_.integer(1, isAtChange ? 6 : 150);
    bool isSound = false, isKilled = false;
    std::string change;
    for (Texts message = line.receive(); !message.empty(); message = line.receive()) {
        note(message);
        if (isKilled) continue;  // it had come so far
        const std::string& kind = message[0];
        if (kind == "fault") ADD_FAILURE() << testing::PrintToString(message);
        if (kind == "change") change = routeOf(message[1]);
        isSound |= kind == "sound";
        const bool counts = !isLast && (isEarly || isSound);
        if (counts && (kind == "change") == isAtChange) --left;

        const bool isDue = counts && left <= 0, isRequest = kind == "request";
        isKilled = HasFailure() || (isLast && isSound) || (isDue && (isRequest || !isAtChange || !remains_.hasServerElsewhere));
        if (isDue && isKilled) ++moments_[!isSound ? "at the start" : isAtChange ? change : "at any moment"];
        if (isKilled && isRequest) {
            killAround(line, message);
        } else if (isKilled) {
            if (isAtChange) usleep(useconds_t(dice_.integer(0, 4000)));
            kill(game_, SIGKILL);
        } else if (kind == "record") {
            line.send({server_.look(1001).text()});
        } else if (const Texts answer = here_.answer(message); isRequest || kind == "message") {
            line.send(answer);
        }
    }
    waitpid(game_, nullptr, 0);
    EXPECT_TRUE(isKilled) << "the game has ended by itself\n" << std::ifstream(remains_.errors()).rdbuf();
}

TEST_P(Killed, TheGameComesBackWithNothingLostAndNothingTwice)
{
    for (int kill = 0; kill < kKillsOfAPlayer && !HasFailure(); ++kill) startAndKill();
    if (!HasFailure()) startAndKill(true);
}

INSTANTIATE_TEST_SUITE_P(Player, Killed, testing::Range(0, players()));

}  // namespace
