#pragma once

#include <string>
#include <string_view>
#include <vector>

struct Token {
    enum class Kind { Word, Number, Text, Sign };

    Kind kind = Kind::Sign;
    std::string value;  ///< texts don't include their quotation marks
    int line = 0;
};

/// The tokens of C++ or of a layout's source, without comments and #include lines. Adjacent texts become one.
std::vector<Token> tokensOf(std::string_view source);
