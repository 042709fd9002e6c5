#pragma once

#include "desktop/DataFolder.h"
#include "desktop/Surroundings.h"
#include "engine/scene/View.h"
#include "tests/TemporaryFolder.h"

#include <optional>
#include <string_view>

namespace bench {

/// The whole game inside the benchmark's process, in English and with its clock driven by hand. SEED=n changes the random numbers.
class Game {
public:
    explicit Game(engine::View::Output output, std::string_view savedPlayer = {}, engine::Size screen = {720, 1280});

    server::Server& getServer() { return surroundings_->getServer(); }

private:
    desktop::DataFolder folder_;
    std::optional<desktop::Surroundings> surroundings_;
};

/// The sample content and an empty writable folder, for benchmarks without a running game.
struct Installation {
    Installation();
    static void readTables();

    TemporaryFolder folder;
};

}  // namespace bench
