#include "desktop/Options.h"

#include "engine/core/Format.h"

#include <cstdio>

using namespace engine;

namespace desktop {
namespace {

struct Row {
    std::string_view name;
    std::string_view argument;   // empty for a switch
    std::string_view help;
    bool (*apply)(Options& options, const std::string& value);   // false for a value that can't be
};

bool applySize(Options& options, const std::string& value)
{
    const auto size = readSize(value);
    if (size) options.size = *size;
    return size.has_value();
}

constexpr Row kRows[] = {
    {"--no-window", "", "draws into a picture in memory", [](Options& o, const std::string&) { o.window = false; return true; }},
    {"--no-drawing", "", "logic only", [](Options& o, const std::string&) { o.window = o.drawing = false; return true; }},
    {"--fast", "", "no waiting between frames; the clock is driven by hand", [](Options& o, const std::string&) { o.fast = true; return true; }},
    {"--for", "SECONDS", "ends after this much game time", [](Options& o, const std::string& v) { o.seconds = toDouble(v); return o.seconds > 0; }},
    {"--until", "SCENE", "ends when the scene of this number runs (12 is the stage); fails if --for runs out first", [](Options& o, const std::string& v) { o.untilScene = toInt(v); return o.untilScene > 0; }},
    {"--do", "FILE", "acts at given times, a line each (see below)", [](Options& o, const std::string& v) { o.actions = v; return true; }},
    {"--shot", "FILE", "saves the last picture", [](Options& o, const std::string& v) { o.shot = v; return true; }},
    {"--report", "", "prints one line of JSON at the end", [](Options& o, const std::string&) { o.report = true; return true; }},
    {"--seed", "N", "chance repeats itself, and so does the clock when it is driven by hand", [](Options& o, const std::string& v) { o.seed = static_cast<unsigned>(toInt64(v)); return true; }},
    {"--language", "CODE", "en, ko, jp, de, fr, th, vn, id, cs, ct, es, pt, it or ru", [](Options& o, const std::string& v) { o.language = v; return true; }},
    {"--size", "WxH", "of the window or the picture, in pixels", applySize},
    {"--data", "DIR", "the writable folder: the player's state lasts there", [](Options& o, const std::string& v) { o.data = v; return true; }},
    {"--server", "URL", "a game server elsewhere", [](Options& o, const std::string& v) { o.server = v; return true; }},
    {"--help", "", "this list", [](Options& o, const std::string&) { o.help = true; return true; }},
};

const Row* findRow(std::string_view name)
{
    for (const Row& row : kRows) {
        if (row.name == name) return &row;
    }
    return nullptr;
}

}  // namespace

std::optional<Size> readSize(std::string_view text)
{
    constexpr int kLargest = 8192;
    const auto sides = fields(text, 'x');
    if (sides.size() != 2) return {};
    const int width = toInt(sides[0]);
    const int height = toInt(sides[1]);
    if (std::min(width, height) < 1 || std::max(width, height) > kLargest) return {};
    return Size{float(width), float(height)};
}

std::optional<Options> Options::read(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const Row* row = findRow(arguments[i]);
        const bool takesValue = row && !row->argument.empty();
        if (!row || (takesValue && i + 1 == count) || !row->apply(options, takesValue ? arguments[i + 1] : "")) {
            std::fprintf(stderr, "%s: not understood; --help lists the options\n", arguments[i]);
            return {};
        }
        if (takesValue) ++i;
    }
    return options;
}

std::string Options::helpText()
{
    std::string text;
    for (const Row& row : kRows) text += format("  %-22s %s\n", std::string(row.name) + " " + std::string(row.argument), row.help);
    return text + R"(
Lines of a --do file: the time in game seconds, then what to do. Points count from the lower left.
  3.5 tap 360 640
  4 drag 360 300 360 900 0.3
  5 tap btn_close
  6 back
  7 type Hello
  8 shot menu.png
  9 event show.ingame.loading
)";
}

}  // namespace desktop
