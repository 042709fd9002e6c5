#pragma once

#include "desktop/Standing.h"
#include "desktop/Surroundings.h"
#include "engine/core/Random.h"
#include "tests/EngineTest.h"
#include "tests/kills/Line.h"

namespace kills {

constexpr std::int64_t kPlayer = 1001;

/// What the test knows about the game that it has killed.
struct Remains {
    std::string folder;                ///< contains its files
    std::int64_t time;                 ///< by the game's clock
    desktop::Standing held;            ///< according to the server after the last change; empty during a change, and before the first
    desktop::Standing least, most;     ///< the range of what the player owned since all requests were answered
    std::set<std::string> paidOrders;  ///< all that the store was seen to keep
    bool hasServerElsewhere = false;   ///< the server isn't killed with the game
    bool isOnSlowLine = false;
    unsigned seed = 0;

    std::string errors() const { return folder + "/errors"; }  ///< the file with the error output
};

/// A game that starts with the files of the last one, checks that nothing is wrong, and then plays until it is killed.
/// It reports to the test what the player owns, which changes it requests from the server, and what is wrong.
class Game : public EngineTest {
public:
    Game(const Line& line, const Remains& remains);
    [[noreturn]] void play();
    static std::string welcome();  ///< the commands that make the player

private:
    void TestBody() override {}

    void start();
    void compareWithRemains();  ///< called as soon as the player is logged in
    void settle();
    void act(std::string_view lines);  ///< plays lines of a walk
    void frame();
    void tell(std::string_view kind) const;  ///< also sends what the player sees that they own
    void tell(std::string_view kind, const desktop::Standing& standing) const;
    void expect(bool isSo, const std::string& fault) const;

    server::Json record();        ///< the player's record on the server
    Texts ordersInStore() const;  ///< those that are paid but not finished

    const Line& line_;
    Remains remains_;
    desktop::Surroundings surroundings_;
    ServerElsewhere elsewhere_;
    engine::Random dice_;
    server::Json recordAtStart_;
    int frames_ = 0;
    bool hasLoggedIn_ = false;
};

}  // namespace kills
