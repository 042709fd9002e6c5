// filec SOURCES TARGET LIST: copies files as they are.
#include "tools/common/Main.h"
#include "tools/common/Output.h"

namespace fs = std::filesystem;

int main(int, char** arguments)
{
    return tools::run([&] {
        const fs::path sources = arguments[1];
        tools::Output output(arguments[2], arguments[3]);
        for (const auto& entry : fs::recursive_directory_iterator(sources)) {
            if (!entry.is_regular_file()) continue;
            const std::string name = entry.path().lexically_relative(sources).generic_string();
            const std::string content = tools::readFile(entry.path());
            const auto source = tools::fingerprint(content);
            if (!output.isCurrent(name, source)) output.write(name, content, source);
        }
        output.finish();
    });
}
