#include "bench/Bench.h"
#include "desktop/Folders.h"
#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/scene/View.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr const char* kKnight = "res/local/spine/sample/knight/";
constexpr const char* kBurst = "res/local/spine/sample/burst/";

Scene* openScene()
{
    Files::setAssetRoot(desktop::contentFolder());
    View::setOutput(View::Output::Nothing);
    View::open("bench");
    Director::changeScene(Scene::create());
    Director::step(kFrame);
    return Director::getScene();
}

Skeleton* addPlaying(Node* parent, const char* folder, const char* animation)
{
    Skeleton* figure = Skeleton::create(folder);
    parent->addChild(figure);
    figure->play(animation, true);
    return figure;
}

double frameMicroseconds()
{
    return bench::microseconds([] { Director::step(kFrame); });
}

const bench::Figure fight("fight: 14 figures × 5 effects, 200 actions, 100 texts", 0.3, "ms", [] {
    Scene* scene = openScene();
    std::vector<Skeleton*> figures;
    for (int i = 0; i < 14; ++i) {
        Skeleton* figure = figures.emplace_back(addPlaying(scene, kKnight, "attack"));
        figure->onEvent([scene](const SkeletonEvent&) {
            Skeleton* hit = addPlaying(scene, kBurst, "idle");
            hit->onComplete([hit](const Playback&) { hit->remove(); });
        });
        for (int effect = 0; effect < 5; ++effect) addPlaying(figure, kBurst, "idle");
    }
    std::vector<Label*> texts;
    for (int i = 0; i < 100; ++i) {
        Label* text = texts.emplace_back(Label::create("0", 24));
        scene->addChild(text);
        text->runAction(repeatForever(sequence({moveBy(0.3f, {0, 40}), moveBy(0.3f, {0, -40})})));
        text->runAction(repeatForever(sequence({fadeOut(0.2f), fadeIn(0.2f)})));
    }
    int damage = 0;
    return bench::milliseconds([&] {
        // Like the game, which measures each text to place it and each figure to aim at it.
        for (Label* text : texts) {
            text->setString(format("%d", damage = (damage + 7919) % 10'000'019));
            text->setPositionX(text->getContentSize().width);
        }
        for (const Skeleton* figure : figures) figure->getBoundingBox();
        Director::step(kFrame);
    });
});

const bench::Figure resting("skeletons: frame with 1,000 that never play", 2, "µs", [] {
    Scene* scene = openScene();
    for (int i = 0; i < 1000; ++i) scene->addChild(Skeleton::create(kKnight));
    return frameMicroseconds();
});

const bench::Figure ranking("skeletons: frame with 1,200 looping out of sight", 200, "µs", [] {
    Scene* scene = openScene();
    for (int i = 0; i < 1200; ++i) addPlaying(scene, kKnight, "idle");
    return frameMicroseconds();
});

const bench::Figure hour("skeletons: an hour with 50 playing at speed 20", 3, "s", [] {
    Scene* scene = openScene();
    for (int i = 0; i < 50; ++i) addPlaying(scene, kKnight, "attack")->setTimeScale(20);
    return bench::secondsOnce([] {
        for (int frame = 0; frame < 216'000; ++frame) Director::step(kFrame);
    });
});

const bench::Figure hit("skeletons: a new node for a hit", 5, "µs", [] {
    Scene* scene = openScene();
    return bench::microseconds([scene] {
        addPlaying(scene, kBurst, "idle")->remove();
        Object::sweep();
    });
});

const bench::Figure pose("skeletons: one figure's pose", 5, "µs", [] {
    Skeleton* figure = addPlaying(openScene(), kKnight, "attack");
    return bench::microseconds([figure] {
        figure->advance(float(kFrame));
        figure->getBone("weapon");
    });
});

}  // namespace
