#include "bench/Bench.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Object.h"
#include "engine/core/Value.h"

using namespace engine;

namespace {

struct Thing : Object {
    bool init() { return true; }
};

std::vector<Hold<Thing>> things(int count)
{
    std::vector<Hold<Thing>> made;
    for (int i = 0; i < count; ++i) made.emplace_back(make<Thing>());
    return made;
}

const bench::Figure resting("core: 1,000 sweeps with 15,000 objects alive", 50, "µs", [] {
    const auto alive = things(15000);
    return bench::microseconds([] {
        for (int i = 0; i < 1000; ++i) Object::sweep();
    });
});

const bench::Figure turnover("core: 4,000 objects destroyed and 4,000 created", 500, "µs", [] {
    auto grid = things(4000);
    return bench::microseconds([&] {
        grid = things(4000);
        Object::sweep();
    });
});

const bench::Figure clockReads("core: 1,000 readings of the clock", 100, "µs", [] {
    return bench::microseconds([] {
        for (int i = 0; i < 1000; ++i) Clock::now();
    });
});

const bench::Figure formats("core: a screen's 100 formatted texts", 100, "µs", [] {
    return bench::microseconds([] {
        for (int i = 0; i < 100; ++i) format("Lv.%d %s +%.1f%% (%02d:%02d)", i, "Attack", i * 1.5, 3, i);
    });
});

const bench::Figure maps("core: a copy of a map of ten values", 2, "µs", [] {
    ValueMap map, copy;
    for (int i = 0; i < 10; ++i) map[format("Key%d", i)] = i % 2 ? Value(i) : Value("text");
    return bench::microseconds([&] { copy = ValueMap(map); });
});

const bench::Figure answers("core: 15 answers of 300 rows", 10, "ms", [] {
    std::string rows;
    for (int i = 0; i < 300; ++i) rows += format(R"(%s{"Id":%d,"ItemId":%d,"Quantity":"1234567E+12","Rate":0.25})", i ? "," : "", i, i * 7);
    const std::string answer = R"({"ResponseList":[)" + rows + "]}";
    return bench::milliseconds([&] {
        for (int i = 0; i < 15; ++i) {
            const json::Document document = json::parse(answer);
            for (const auto& row : json::items(json::member(document, "ResponseList"))) json::getText(row, "Quantity");
        }
    });
});

}  // namespace
