/*
 * Runs small Lua sources through the script engine and checks what reaches C++: nodes, recorded
 * texts and warnings. A source travels as a file in a temporary asset folder, is run from there,
 * and the functions it defines stay global so that a later call can start them by name. Scripts
 * answer through game.Diary.note, which fills a list in the fixture. Engine state outlives a
 * single run, so the fixture resets it at the end of a test.
 */
#include "engine/script/ScriptEngine.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"

#include <cstring>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Encrypts a text, as described in the cipher's paper.
std::string encrypt(std::string text, std::string keyText)
{
    // The length is taken before padding and goes in as the last word, since the zero bytes added
    // here couldn't be told from the text's own. For example, 29 bytes become 32, which are 8
    // words, and the length makes 9.
    const auto length = std::uint32_t(text.size());
    text.resize((length + 3) / 4 * 4);
    // A shorter key is filled up with zero bytes, a longer one is cut to 16.
    keyText.resize(16);
    std::vector<std::uint32_t> v(text.size() / 4);
    std::uint32_t key[4];
    std::memcpy(v.data(), text.data(), text.size());
    std::memcpy(key, keyText.data(), sizeof key);
    v.push_back(length);

    std::uint32_t z = v.back();
    std::uint32_t sum = 0;
    // Short texts get more rounds: 3 words take 6 + 52 / 3 = 23, 9 words take 11.
    for (std::size_t rounds = 6 + 52 / v.size(); rounds > 0; --rounds) {
        sum += 0x9E3779B9;
        for (std::size_t p = 0; p < v.size(); ++p) {
            // The words form a ring. The last one has the first as its neighbour, which this round
            // has already changed, so the order of p matters.
            const std::uint32_t y = v[p + 1 < v.size() ? p + 1 : 0];
            // z becomes the new value of this word, because the next step needs its left neighbour
            // after the change, not before.
            z = v[p] += ((z >> 5 ^ y << 2) + (y >> 3 ^ z << 4)) ^ ((sum ^ y) + (key[(p & 3) ^ (sum >> 2 & 3)] ^ z));
        }
    }
    return {reinterpret_cast<const char*>(v.data()), v.size() * 4};
}

// The registered function captures this fixture and writes to its notes. The destructor's body
// resets the engine while the members still exist.
class Script : public EngineTest {
protected:
    Script()
    {
        Files::setAssetRoot(folder.path());
        ScriptEngine::addFunction("game.Diary", "note", [this](const std::vector<std::string>& texts) {
            notes.insert(notes.end(), texts.begin(), texts.end());
            return std::string("noted");
        });
    }
    ~Script() override { ScriptEngine::reset(); }

    // Replaces main.lua with each call, so one test can run many sources in a row. The path is
    // relative to the asset root.
    bool run(const std::string& source)
    {
        folder.write("lua/main.lua", source);
        return ScriptEngine::run("lua/main.lua");
    }

    TemporaryFolder folder;
    std::vector<std::string> notes;
};

