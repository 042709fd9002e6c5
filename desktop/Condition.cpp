#include "desktop/Condition.h"

#include "desktop/Scenes.h"
#include "desktop/Sight.h"
#include "desktop/Standing.h"
#include "engine/core/Format.h"

#include <sstream>

using namespace engine;

namespace desktop {
namespace {

std::optional<bool> compare(FloatsInteger left, std::string_view sign, FloatsInteger right)
{
    if (sign == "==") return left == right;
    if (sign == "!=") return left != right;
    if (sign == "<") return left < right;
    if (sign == "<=") return left <= right;
    if (sign == ">") return left > right;
    if (sign == ">=") return left >= right;
    return {};
}

std::string whyNotSoMany(std::string_view name, std::string_view sign, const std::string& number, server::Server* server)
{
    constexpr std::string_view kOfServer = "server.";
    const bool isOfServer = server && name.starts_with(kOfServer);
    const Standing standing = isOfServer ? serverStanding(*server) : clientStanding();
    const auto figure = standing.find(name.substr(isOfServer ? kOfServer.size() : 0));
    if (figure == standing.end()) return "the report has no such number";
    return *compare(figure->second, sign, FloatsInteger(number)) ? "" : "it is " + figure->second.toStrJSON();
}

}  // namespace

std::string whyNot(const std::string& condition, server::Server* server)
{
    std::string first, second, third;
    if (condition.find('"') == condition.npos) std::istringstream(condition) >> first >> second >> third;

    if (condition == "agreed") return server ? disagreement(*server) : "the server is elsewhere";
    if (condition.starts_with("no ")) return findAllShown(condition.substr(3)).empty() ? "" : "it is shown";
    if (first == "scene" && !second.empty()) {
        const auto scene = sceneCalled(second);
        if (!scene) return "there is no such scene";
        return isSceneOpen(*scene) ? "" : "the game is in scene " + nameOfScene(runningScene());
    }
    if (compare({}, second, {}).has_value()) return whyNotSoMany(first, second, third, server);
    return findAllShown(condition).empty() ? "it is not shown" : "";
}

}  // namespace desktop
