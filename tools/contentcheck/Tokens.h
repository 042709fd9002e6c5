#pragma once

#include <string>
#include <string_view>
#include <vector>

struct Token {
    enum class Kind { Word, Number, Text, Sign };

    Kind kind = Kind::Sign;
    std::string value;  ///< of a text: without its quotation marks
    int line = 0;
};

/// Of C++, or of a layout's source. Comments and #include lines are left out; texts that follow each other become one.
std::vector<Token> tokensOf(std::string_view source);
