#include "engine/core/Random.h"
#include "tests/InterfaceTest.h"
#include "tests/PlayerTest.h"
#include "tests/WalkFiles.h"
#include "tests/fuzz/Readers.h"

using namespace engine;

namespace {

constexpr std::size_t kRounds = 400;
constexpr std::size_t kBytesForAnOddValue = 500;
constexpr std::size_t kRoundsForEachInput = 10;

/// FUZZ_SEED=7 tries different damage, and plays every walk.
int seed()
{
    const char* wanted = std::getenv("FUZZ_SEED");
    return wanted ? std::atoi(wanted) : 1;
}

constexpr std::array kValues = {"null", "[]", "{}",         "[[]]",        "true", "\"\"", "\"1E+999999999\"",
                                "0",    "-1", "2147483647", "-2147483648", "1e308"};

/// Leaves the envelope's codes alone, because changing them would only end the play.
std::string withOddValues(std::string answer, Random& random)
{
    const std::size_t data = answer.find("\"ResponseList\"");
    for (int left = random.integer(1, 3 + int(answer.size() / kBytesForAnOddValue)); left > 0 && data != std::string::npos; --left) {
        const std::size_t codes = answer.rfind("\"ResultCode\"");
        const std::size_t colon = answer.find("\":", std::size_t(random.integer(int(data), int(codes))));
        if (colon < codes) answer.insert(colon + 2, format("%s,\"before\":", *random.pick(kValues)));
    }
    return answer;
}

std::string damaged(std::string input, Random& random)
{
    using namespace std::string_view_literals;
    static constexpr std::array kWords = {"\xFF\xFF\xFF\xFF"sv, "\0\0\0\0"sv,     "\xFF\xFF\xFF\x7F"sv,
                                          "\0\0\0\x80"sv,       "\0\0\xC0\x7F"sv, "\1\0\0\0"sv};
    const bool isJson = input.ends_with('}');
    for (int left = random.integer(1, isJson ? 12 : 3); left > 0 && !input.empty(); --left) {
        const auto at = std::size_t(random.integer(0, int(input.size()) - 1));
        // Most JSON stays valid, so that the odd values reach the code that uses them.
        if (const std::size_t colon = input.find("\":", at); isJson && colon != std::string::npos && random.integer(0, 40) > 0) {
            input.insert(colon + 2, format("%s,\"before\":", *random.pick(kValues)));
            continue;
        }
        switch (random.integer(0, 7)) {
            case 0:
                input.resize(at);
                break;
            case 1:
                input.insert(at, input.substr(at / 2, 24));
                break;
            case 2:
            case 3:
                input.replace(at & ~std::size_t(3), 4, *random.pick(kWords));
                break;
            default:
                input[at] ^= char(1 << random.integer(0, 7));
        }
    }
    return input;
}

struct EveryReader : InterfaceTest, testing::WithParamInterface<fuzz::Reader> {};

struct WholeGame : PlayerTest, testing::WithParamInterface<std::string> {};

std::vector<std::string> chosenWalks() { return seed() == 1 ? std::vector<std::string>{"purchases", "partner"} : walks::names(); }

}  // namespace

// The sanitizers check for crashes, leaks and undefined behaviour. tests/fuzz/run searches further.
TEST_P(EveryReader, AcceptsValidInputAndSurvivesDamagedInput)
{
    allowWarning("");  // readers may warn about damage
    loadTables();
    const fuzz::Reader& reader = GetParam();
    const fuzz::Inputs whole = reader.wholeInputs();
    ASSERT_FALSE(whole.empty());
    for (const std::string& input : whole) EXPECT_TRUE(reader.read(input)) << input.substr(0, 200);
    for (const std::string& input : reader.damagedInputs()) reader.read(input);

    Random random(seed());
    for (std::size_t round = 0; round < std::max(kRounds, kRoundsForEachInput * whole.size()); ++round) {
        const std::string input = damaged(whole[round % whole.size()], random);
        ASSERT_NO_THROW(reader.read(input)) << "in round " << round;
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryReader, testing::ValuesIn(fuzz::readers()), [](const auto& each) { return std::string(each.param.name); });

// Real answers refer to the player's own records, and reach both callbacks and listeners.
TEST_P(WholeGame, SurvivesAWalkWithOddValuesInTheAnswers)
{
    allowWarning("");
    const std::string lines = walks::read(GetParam());
    server().setWelcome(walks::welcomeOf(lines));
    Random random(seed());
    bool isOdd = false;
    auto functions = desktop::localServer(server());
    functions.answer = [&, answer = functions.answer](const HttpRequest& request) {
        LocalAnswer reply = answer(request);
        const bool isSnapshot = request.address.find("/10011") != std::string::npos;
        if ((isOdd || isSnapshot) && random.integer(0, 2) > 0) reply.answer.body = withOddValues(reply.answer.body, random);
        return reply;
    };
    Transport::use(std::make_unique<LocalTransport>(functions));
    launch();
    pressOnUntil([] { return Director::isEnding() || (sceneType() == Scenes::Stage && !isLoading()); });

    isOdd = true;
    for (const std::string& line : split(lines, "\n")) {
        if (line.starts_with("player") || line.starts_with("expect") || Director::isEnding()) continue;
        desktop::Hand hand;
        hand.setServer(&server());
        hand.readLines(line);
        const double patience = line.find("scene") != line.npos || line.find("PopupReward") != line.npos ? 20 : 3;
        playUntil([&] { return hand.act(Clock::seconds()), !hand.isWalk() || hand.hasEnded() || Director::isEnding(); }, patience);
        play(0.25);
    }
    Transport::use(nullptr);
}

INSTANTIATE_TEST_SUITE_P(, WholeGame, testing::ValuesIn(chosenWalks()), [](const auto& each) { return each.param; });
