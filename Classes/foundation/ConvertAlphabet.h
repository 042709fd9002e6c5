#pragma once

#include <cstdint>
#include <string>

/// The unit of a large number: K, M, B, T, then AA, AB and so on, one for every three digits.
class ConvertAlphabet {
public:
    static std::string convert(std::int64_t groups);         ///< 1 gives "K", 5 gives "AA"; the sign is ignored
    static std::string directAlphabet(std::int64_t number);  ///< 1 gives "AA", 27 gives "BA"
    static std::string getAlphabet(int letter);              ///< 1 gives "A"; empty outside 1 to 26
};
