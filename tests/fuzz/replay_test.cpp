#include "engine/core/Random.h"
#include "tests/InterfaceTest.h"
#include "tests/fuzz/Readers.h"

using namespace engine;

namespace {

constexpr std::size_t kRounds = 400;
constexpr std::size_t kRoundsForEachInput = 10;

std::string damaged(std::string input, Random& random)
{
    using namespace std::string_view_literals;
    static constexpr std::array kWords = {"\xFF\xFF\xFF\xFF"sv, "\0\0\0\0"sv,     "\xFF\xFF\xFF\x7F"sv,
                                          "\0\0\0\x80"sv,       "\0\0\xC0\x7F"sv, "\1\0\0\0"sv};
    static constexpr std::array kValues = {"null", "[]",         "{}",          "[[]]", "true", "\"\"", "\"1E+999999999\"",
                                           "-1",   "2147483647", "-2147483648", "1e308"};
    const bool isJson = input.ends_with('}');
    for (int left = random.integer(1, isJson ? 12 : 3); left > 0 && !input.empty(); --left) {
        const auto at = std::size_t(random.integer(0, int(input.size()) - 1));
        // Most JSON stays readable, so that the odd values reach those who use them.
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

}  // namespace

// The sanitizers judge: no crash, no leak, nothing undefined. tests/fuzz/run searches further.
TEST_P(EveryReader, TakesWholeInputAndSurvivesDamagedOne)
{
    allowWarning("");  // whatever a reader has to say about damage
    loadTables();
    const fuzz::Reader& reader = GetParam();
    const fuzz::Inputs whole = reader.wholeInputs();
    ASSERT_FALSE(whole.empty());
    for (const std::string& input : whole) EXPECT_TRUE(reader.read(input)) << input.substr(0, 200);
    for (const std::string& input : reader.damagedInputs()) reader.read(input);

    Random random(1);
    for (std::size_t round = 0; round < std::max(kRounds, kRoundsForEachInput * whole.size()); ++round) {
        const std::string input = damaged(whole[round % whole.size()], random);
        ASSERT_NO_THROW(reader.read(input)) << "in round " << round;
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryReader, testing::ValuesIn(fuzz::readers()), [](const auto& each) { return std::string(each.param.name); });
