#include "desktop/Report.h"

#include "engine/core/Json.h"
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
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    json::Buffer buffer;
    json::Writer writer(buffer);
    writer.StartObject();
    const auto add = [&](const char* name, double value) {
        writer.Key(name);
        if (value == std::floor(value))
            writer.Int64(static_cast<std::int64_t>(value));
        else
            writer.Double(value);
    };
    add("scene", scene);
    add("gameSeconds", std::round(gameSeconds * 1000) / 1000);
    add("frames", double(frames_.size()));
    add("medianMs", shareOf(frames_, 0.5));
    add("p99Ms", shareOf(frames_, 0.99));
    add("drawCalls", Renderer::getDrawCalls());
    add("liveObjects", double(Object::living()));
    add("peakMB", double(usage.ru_maxrss / 1024));
    add("warnings", log::count(log::Level::Warning) + log::count(log::Level::Error));
    const auto addStanding = [&](const char* side, Standing standing) {
        writer.Key(side);
        writer.StartObject();
        for (const char* name : {"id", "zone", "ruby", "heroes", "levels", "equipment"}) add(name, double(standing[name].toLong()));
        writer.Key("gold");
        writer.String(standing["gold"].toStrJSON().c_str());
        writer.EndObject();
    };
    addStanding("player", clientStanding());
    if (server) addStanding("server", serverStanding(*server));
    writer.EndObject();
    return buffer.GetString();
}

}  // namespace desktop
