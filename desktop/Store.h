#pragma once

#include <string_view>

namespace engine {
class LocalHost;
}

/// The phone's store, which takes no money here. Like a real one, it keeps paid orders, in a file, until the game has finished them.
namespace desktop::Store {

void install(engine::LocalHost& phone);  ///< it completes every payment, unless told otherwise

/// How it answers: "complete", "cancel", "fail", or "late" to complete after ten seconds. "prices" doesn't change the answers, but makes
/// the store name its own prices, like a store in another country.
bool isAnswer(std::string_view answer);
void setAnswer(std::string_view answer);

}  // namespace desktop::Store
