#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Decrypts XXTEA over little-endian words, of which the last is the length of the text. Nothing when that length is impossible.
std::optional<std::string> decryptScript(std::string_view bytes, std::string_view key);

}  // namespace engine
