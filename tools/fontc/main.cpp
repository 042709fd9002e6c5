// fontc SOURCES TARGET LIST: copies installed fonts. Each line of a source has the file to make, and family and style ("Noto Sans:bold").
#include "tools/common/Main.h"
#include "tools/common/Output.h"

#include <fontconfig/fontconfig.h>

#include <memory>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;

/// The file of the most similar installed font.
fs::path installedFont(const std::string& description)
{
    // The wish is a fontconfig pattern: "Noto Sans:bold" becomes the family "Noto Sans" with a
    // bold weight.
    const Pattern wish(FcNameParse(reinterpret_cast<const FcChar8*>(description.c_str())), FcPatternDestroy);
    if (!wish) throw std::runtime_error(description + " describes no font");
    // The configured substitutions come first, then the defaults for what is still unset.
    // FcFontMatch expects a pattern that has gone through both.
    FcConfigSubstitute(nullptr, wish.get(), FcMatchPattern);
    FcDefaultSubstitute(wish.get());
    FcResult result = FcResultNoMatch;
    const Pattern found(FcFontMatch(nullptr, wish.get(), &result), FcPatternDestroy);
    // FcPatternGetString hands out a pointer into the pattern, not a copy, so the path must be
    // turned into an fs::path while "found" still lives.
    FcChar8* path = nullptr;
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &path) != FcResultMatch) throw std::runtime_error("no font is installed");
    return reinterpret_cast<const char*>(path);
}

}  // namespace

int main(int count, char** arguments)
{
    return tools::run(count, "fontc SOURCES TARGET LIST", [&] {
        tools::Output output(arguments[2], arguments[3]);
        for (const fs::path& file : tools::filesBelow(arguments[1], ".txt")) {
            std::istringstream lines(tools::readFile(file));
            for (std::string line; std::getline(lines, line);) {
                std::istringstream words(line);
                std::string name, description;
                // An empty line yields no first word and is skipped like a comment.
                if (!(words >> name) || name.starts_with('#')) continue;
                // The rest of the line is one description, spaces included: "title.ttf  Noto
                // Sans:bold" gives "title.ttf" and "Noto Sans:bold".
                if (!std::getline(words >> std::ws, description)) throw std::runtime_error(file.string() + ": " + name + " names no font");
                output.write(name, tools::readFile(installedFont(description)));
            }
        }
        output.finish();
    });
}
