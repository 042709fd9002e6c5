/*
 * Collects the frame times of a run and turns them into one JSON object, together with figures of
 * the process and the player's progress. Frame times are only evaluated in text(), on copies, so
 * frames can still be added afterwards.
 */
#include "desktop/Report.h"

#include "engine/core/Json.h"
#include "engine/core/JsonText.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/graphics/Renderer.h"

#include <sys/resource.h>

#include <algorithm>
#include <cmath>

using namespace engine;

namespace desktop {

static double shareOf(std::vector<float> frames, double share)
{
    if (frames.empty()) return 0;
    const auto place = frames.begin() + static_cast<std::ptrdiff_t>(share * double(frames.size() - 1));
    std::nth_element(frames.begin(), place, frames.end());
    return std::round(double(*place) * 1000) / 1000;
}

std::string Report::text(int scene, double gameSeconds, server::Server* server) const
{
    // Linux counts ru_maxrss in kilobytes, so the division below gives megabytes: 204,800 becomes
    // 200.
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    // Works on its own copy, since looking up a missing name adds it with a default value.
    const auto describe = [](Standing standing) {
        std::vector<json::Member> members;
        for (const char* name : {"id", "zone", "ruby", "heroes", "levels", "equipment"})
            members.emplace_back(name, standing[name].toLong());
        members.emplace_back("gold", standing["gold"].toStrJSON());
        return json::object(members);
    };
    std::vector<json::Member> members = {
        {"scene", scene},
        {"gameSeconds", std::round(gameSeconds * 1000) / 1000},
        {"frames", frames_.size()},
        {"medianMs", shareOf(frames_, 0.5)},
        {"p99Ms", shareOf(frames_, 0.99)},
        {"drawCalls", Renderer::getDrawCalls()},
        {"liveObjects", Object::living()},
        {"peakMB", usage.ru_maxrss / 1024},
        {"warnings", log::count(log::Level::Warning) + log::count(log::Level::Error)},
        {"player", describe(clientStanding())},
    };
    // Without a server here, the member is left out instead of being null.
    if (server) members.emplace_back("server", describe(serverStanding(*server)));
    return json::object(members);
}

}  // namespace desktop
