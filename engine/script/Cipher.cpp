#include "engine/script/Cipher.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <cstring>
#include <vector>

namespace engine {

static_assert(std::endian::native == std::endian::little);

std::optional<std::string> decryptScript(std::string_view bytes, std::string_view keyText)
{
    constexpr std::uint32_t kDelta = 0x9E3779B9;
    if (bytes.size() < 8 || bytes.size() % 4 != 0) return std::nullopt;

    std::array<std::uint32_t, 4> key{};
    std::copy_n(keyText.begin(), std::min(keyText.size(), sizeof key), reinterpret_cast<char*>(key.data()));
    std::vector<std::uint32_t> words(bytes.size() / 4);
    std::memcpy(words.data(), bytes.data(), bytes.size());

    const std::size_t count = words.size();
    for (auto round = std::uint32_t(6 + 52 / count); round > 0; --round) {
        const std::uint32_t sum = round * kDelta;
        for (std::size_t i = count; i-- > 0;) {
            const std::uint32_t next = words[(i + 1) % count];
            const std::uint32_t previous = words[(i + count - 1) % count];
            const std::uint32_t mixed = ((previous >> 5) ^ (next << 2)) + ((next >> 3) ^ (previous << 4));
            words[i] -= mixed ^ ((sum ^ next) + (key[(i ^ (sum >> 2)) & 3] ^ previous));
        }
    }

    const std::size_t room = bytes.size() - 4;
    const std::size_t length = words.back();
    if (length > room || room - length > 4) return std::nullopt;
    return std::string(reinterpret_cast<const char*>(words.data()), length);
}

}  // namespace engine
