#include "desktop/Folders.h"
#include "engine/core/Format.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>

using engine::format;
using testing::AnyOf;

namespace {

/// Two checkouts, in folders with a space and an umlaut, on a machine with an empty compiler cache. Their program's exit code is the sum of
/// two headers.
class CompilerCache : public testing::Test {
public:
    struct Built {
        int answer;
        bool wasCached;
        bool operator==(const Built&) const = default;
    };

    CompilerCache()
    {
        // Lets the test save a file during the compilation.
        folder.write("compile", "#!/bin/sh\n\"$@\" && sh -c \"$MEANWHILE\"\n");
        for (const std::string checkout : {"one", "two"}) {
            write(checkout, "precompiled.h", "#include \"common.h\"\n");
            write(checkout, "main.cpp", "#include \"own.h\"\nint main() { return common + own; }\n");
            write(checkout, "build/play/empty", "");
            setCommon(checkout, 1);
            setOwn(checkout, 10);
        }
    }

    void setCommon(const std::string& checkout, int value) { write(checkout, "common.h", format("const int common = %d;\n", value)); }
    void setOwn(const std::string& checkout, int value) { write(checkout, "own.h", format("const int own = %d;\n", value)); }

    void precompile(const std::string& checkout, const std::string& meanwhile = "")
    {
        compile(checkout, "-Xclang -emit-pch -x c++-header", "precompiled.h", "all.pch", meanwhile);
    }

    Built build(const std::string& checkout, const std::string& meanwhile = "")
    {
        const bool wasCached = compile(checkout, format("-Xclang -include-pch -Xclang '%s/build/play/all.pch'", pathOf(checkout)),
                                       "main.cpp", "main.o", meanwhile);
        return {run(checkout, compiler + " -fuse-ld=mold main.o -o main && ./main"), wasCached};
    }

private:
    std::string pathOf(const std::string& checkout) const { return folder.path("für " + checkout); }
    void write(const std::string& checkout, const std::string& name, const std::string& content)
    {
        folder.write("für " + checkout + "/" + name, content);
    }

    /// Returns whether the result came from the cache.
    bool compile(const std::string& checkout, const std::string& options, const std::string& source, const std::string& target,
                 const std::string& meanwhile)
    {
        const std::string project = pathOf(checkout);
        EXPECT_EQ(
            run(checkout, format("rm -f log && CCACHE_DIR=%s CCACHE_STATSLOG=log CCACHE_PREFIX='sh %s' MEANWHILE='%s' "
                                 "'%s/tools/cached' '%s' %s -I'%s' -Xclang -fno-pch-timestamp %s -MD -MT %s -MF %s.d -o %s -c '%s/%s'",
                                 folder.path("cache"), folder.path("compile"), meanwhile, desktop::sourceFolder(), project, compiler,
                                 project, options, target, target, target, project, source)),
            0);
        return run(checkout, "grep -q cache_hit log") == 0;
    }

    int run(const std::string& checkout, const std::string& command) const
    {
        const int status = std::system(format("cd '%s/build/play' && %s", pathOf(checkout), command).c_str());
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    TemporaryFolder folder;
    const std::string compiler = format("clang++$('%s/tools/clang')", desktop::sourceFolder());
};

void PrintTo(const CompilerCache::Built& built, std::ostream* out)
{
    *out << built.answer << (built.wasCached ? " from the cache" : " anew");
}

}  // namespace

TEST_F(CompilerCache, ACheckoutUsesResultsOfAnotherOnlyIfTheirSourcesAreTheSame)
{
    const auto anew = [](int answer) { return Built{answer, false}; };
    const auto cached = [](int answer) { return Built{answer, true}; };

    precompile("one");
    EXPECT_EQ(build("one"), anew(11));
    precompile("two");
    EXPECT_EQ(build("two"), cached(11));

    setOwn("two", 20);
    EXPECT_EQ(build("two"), anew(21));
    setCommon("one", 2);
    precompile("one");
    EXPECT_EQ(build("one"), anew(12));
    EXPECT_EQ(build("two"), cached(21));

    setCommon("two", 2);
    precompile("two");
    EXPECT_EQ(build("two"), anew(22));
    setOwn("one", 20);
    EXPECT_EQ(build("one"), cached(22));
}

TEST_F(CompilerCache, SavingAHeaderWhileItIsCompiledLeavesNoOutdatedResults)
{
    // Newer versions of the cache notice this themselves, and compile again.
    precompile("one");
    EXPECT_THAT(build("one", "sed -i s/10/20/ ../../own.h").answer, AnyOf(11, 21));
    EXPECT_EQ(build("one").answer, 21);

    setCommon("one", 3);
    precompile("one", "sed -i s/3/4/ ../../common.h");
    EXPECT_THAT(build("one").answer, AnyOf(23, 24));
    precompile("one");
    EXPECT_EQ(build("one").answer, 24);
    setCommon("two", 4);
    setOwn("two", 20);
    precompile("two");
    EXPECT_EQ(build("two").answer, 24);
}
