#pragma once

#include "engine/core/Geometry.h"

#include <optional>
#include <string>
#include <vector>

namespace desktop {

/// The options of the command line.
struct Options {
    bool window = true;
    bool drawing = true;
    bool fast = false;   ///< no waiting between frames; the clock advances with each frame
    double seconds = 0;  ///< of game time; 0 means no end
    int untilScene = 0;
    std::string actions;  ///< a file with the steps to play
    std::string player;   ///< the name of a saved player
    bool staff = false;
    bool losesAnswers = false;
    bool slowLine = false;
    std::string shot;
    std::string shots;  ///< the folder for the pictures of a walk
    bool report = false;
    std::optional<unsigned> seed;
    std::string language;
    std::string menu = "all";  ///< the edition whose slots the option menu shows
    engine::Size size = {720, 1280};
    std::string data;                ///< the writable folder
    std::string server;              ///< an address; empty for the server inside the program
    std::string cdn;                 ///< a folder of packs, for the server inside the program
    std::string cdnKey;              ///< the public key for the packs' signatures, instead of the configured one
    std::string store = "complete";  ///< how the store answers a payment
    bool help = false;

    bool saysWhatToPlay() const { return seconds > 0 || untilScene != 0 || !(actions + player + data + server + cdn).empty(); }

    /// Nothing if an option is wrong; then this prints an error message.
    static std::optional<Options> read(const std::vector<std::string>& words);
    static std::string helpText();
};

std::optional<engine::Size> readSize(std::string_view text);  ///< "720x1280"

}  // namespace desktop
