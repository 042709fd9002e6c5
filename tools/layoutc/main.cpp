// layoutc SOURCE TARGET: makes a layout file from its readable source.
// layoutc --print FILE: turns a layout file back into its source.
#include "tools/common/Main.h"
#include "engine/layout/layout_bfbs_generated.h"
#include "tools/common/FlatText.h"
#include "tools/common/Output.h"

#include <iostream>

int main(int count, char** arguments)
{
    return tools::run([&] {
        if (count != 3) throw std::runtime_error("layoutc SOURCE TARGET, or layoutc --print FILE");
        const auto format = tools::FlatText::of<engine::layout::LayoutDataBinarySchema>();
        const std::string first = arguments[1], second = arguments[2];
        if (first == "--print") {
            std::cout << format.toText(tools::readFile(second), second);
            return;
        }
        tools::writeFile(second, format.toBytes(tools::readFile(first), first));
    });
}
