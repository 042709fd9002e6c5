#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Decrypts XXTEA with little-endian words, the last of which is the text's length. Nothing if that length is impossible.
std::optional<std::string> decryptScript(std::string_view bytes, std::string_view key);

}  // namespace engine
