#include "desktop/Condition.h"

#include "app/GameController.h"
#include "desktop/Sight.h"
#include "desktop/Standing.h"
#include "engine/core/Format.h"
#include "scenes/KorvoSceneController.h"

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
    if (first == "scene" && !second.empty())
        return isSceneOpen(toInt(second)) ? "" : format("the game is in scene %d", KorvoSceneController::getInstance()->getPlaySceneType());
    if (compare({}, second, {}).has_value()) return whyNotSoMany(first, second, third, server);
    return findAllShown(condition).empty() ? "it is not shown" : "";
}

bool isSceneOpen(int type)
{
    const auto* scenes = KorvoSceneController::getInstance();
    return scenes->getPlaySceneType() == type && !(scenes->IsPlayScene() && GameController::getInstance()->IsLoading());
}

}  // namespace desktop
