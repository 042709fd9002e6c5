#include "bench/Bench.h"
#include "engine/action/Actions.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/scene/Director.h"
#include "engine/scene/Events.h"
#include "engine/scene/Input.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/scene/View.h"

using namespace engine;

namespace {

void frame() { Director::step(1.0 / 60); }

/// 300 tiles with a dozen nodes each; every tile listens for touches.
Node* makeGrid()
{
    Node* grid = Node::create();
    for (int i = 0; i < 300; ++i) {
        Node* tile = Node::create();
        for (int part = 0; part < 12; ++part) tile->addChild(Node::create(), 0, format("part_%d", part));
        TouchListener::create()->attach(tile);
        grid->addChild(tile);
    }
    return grid;
}

/// Four grids, one of them visible: over 15,000 nodes.
Scene* showCrowdedScene()
{
    Clock::driveByHand(0);
    View::setOutput(View::Output::Nothing);
    Scene* scene = Scene::create();
    for (int i = 0; i < 4; ++i) {
        Node* grid = makeGrid();
        grid->setVisible(i == 0);
        scene->addChild(grid);
    }
    Director::changeScene(scene);
    frame();
    return scene;
}

std::vector<Node*> addNodes(Node* parent, int count)
{
    std::vector<Node*> nodes;
    for (int i = 0; i < count; ++i) parent->addChild(nodes.emplace_back(Node::create()));
    return nodes;
}

const bench::Figure resting("scene: frame with 15,000 resting nodes", 1, "µs", [] {
    showCrowdedScene();
    return bench::microseconds(frame);
});

const bench::Figure tapping("scene: frame with a tap over 300 tiles", 250, "µs", [] {
    showCrowdedScene();
    return bench::microseconds([] {
        Input::tap({360, 640});
        frame();
    });
});

const bench::Figure rebuilding("scene: remove a grid of 3,900 nodes and build it again", 4, "ms", [] {
    Scene* scene = showCrowdedScene();
    return bench::milliseconds([scene] {
        scene->getChildren().front()->remove();
        scene->addChild(makeGrid());
        frame();
    });
});

const bench::Figure emptying("scene: 20,000 children removed in one call", 10, "ms", [] {
    Scene* scene = showCrowdedScene();
    Node* parent = Node::create();
    scene->addChild(parent);
    for (int i = 0; i < 20'000; ++i) parent->addChild(Node::create());
    return 1000 * bench::secondsOnce([parent] { parent->removeAll(); });
});

const bench::Figure reordering("scene: 14 of 58 nodes change place and order", 1, "µs", [] {
    Node* layer = addNodes(showCrowdedScene(), 1).front();
    const auto nodes = addNodes(layer, 58);
    int round = 0;
    return bench::microseconds([&] {
        ++round;
        for (int i = 0; i < 14; ++i) {
            nodes[i * 4]->setPosition(float(round), float(i));
            nodes[i * 4]->setOrder(i * 10 + (round + i) % 13);
        }
        layer->getDrawnChildren();
    });
});

const bench::Figure sending("scene: an event with 30 listeners, among 100 names", 2, "µs", [] {
    std::vector<Subscription> subscriptions;
    for (int i = 0; i < 100; ++i) subscriptions.push_back(Events::listen(format("event.%d", i), [](const Payload&) {}));
    for (int i = 0; i < 29; ++i) subscriptions.push_back(Events::listen("event.50", [](const Payload&) {}));
    return bench::microseconds([] { Events::send("event.50", 1); });
});

const bench::Figure counting("action: frame with 300 countdowns and 50 shakes on one bar", 50, "µs", [] {
    Scene* scene = showCrowdedScene();
    for (Node* clock : addNodes(scene, 300)) clock->runAction(repeatForever(sequence({wait(1.f), call([] {})})));
    Node* bar = addNodes(scene, 1).front();
    for (int i = 0; i < 50; ++i) bar->runAction(repeatForever(sequence({moveBy(0.05f, {5, -3}), moveBy(0.05f, {-5, 3})})));
    return bench::microseconds(frame);
});

const bench::Figure sliding("action: start 120 slides of five steps", 0.3, "ms", [] {
    const auto cards = addNodes(showCrowdedScene(), 120);
    return bench::milliseconds([&] {
        for (Node* card : cards) {
            card->stopActions();
            card->runAction(sequence({hide(), wait(0.1f), show(), moveBy(0.1f, {20, 0}), ease(backOut(), moveTo(0.1f, {}))}));
        }
        frame();
    });
});

}  // namespace
