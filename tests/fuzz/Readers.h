#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace fuzz {

using Inputs = std::vector<std::string>;

/// A function that reads files or answers, and must survive any bytes. It runs inside an InterfaceTest with loaded tables.
struct Reader {
    const char* name;
    bool (*read)(std::string_view input);  ///< returns whether the input was valid
    Inputs (*samples)() = nullptr;         ///< valid inputs in formats that can't be written by hand

    Inputs wholeInputs() const;    ///< the samples, and the files in corpus/NAME/
    Inputs damagedInputs() const;  ///< the files in corpus/NAME/damaged/, each of which once revealed a fault
};

const std::vector<Reader>& readers();

}  // namespace fuzz
