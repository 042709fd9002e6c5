#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace fuzz {

using Inputs = std::vector<std::string>;

/// Something that reads files or answers, and must survive any bytes. It runs inside an InterfaceTest with its tables loaded.
struct Reader {
    const char* name;
    bool (*read)(std::string_view input);  ///< whether it found the input whole
    Inputs (*samples)() = nullptr;         ///< whole inputs of a format that is built, not written by hand

    Inputs wholeInputs() const;    ///< the samples, and the files in corpus/NAME/
    Inputs damagedInputs() const;  ///< the files in corpus/NAME/damaged/: each has found a fault once
};

const std::vector<Reader>& readers();

}  // namespace fuzz
