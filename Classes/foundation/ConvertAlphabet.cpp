#include "foundation/ConvertAlphabet.h"

#include <algorithm>
#include <cstdlib>

std::string ConvertAlphabet::getAlphabet(int letter)
{
    if (letter < 1 || letter > 26) return {};
    return {char('A' + letter - 1)};
}

std::string ConvertAlphabet::directAlphabet(std::int64_t number)
{
    if (number <= 0) return {};
    std::string name;
    // Letters count from 1 to 26, without a zero, and names with a single letter are skipped.
    for (auto rest = number + 26; rest > 0; rest = (rest - 1) / 26) name += char('A' + (rest - 1) % 26);
    std::reverse(name.begin(), name.end());
    return name;
}

std::string ConvertAlphabet::convert(std::int64_t groups)
{
    constexpr const char* kShort[] = {"", "K", "M", "B", "T"};
    const auto count = std::abs(groups);
    return count < 5 ? kShort[count] : directAlphabet(count - 4);
}
