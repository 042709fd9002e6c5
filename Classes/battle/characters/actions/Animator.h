#pragma once

#include "engine/action/FrameAction.h"
#include "engine/graphics/Sprite.h"

#include <map>
#include <variant>

class Animator;

/// Plays the pictures of one state, once or in a loop, with a callback at one of them.
class AnimateMecanim : public engine::FrameAction {
public:
    enum class CallFuncType { EveryUpdate = 0, OncePerPass = 1 };

    static AnimateMecanim* create(bool loop, engine::FrameClip* clip) { return engine::make<AnimateMecanim>(loop, clip); }
    bool init(bool loop, engine::FrameClip* clip);

    void setFunction(CallFuncType type, engine::Callback<void(float progress)> function, int frame);
    void startWithTarget(engine::Node* target) override;
    void step(float seconds) override;
    void update(float progress) override;

private:
    bool loop_ = false;
    bool called_ = false;
    CallFuncType callType_ = CallFuncType::EveryUpdate;
    engine::Callback<void(float)> function_;
    int triggerFrame_ = -1;
};

/// One state of an Animator. It doesn't end by itself, but switches to the first linked state whose conditions all hold.
class Mecanim : public engine::Action {
public:
    enum class Comparison { Never = 0, AtLeast, AtMost, Greater, Less, Equal };

    static Mecanim* create(bool loop, engine::FrameClip* clip, Animator* animator) { return engine::make<Mecanim>(loop, clip, animator); }
    bool init(bool loop, engine::FrameClip* clip, Animator* animator);

    void addLinks(std::initializer_list<Mecanim*> states) { links_.insert(links_.end(), states.begin(), states.end()); }
    void addLinkAtOnce(Mecanim* state) { addLinks({state}); }

    /// A condition for entering this state. Each of the animator's parameters needs one; a missing condition never holds.
    void setCondition(std::size_t parameter, Comparison comparison, double threshold);
    void setFunction(AnimateMecanim::CallFuncType type, engine::Callback<void(float progress)> function, int frame);

    void startWithTarget(engine::Node* target) override;
    void step(float seconds) override;

private:
    struct Condition {
        Comparison comparison = Comparison::Never;
        double threshold = 0;

        bool holds(double value) const;
    };

    bool mayBeEntered() const;

    Animator* animator_ = nullptr;
    engine::Hold<AnimateMecanim> frames_;
    std::vector<engine::Weak<Mecanim>> links_;
    std::vector<Condition> conditions_;
};

/// A sprite with named states, each a sequence of pictures. The caller's variables decide which state follows.
/// Nothing here uses it yet.
class Animator : public engine::Sprite {
public:
    using Parameter = std::variant<const bool*, const int*, const float*, const double*>;  ///< must exist while the states run

    static Animator* create() { return engine::make<Animator>(); }

    Mecanim* add(bool loop, const std::string& name, engine::FrameClip* clip);  ///< null if the name is taken
    Mecanim* find(std::string_view name) const;
    void setMainParameters(std::initializer_list<Parameter> more) { parameters_.insert(parameters_.end(), more); }
    void setMainParameterAtOnce(Parameter parameter) { parameters_.push_back(parameter); }
    const std::vector<Parameter>& getParameters() const { return parameters_; }

    /// Runs alongside the states. With `carriesOn` it continues when the state changes; otherwise it restarts.
    void addAction(bool carriesOn, engine::TimedAction* companion);
    engine::TimedAction* getCompanion() const { return companion_; }

    void startCursor(Mecanim* state) { setCursor(state); }
    void setCursor(Mecanim* state);
    Mecanim* getCursor() const { return current_; }

    engine::Rect getBoundingBoxIn() const { return {engine::Vec2{}, getContentSize()}; }
    engine::Rect getTrimedBoundingBoxIn() const;  ///< without the picture's empty margin
    engine::Rect getTrimedBoundingBox() const { return toParentTransform()(getTrimedBoundingBoxIn()); }

    void onExit() override;

private:
    std::map<std::string, engine::Hold<Mecanim>, std::less<>> states_;
    Mecanim* current_ = nullptr;
    std::vector<Parameter> parameters_;
    engine::Hold<engine::TimedAction> companion_;
    bool companionCarriesOn_ = false;
};
