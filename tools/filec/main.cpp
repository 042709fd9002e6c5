// filec SOURCES TARGET LIST: copies files as they are.
#include "tools/common/Main.h"
#include "tools/common/Output.h"

namespace fs = std::filesystem;

int main(int count, char** arguments)
{
    return tools::run(count, "filec SOURCES TARGET LIST", [&] {
        const fs::path sources = arguments[1];
        tools::Output output(arguments[2], arguments[3]);
        for (const fs::path& file : tools::filesBelow(sources)) {
            const std::string name = file.lexically_relative(sources).generic_string();
            const std::string content = tools::readFile(file);
            const auto source = tools::fingerprint(content);
            if (!output.isCurrent(name, source)) output.write(name, content, source);
        }
        output.finish();
    });
}
