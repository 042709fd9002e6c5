#pragma once

#include "desktop/Standing.h"
#include "desktop/Surroundings.h"
#include "engine/core/Random.h"
#include "tests/EngineTest.h"
#include "tests/kills/Line.h"

namespace kills {

constexpr std::int64_t kPlayer = 1001;

/// What the test knows of the game that it has killed.
struct Remains {
    std::string folder;                ///< with its files
    std::int64_t time;                 ///< by the game's clock
    desktop::Standing held;            ///< by the server after the last change; empty while one is under way, and before the first
    desktop::Standing least, most;     ///< that the player was seen to own since all requests had been answered
    std::set<std::string> paidOrders;  ///< that the store was seen to keep
    bool hasServerElsewhere = false;   ///< one that lives on
    bool isOnSlowLine = false;
    unsigned seed = 0;

    std::string errors() const { return folder + "/errors"; }  ///< the file of the error stream
};

/// A game that starts on what is left of the last one, looks whether all is sound, and then plays until it is killed.
/// It tells the test what the player owns, which changes it asks the server for, and what is wrong.
class Game : public EngineTest {
public:
    Game(const Line& line, const Remains& remains);
    [[noreturn]] void play();
    static std::string welcome();  ///< the commands that make the player

private:
    void TestBody() override {}

    void start();
    void compareWithRemains();  ///< as soon as the player is logged in
    void settle();
    void act(std::string_view lines);  ///< of a walk
    void frame();
    void tell(std::string_view kind) const;  ///< and what the player sees to be their own
    void tell(std::string_view kind, const desktop::Standing& standing) const;
    void expect(bool isSo, const std::string& fault) const;

    server::Json record();        ///< what the server holds of the player
    Texts ordersInStore() const;  ///< paid, and not yet finished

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
