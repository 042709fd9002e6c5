#include "battle/characters/AnimComponent.h"
#include "battle/characters/SpineManager.h"
#include "engine/action/Actions.h"
#include "engine/skeleton/SkeletonLibrary.h"
#include "foundation/FindComponent.h"
#include "tests/GameTest.h"

using namespace engine;

namespace {

constexpr const char* kKnight = "res/local/spine/sample/knight/";
constexpr const char* kBurst = "res/local/spine/sample/burst/";

class Listener : public Node, public AnimDelegate, public RemoveCall {
public:
    void completeListener(const std::string& name, const std::string& animation, const Playback&) override
    {
        heard += name + "/" + animation + " ";
    }
    void eventListener(const std::string& name, const std::string& event, const SkeletonEvent&) override
    {
        heard += name + ":" + event + " ";
    }
    void removeCall(Component*) override { heard += "removed "; }

    std::string heard;
};

class NamedSkeletons : public GameTest {
public:
    NamedSkeletons()
    {
        owner->setContentSize({200, 100});
        animations->setAnimDelegate(listener);
        animations->setRemoveCall(listener);
    }

    static AnimComponent* componentOf(Node* node) { return FindComponent::find<AnimComponent>(node, "AnimComponent"); }

    Node* owner = add(Node::create());
    AnimComponent* animations = componentOf(owner);
    Listener* listener = add(make<Listener>());
};

}  // namespace

TEST_F(NamedSkeletons, ANameIsLoadedOnceAndHiddenUntilItIsPlayed)
{
    allowWarning("res/nowhere/");
    EXPECT_FALSE(animations->playAnimation("", true));
    Skeleton* hero = animations->loadSpineByName(kKnight, "hero");
    Skeleton* flash = animations->loadSpineByName(kBurst, "flash");
    EXPECT_EQ(animations->loadSpineByName(kBurst, "hero"), nullptr);
    EXPECT_EQ(animations->loadSpineByName("", "none"), nullptr);
    EXPECT_EQ(animations->loadSpineByName("res/nowhere/", "none"), nullptr);
    EXPECT_EQ(animations->getAnimationAll(), (std::vector{hero, flash}));
    EXPECT_FALSE(hero->isVisible());

    hero->runAction(fadeOut(1));
    EXPECT_EQ(animations->playAnimation("", true, "", 2).animation, "idle");
    EXPECT_TRUE(hero->isVisible());
    EXPECT_FALSE(hero->hasActions());
    EXPECT_EQ(hero->getTag(), 2);

    animations->playAnimation("idle", false, "flash");
    animations->stopAinimation("none");
    animations->stopAinimation("hero");
    EXPECT_FALSE(hero->isVisible());
    EXPECT_TRUE(flash->isVisible());
    animations->stopAinimation();
    EXPECT_FALSE(flash->isVisible());
}

TEST_F(NamedSkeletons, PlacementsDependOnTheOwnersSize)
{
    Skeleton* hero = animations->loadSpineByName(kKnight, "hero");
    Skeleton* flash = animations->loadSpineByName(kBurst, "flash");
    EXPECT_EQ(hero->getPosition(), (Vec2{100, 50}));
    animations->setAnchorPoint(UIPoint::TopRight, {-0.25f, 0}, {0, 5}, "flash");
    animations->setAnchorPoint(Vec2{}, {1, 2}, "hero");
    EXPECT_EQ(flash->getPosition(), (Vec2{150, 105}));
    EXPECT_EQ(hero->getPosition(), (Vec2{1, 2}));

    owner->setContentSize({400, 200});
    animations->reloadPoint();
    EXPECT_EQ(flash->getPosition(), (Vec2{300, 205}));
    EXPECT_EQ(hero->getPosition(), (Vec2{200, 100}));
    EXPECT_EQ(animations->ePoint("never placed"), UIPoint::Center);
}

TEST_F(NamedSkeletons, TheDelegateIsNotifiedAsLongAsItExists)
{
    animations->loadSpineByName(kKnight, "hero");
    animations->playAnimation("attack", false);
    play(1);
    EXPECT_EQ(listener->heard, "hero:attack hero/attack ");

    listener->remove();
    animations->playAnimation("attack", false);
    play(1);
    EXPECT_EQ(animations->getAnimDelegate(), nullptr);
}

TEST_F(NamedSkeletons, SoundEventsPlayOnlyWhileTheSkeletonIsShownAndAreNotReported)
{
    loadTables();
    const auto soundsOfOnePass = [&] {
        animations->getAnimation()->advance(0.5f);
        return heard();
    };
    animations->loadSpineByName(kBurst, "flash");
    animations->playAnimation("idle", true);
    EXPECT_EQ(soundsOfOnePass(), "touch");
    animations->stopAinimation();
    EXPECT_EQ(soundsOfOnePass(), "");
    EXPECT_EQ(listener->heard, "flash/idle flash/idle ");
}

TEST_F(NamedSkeletons, AFiguresDataAreFreedWithTheLastUser)
{
    AnimComponent* other = componentOf(add(Node::create()));
    animations->loadSpineByName(kKnight, "A");
    other->loadSpineByName(kKnight, "B");
    const std::weak_ptr data = SkeletonLibrary::load(kKnight);

    animations->removeSpine("A");
    animations->removeSpine("A");
    frames();
    EXPECT_TRUE(owner->getChildren().empty());
    EXPECT_EQ(SkeletonLibrary::load(kKnight), data.lock());

    other->getOwner()->remove();
    frames();
    EXPECT_TRUE(data.expired());

    Skeleton* counted = add(SpineManager::getInstance()->getCloneAnimation(kKnight));
    counted->setName(kKnight);
    const std::weak_ptr again = SkeletonLibrary::load(kKnight);
    SpineManager::getInstance()->removeAnimation(counted);
    frames();
    EXPECT_TRUE(again.expired());
}

TEST_F(NamedSkeletons, RemovingTheComponentRemovesItsSkeletonsAndNotifiesOnce)
{
    animations->loadSpineByName(kKnight, "hero");
    animations->playAnimation("attack", true);
    animations->removeAnimComponent();
    owner->removeComponent(animations);
    play(1);
    EXPECT_EQ(listener->heard, "removed ");
    EXPECT_TRUE(owner->getChildren().empty());
}