// The title lies in the list, the list in a panel and only the panel directly in the area, so
// looking up names has to go deeper than one level. The asserts within Lua count too: a failing
// one would show up in warnings(). Half of the height 535 is 267.5, which must not be rounded.
TEST_F(Script, BuildsNodesThatAScreenFindsByName)
{
    ASSERT_TRUE(run(R"(function build(area, text)
        local width, height = table.unpack(arguments(text))
        local list = area:add(Panel.create(width, height)):add(ScrollView.create(), 3)
        list:setName("list")
        list:setSize(width, height / 2)
        list:setDirection("horizontal")
        local title = list:add(Text.create("Heroes", 26))
        title:setName("title")
        title:setPosition(10, 20)
        assert(area:child("title") == title and area:child("nothing") == nil)
    end)"));
    auto* area = add(Node::create());
    ScriptEngine::call("build", area, ScriptEngine::table({622.0, 535.0}));

    EXPECT_THAT(warnings(), ElementsAre());
    const auto* list = area->getChild<ScrollView>("list");
    ASSERT_NE(list, nullptr);
    EXPECT_EQ(list->getContentSize(), (Size{622, 267.5f}));
    EXPECT_EQ(list->getDirection(), ScrollView::Direction::Horizontal);
    EXPECT_EQ(list->getOrder(), 3);
    EXPECT_EQ(area->getChild<Text>("title")->getString(), "Heroes");
    EXPECT_EQ(area->getChild("title")->getPosition(), (Vec2{10, 20}));
}

TEST_F(Script, GetsEveryTextUnchangedAndNeverRunsIt)
{
    ASSERT_TRUE(run("function show(_, text) game.Diary:getInstance():note(table.unpack(arguments(text))) end"));
    // Each part could break a text that is written as a Lua literal: closing brackets, a quote, a
    // backslash, a line break, and a zero byte followed by a digit, which a short decimal escape
    // would swallow. The zero byte is added separately because a C string would end there.
    const std::string nasty = std::string("]]\"} and error() or {\"\\\n1") + '\0' + "2 🐉";
    ScriptEngine::call("show", scene(), ScriptEngine::table({nasty, 12.0}));
    EXPECT_THAT(notes, ElementsAre(nasty, "12"));

    // Here the argument itself is a text that holds a call. The count stays at 2, so the call
    // wasn't made.
    ScriptEngine::call("show", scene(), "{game.Diary.note('out')}");
    EXPECT_EQ(notes.size(), 2u);
}

// Each source must fail with exactly one more warning that contains the given words. The endless
// loops also hide in pcall and in a coroutine, where a plain error would be caught and the loop
// would go on.
TEST_F(Script, FailsWithOneLineAndLeavesTheGameRunning)
{
    const std::pair<const char*, const char*> cases[] = {
        {"error('no')", "no"},
        {"for", "expected"},
        {"require 'no.such'", "lua/no/such.lua"},
        {"Node.create():setName({'a text that is long enough to be allocated'})", "a text"},
        {"Text.create().setText(Node.create(), 'x')", "another kind"},
        {"local n = Node.create() n:add(Node.create()):add(n)", "above"},
        {"while true do end", "too long"},
        {"while true do pcall(function() while true do end end) end", "too long"},
        {"while true do coroutine.resume(coroutine.create(function() while true do end end)) end", "too long"},
    };
    for (const auto& [source, complaint] : cases) {
        const auto before = warnings().size();
        EXPECT_FALSE(run(source)) << source;
        ASSERT_EQ(warnings().size(), before + 1) << source;
        EXPECT_THAT(warnings().back(), HasSubstr(complaint));
    }
    // A loop that is long but ends must stay below the limit, and it must still run after all the
    // failures above.
    EXPECT_TRUE(run("for i = 1, 100000 do end"));
    EXPECT_FALSE(ScriptEngine::run("lua/missing.lua"));
}

TEST_F(Script, CannotReachANodeThatIsGone)
{
    ASSERT_TRUE(run("function keep(node) kept = node end function use() kept:setVisible(false) end"));
    // The node is never added to a parent, so it is gone after the frames, while the global in Lua
    // still refers to it.
    ScriptEngine::call("keep", Node::create());
    // A function that doesn't exist is passed over silently, as the single warning below shows.
    ScriptEngine::call("missing", scene());
    frames();
    ScriptEngine::call("use");
    EXPECT_THAT(warnings(), ElementsAre(HasSubstr("living node")));
}

// Reading the clock and loading source text still work. A chunk that begins with the mark of
// compiled Lua is refused, and select(2, ...) picks the message that load returns after nil.
TEST_F(Script, ReachesNeitherFilesNorCompiledCode)
{
    EXPECT_TRUE(run(R"(assert(not (io or debug or dofile or loadfile or os.execute or os.remove or string.dump or package.loadlib))
                       assert(os.time() and load("return 1")() == 1)
                       assert(select(2, load("\27Lua", "chunk", "b")):find("binary chunk")))"));
}

TEST_F(Script, LoadsEncryptedAndUnencryptedFilesOnce)
{
    ScriptEngine::setCipher("XXTEA", "secret");
    // The sign stands unencrypted before the encrypted words. The main file has no sign and is run
    // as it is.
    folder.write("lua/a/b.lua", "XXTEA" + encrypt("game.Diary.note('b') return 7", "secret"));
    // Both calls give 7, but the note is made once, so the second require takes the remembered
    // result.
    EXPECT_TRUE(run("assert(require 'a.b' + require 'a.b' == 14)"));
    EXPECT_THAT(notes, ElementsAre("b"));

    // The three cases are a wrong key, 11 bytes instead of 12, which is no whole number of words,
    // and nothing at all after the sign.
    for (const std::string& damaged : {encrypt("return 1", "other"), encrypt("return 1", "secret").substr(1), std::string()})
        EXPECT_FALSE(run("XXTEA" + damaged));
}

}  // namespace
