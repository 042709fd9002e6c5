#pragma once

#include "battle/characters/AnimDelegate.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/Skeleton.h"
#include "ui/UIPoint.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Named skeletons on a node. An empty name means the first one; an unknown name does nothing.
class AnimComponent : public engine::Component {
public:
    static AnimComponent* create() { return engine::make<AnimComponent>(); }

    engine::Skeleton* loadSpineByName(std::string_view folder, std::string_view name);  ///< null if the name is taken
    engine::Skeleton* loadSpine(std::string_view folder, std::string_view name);        ///< centred, and hidden until it is played
    engine::Playback playAnimation(std::string_view animation, bool loop, std::string_view name = {}, int track = 0);
    void stopAinimation(std::string_view name = {}, bool resetPose = false);  ///< hides it; an empty name means all
    void removeSpine(std::string_view name);                                  ///< needs the exact name
    void removeAllSpine();

    engine::Skeleton* getAnimation(std::string_view name = {}) const;
    std::vector<engine::Skeleton*> getAnimationAll() const;

    void setSkin(std::string_view skin, std::string_view name = {});
    void setAnimVisible(bool visible, std::string_view name = {});
    void setAnimScale(float x, float y, std::string_view name = {});
    void setAnimLocalZOrder(int order, std::string_view name = {});
    void setAnimGray(bool gray, std::string_view name = {});

    /// A skeleton's place on the owner.
    struct Placement {
        UIPoint::ePoint point = UIPoint::Center;
        engine::Vec2 space;     ///< in fractions of the owner's size
        engine::Vec2 posSpace;  ///< in points
    };
    void setAnchorPoint(UIPoint::ePoint point, engine::Vec2 space, engine::Vec2 posSpace, std::string_view name = {});
    void setAnchorPoint(engine::Vec2 anchor, engine::Vec2 position, std::string_view name = {});  ///< until the next reloadPoint()
    void reloadPoint();  ///< places all of them again after the owner's size has changed
    UIPoint::ePoint ePoint(std::string_view name) const { return placementOf(name).point; }
    engine::Vec2 vSpace(std::string_view name) const { return placementOf(name).space; }
    engine::Vec2 vPosSpace(std::string_view name) const { return placementOf(name).posSpace; }
    void ePoint(std::string_view name, UIPoint::ePoint point) { placements_[std::string(name)].point = point; }
    void vSpace(std::string_view name, engine::Vec2 space) { placements_[std::string(name)].space = space; }
    void vPosSpace(std::string_view name, engine::Vec2 space) { placements_[std::string(name)].posSpace = space; }

    // Both are engine objects, and are forgotten when destroyed.
    AnimDelegate* getAnimDelegate() const { return delegate_.get(); }
    void setAnimDelegate(AnimDelegate* delegate) { delegate_ = delegate; }
    RemoveCall* getRemoveCall() const { return removeCall_.get(); }
    void setRemoveCall(RemoveCall* target) { removeCall_ = target; }

    void removeAnimComponent();
    void onRemove() override { removeAnimComponent(); }

private:
    struct Loaded {
        engine::Hold<engine::Skeleton> node;
        std::string folder;
    };

    Placement placementOf(std::string_view name) const;
    void place(engine::Skeleton* node, std::string_view name);
    void reportFrom(engine::Skeleton* node);
    static void release(const std::vector<Loaded>& animations);

    std::vector<Loaded> animations_;
    std::map<std::string, Placement, std::less<>> placements_;
    engine::Weak<AnimDelegate> delegate_;
    engine::Weak<RemoveCall> removeCall_;
};
