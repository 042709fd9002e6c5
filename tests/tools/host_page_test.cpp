#include "desktop/Folders.h"
#include "tools/common/Output.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <regex>

// The author of the phone's app only has jni/README.md, so it must be right.

namespace {

using Methods = std::map<std::string, std::string>;  ///< "Billing.itemBuy": "void(String, int)"

std::string read(const std::string& name) { return tools::readFile(desktop::sourceFolder() + "/" + name); }

template <class F>
void forEachMatch(const std::string& text, const std::string& pattern, F f)
{
    const std::regex expression(pattern);
    for (std::sregex_iterator each(text.begin(), text.end(), expression), end; each != end; ++each) f(*each);
}

/// The static methods declared in Java code, without the names of their parameters.
Methods declaredIn(const std::string& java, bool native)
{
    Methods methods;
    std::string type;
    forEachMatch(java, R"(class (\w+) \{|static (native )?(\w+) (\w+)\(([^)]*)\))", [&](const std::smatch& found) {
        if (found[1].matched) type = found[1];
        if (found[1].matched || found[2].matched != native || type == "Probe") return;
        methods[type + "." + found[4].str()] =
            found[3].str() + "(" + std::regex_replace(found[5].str(), std::regex(R"((\w+) \w+)"), "$1") + ")";
    });
    return methods;
}

/// The phone's classes, by their names in the code.
std::map<std::string, std::string> classes()
{
    std::map<std::string, std::string> names;
    forEachMatch(read("jni/Entries.cpp"), R"re(\{(\w+|Host::\w+), "brask/host/(\w+)"\})re",
                 [&](const std::smatch& found) { names[found[1]] = found[2]; });
    return names;
}

/// Counts the arguments of a call up to its closing bracket, without those of calls inside it.
int countArguments(const std::string& code, std::size_t at)
{
    int count = 0;
    for (int depth = 1; depth > 0; ++at) {
        depth += code[at] == '(' ? 1 : code[at] == ')' ? -1 : 0;
        if (code[at] == ',' && depth == 1) ++count;
    }
    return count;
}

}  // namespace

TEST(HostPage, NamesExactlyTheMethodsThatTheCodeCalls)
{
    const Methods page = declaredIn(read("jni/README.md"), false);
    const std::map<std::string, std::string> results = {{"call", "void"}, {"text", "String"}, {"integer", "int"}};
    auto names = classes();
    std::set<std::string> lookedUp;
    for (const auto& file : tools::filesBelow(desktop::sourceFolder() + "/Classes")) {
        const std::string code = tools::readFile(file);
        if (code.find("engine/host/Host.h") == code.npos) continue;
        forEachMatch(code, R"re(Host::(call|text|integer)\((?:engine::)?(Host::\w+), "(\w+)")re", [&](const std::smatch& call) {
            const std::string method = names[call[2]] + "." + call[3].str();
            lookedUp.insert(method);
            ASSERT_TRUE(page.contains(method)) << method;
            const std::string& declared = page.at(method);
            EXPECT_TRUE(declared.starts_with(results.at(call[1]) + "(")) << method;
            const auto parameters = declared.ends_with("()") ? 0 : 1 + std::ranges::count(declared, ',');
            EXPECT_EQ(parameters, countArguments(code, std::size_t(call.position() + call.length()))) << method;
        });
    }
    EXPECT_EQ(page.size(), lookedUp.size());
}

TEST(HostPage, NamesSettingsThatTheGameReads)
{
    std::string code;
    for (const auto& file : tools::filesBelow(desktop::sourceFolder() + "/Classes")) code += tools::readFile(file);
    int count = 0;
    forEachMatch(read("jni/README.md"), R"re(`((?:server|language|option)\.[\w.]+)`)re", [&](const std::smatch& setting) {
        EXPECT_TRUE(std::regex_search(code, std::regex("Config::get\\w+\\(\"" + setting[1].str() + "\""))) << setting[1];
        ++count;
    });
    EXPECT_GE(count, 6);
}

TEST(HostPage, DeclaresEachMethodAsTheTestedHostDoes)
{
    const std::string page = read("jni/README.md"), host = read("tests/jni/brask/host/Application.java");
    Methods offered = declaredIn(page, true);
    for (const auto& [name, method] : Methods(offered))
        if (name.starts_with("FirstAds.")) offered["SecondAds." + name.substr(9)] = method;
    EXPECT_EQ(offered, declaredIn(host, true));

    const Methods wanted = declaredIn(page, false);
    int known = 0;
    for (const auto& [name, method] : declaredIn(host, false)) {
        if (!wanted.contains(name)) continue;  // only used by the host itself
        EXPECT_EQ(method, wanted.at(name)) << name;
        ++known;
    }
    EXPECT_GT(known, 15);

    int entries = 0;
    forEachMatch(read("jni/Entries.cpp"), R"re((?:direct|posted)<[\w:]+>\(([\w:]+), "(\w+)"\))re", [&](const std::smatch& entry) {
        EXPECT_TRUE(offered.contains(classes()[entry[1]] + "." + entry[2].str())) << entry[2];
        ++entries;
    });
    EXPECT_EQ(entries, offered.size());
}
