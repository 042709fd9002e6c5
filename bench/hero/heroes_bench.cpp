#include "bench/Bench.h"
#include "bench/Game.h"
#include "data/DataHelper.h"
#include "engine/core/Clock.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/scene/View.h"
#include "hero/model/HeroDB.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/roster/BMHeroList.h"

using namespace engine;

namespace {

constexpr std::size_t kHeroes = 100;

const bench::Figure roster("heroes: opening a roster of 100", 16, "ms", [] {
    const bench::Installation installation;
    Clock::driveByHand(0);
    View::setOutput(View::Output::Nothing);
    installation.readTables();
    Director::changeScene(Scene::create());
    Director::step(0);

    // The sample content's heroes, several times.
    const auto sample = KorvoHeroClassManager::getInstance()->getHeroesData();
    KorvoHeroClassManager::Records heroes;
    while (heroes.size() < kHeroes) heroes.push_back(sample.at(heroes.size() % sample.size()));
    for (const auto* hero : sample) DB::table<DB::HeroDB>().heroAdd(hero->HeroId, 1);

    return bench::milliseconds([&] {
        auto* list = BMHeroList::create();
        Director::getScene()->addChild(list);
        list->setContentSize({690, 800});
        list->setHeroList(heroes);
        Director::step(1.0 / 60);
        list->remove();
    });
});

}  // namespace
