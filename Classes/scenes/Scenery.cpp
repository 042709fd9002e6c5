#include "scenes/Scenery.h"

#include "engine/skeleton/Skeleton.h"
#include "scenes/SceneNotice.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

/// A picture that runs on without end, from the left edge to the right.
struct Band {
    std::string_view picture;
    float bottom;
};
constexpr float kPictureWidth = 720;
constexpr float kHorizon = 480;  // the sky begins here, behind the mountains
constexpr Band kLand[] = {
    {"res/local/sprite/scene/mountains.png", 440},
    {"res/local/sprite/scene/hills.png", 380},
    {"res/local/sprite/scene/trees.png", 410},
    {"res/local/sprite/scene/ground.png", 0},
};

struct Figure {
    std::string_view skeleton;
    Vec2 place;  // from the middle of the bottom edge
    float scale;
    bool looksLeft = false;
};
constexpr Figure kFigures[] = {
    {"res/local/spine/title/dragon/", {215, 670}, 1},      {"res/local/spine/title/archer/", {-275, 418}, 1.05f},
    {"res/local/spine/title/wizard/", {-165, 404}, 1.15f}, {"res/local/spine/title/beast/", {205, 392}, 1.15f, true},
    {"res/local/spine/title/knight/", {-30, 384}, 1.4f},
};

/// Copies side by side, as many as cover the parent.
void addBand(Node* parent, const Band& band)
{
    for (float x = 0; x < parent->getContentSize().width; x += kPictureWidth)
        ui::addPicture(parent, band.picture, {.at = ui::at({x, band.bottom}, {0, 0})});
}

Skeleton* addSkeleton(Node* parent, std::string_view folder, Vec2 position)
{
    auto* skeleton = Skeleton::create(folder);
    if (!skeleton) return nullptr;
    skeleton->setPosition(position);
    skeleton->play("idle", true);
    parent->addChild(skeleton);
    return skeleton;
}

Node* addValley(Node* parent)
{
    const Size size = parent->getContentSize();
    auto* valley = ui::addBox(parent, size, {.clips = true, .order = -1, .name = "Scenery"});
    ui::addPicture(valley, "res/local/sprite/scene/sky.png", {.size = {size.width, size.height - kHorizon}, .at = UIPoint::TopCenter});
    for (const Band& band : kLand) addBand(valley, band);
    ui::addPicture(valley, "res/local/sprite/scene/shade.png", {.size = {size.width, 420}, .at = UIPoint::BottomCenter});
    return valley;
}

void addFigures(Node* valley)
{
    const Vec2 middle{valley->getContentSize().width / 2, 0};
    for (const Figure& figure : kFigures) {
        if (auto* skeleton = addSkeleton(valley, figure.skeleton, middle + figure.place))
            skeleton->setScale(figure.looksLeft ? -figure.scale : figure.scale, figure.scale);
    }
}

}  // namespace

void Scenery::addBackdrop(Node* parent)
{
    ui::addPicture(parent, "res/local/sprite/scene/backdrop.png", {.size = parent->getContentSize(), .order = -1});
}

void Scenery::addLandscape(Node* parent) { addValley(parent); }

void Scenery::addHeroes(Node* parent) { addFigures(addValley(parent)); }

void Scenery::addTitle(Node* parent)
{
    auto* valley = addValley(parent);
    const Size size = valley->getContentSize();
    addFigures(valley);
    const Vec2 name{size.width / 2, size.height * 0.78f};
    addSkeleton(valley, "res/local/spine/title/name/", name);
    ui::addText(valley, bootText("boot_motto"),
                {.size = 28,
                 .color = Color{255, 238, 200},
                 .area = {380, 44},
                 .align = AlignX::Center,
                 .alignY = AlignY::Center,
                 .at = ui::at(name - Vec2{0, 116})});
}
