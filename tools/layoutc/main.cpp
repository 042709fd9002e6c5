// layoutc SOURCES TARGET LIST: makes the layout files from their readable sources. popup/a.layout becomes res/dev/csb/popup/a.csb.
// layoutc --print FILE: turns a layout file back into its source.
#include "tools/common/Main.h"
#include "engine/layout/layout_bfbs_generated.h"
#include "tools/common/FlatText.h"
#include "tools/common/Output.h"

#include <iostream>

namespace fs = std::filesystem;

int main(int count, char** arguments)
{
    return tools::run([&] {
        const auto format = tools::FlatText::of<engine::layout::LayoutDataBinarySchema>();
        if (count == 3 && arguments[1] == std::string("--print")) {
            std::cout << format.toText(tools::readFile(arguments[2]), arguments[2]);
            return;
        }
        if (count != 4) throw std::runtime_error("layoutc SOURCES TARGET LIST, or layoutc --print FILE");
        const fs::path sources = arguments[1];
        tools::Output output(arguments[2], arguments[3]);
        for (const fs::path& file : tools::filesBelow(sources, ".layout")) {
            const std::string text = tools::readFile(file);
            const std::string name = "res/dev/csb" / file.lexically_relative(sources).replace_extension(".csb");
            const auto source = tools::fingerprint(text);
            if (!output.isCurrent(name, source)) output.write(name, format.toBytes(text, file), source);
        }
        output.finish();
    });
}
