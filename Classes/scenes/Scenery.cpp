#include "scenes/Scenery.h"

#include "engine/skeleton/Skeleton.h"
#include "scenes/SceneNotice.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

/// A layer of the first land, which repeats endlessly.
struct Band {
    std::string_view picture;
    bool hangs;  ///< from the top edge; otherwise it stands on the bottom edge
};
constexpr float kPictureWidth = 1024;
constexpr Band kLand[] = {
    {"res/local/sprite/bg_scroll/stage_01/parallax_scroll_01.png", true},
    {"res/local/sprite/bg_scroll/stage_01/parallax_scroll_02.png", true},
    {"res/local/sprite/bg_scroll/stage_01/parallax_scroll_03.png", false},
    {"res/local/sprite/bg_scroll/stage_01/parallax_scroll_04.png", false},
};

struct Figure {
    std::string_view skeleton;
    Vec2 place;  // from the middle of the bottom edge
    float scale;
};
constexpr Figure kFigures[] = {
    {"res/local/spine/monster/dragon/", {175, 470}, 0.85f}, {"res/local/spine/hero/cinder/", {-175, 510}, 0.8f},
    {"res/local/spine/hero/wren/", {-285, 430}, 0.85f},     {"res/local/spine/monster/slime/", {250, 395}, 0.8f},
    {"res/local/spine/hero/bram/", {-175, 385}, 0.85f},     {"res/local/spine/hero/aldric/", {-45, 400}, 1},
};

/// Adds as many copies side by side as are needed to cover the parent.
void addBand(Node* parent, const Band& band)
{
    const Size size = parent->getContentSize();
    const float edge = band.hangs ? 1 : 0;
    for (float x = 0; x < size.width; x += kPictureWidth)
        ui::addPicture(parent, band.picture, {.at = ui::at({x, edge * size.height}, {0, edge})});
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
    for (const Band& band : kLand) addBand(valley, band);
    ui::addPicture(valley, "res/local/sprite/scene/shade.png", {.size = {size.width, 420}, .at = UIPoint::BottomCenter});
    return valley;
}

void addFigures(Node* valley)
{
    const Vec2 middle{valley->getContentSize().width / 2, 0};
    for (const Figure& figure : kFigures) {
        if (auto* skeleton = addSkeleton(valley, figure.skeleton, middle + figure.place)) skeleton->setScale(figure.scale);
    }
}

}  // namespace

void Scenery::addBackdrop(Node* parent)
{
    ui::addPicture(parent, "res/local/sprite/scene/backdrop.png", {.size = parent->getContentSize(), .order = -1});
}

void Scenery::addLandscape(Node* parent) { addValley(parent); }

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
