#pragma once

#include "engine/core/Geometry.h"

#include <optional>
#include <string>
#include <vector>

namespace desktop {

/// How the game is played, as the command line says.
struct Options {
    bool window = true;
    bool drawing = true;
    bool fast = false;   ///< no waiting between frames; the clock is driven by hand
    double seconds = 0;  ///< of game time; 0 is without end
    int untilScene = 0;
    std::string actions;  ///< a file
    std::string player;   ///< the name of a saved one
    bool staff = false;
    bool losesAnswers = false;
    bool slowLine = false;
    std::string shot;
    std::string shots;  ///< the folder for the pictures of a walk
    bool report = false;
    std::optional<unsigned> seed;
    std::string language;
    std::string menu = "all";  ///< which edition's slots the option menu lists
    engine::Size size = {720, 1280};
    std::string data;                ///< the writable folder
    std::string server;              ///< an address; empty for the server inside the program
    std::string cdn;                 ///< a folder of packs, for the server inside the program
    std::string cdnKey;              ///< the public key that packs must be signed for, in place of the configuration's
    std::string store = "complete";  ///< how the store answers a payment
    bool help = false;

    bool saysWhatToPlay() const { return seconds > 0 || untilScene != 0 || !(actions + player + data + server + cdn).empty(); }

    /// Nothing when an option is wrong, which it says on the error stream.
    static std::optional<Options> read(const std::vector<std::string>& words);
    static std::string helpText();
};

std::optional<engine::Size> readSize(std::string_view text);  ///< "720x1280"

}  // namespace desktop
