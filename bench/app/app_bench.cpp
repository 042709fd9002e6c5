/*
 * Measures small operations that the app repeats often: text look-ups, saving one value and
 * calling a script. Each benchmark keeps its Installation alive while measuring, because the
 * temporary folder belongs to it.
 */
#include "app/PlayerPrefs.h"
#include "app/Texts.h"
#include "bench/Bench.h"
#include "bench/Game.h"
#include "engine/scene/Node.h"
#include "engine/script/ScriptEngine.h"

using namespace engine;

namespace {

const bench::Figure texts("texts: a screen's 1,000 look-ups", 0.2, "ms", [] {
    const bench::Installation installation;
    return bench::milliseconds([] {
        for (int i = 0; i < 1000; ++i) text("ui_0094_08");
    });
});

const bench::Figure progress("saved progress: one durable write", 30, "µs", [] {
    const bench::Installation installation;
    int kills = 0;
    // The count rises with each call, so no write repeats the value already stored.
    return bench::microseconds([&] { PlayerPrefs::getInstance()->setForKey("local.save.kill.normal.mob", ++kills); });
});

const bench::Figure hooks("scripts: 500 rows placed by a script", 2, "ms", [] {
    const bench::Installation installation;
    // Loading the script and creating the node stay outside the timed part, which covers 500 calls
    // including their argument tables.
    ScriptEngine::run(installation.folder.write("row.lua", "function place(row, text) row:setPosition(table.unpack(arguments(text))) end"));
    const Hold<Node> row = Node::create();
    return bench::milliseconds([&] {
        for (int i = 0; i < 500; ++i) ScriptEngine::call("place", row, ScriptEngine::table({622.0, 535.0}));
    });
});

}  // namespace
