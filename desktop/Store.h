#pragma once

#include <string_view>

namespace engine {
class LocalHost;
}

/// The phone's store, which here takes no money. Like a real one it keeps a paid order, in a file, until the game has finished it.
namespace desktop::Store {

void install(engine::LocalHost& phone);  ///< it completes every payment, until told otherwise

/// How it answers: "complete", "cancel", "fail", or "late" to complete after ten seconds. "prices" changes no answer, but names prices of
/// its own, as a store in another country does.
bool isAnswer(std::string_view answer);
void setAnswer(std::string_view answer);

}  // namespace desktop::Store
