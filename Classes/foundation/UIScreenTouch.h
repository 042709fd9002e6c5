#pragma once

#include "foundation/EventListenerGesture.h"
#include "foundation/UIComponentBase.h"

#include <string>
#include <vector>

class UIAnimPanel;

namespace engine {
class Layout;
}

/// The player's touches on a play screen: a sparkle under every finger, and events for taps on the battle field and for swipes.
/// "screen.touch.disabled" and "screen.touch.enabled" switch the events off and on.
class UIScreenTouch : public UIComponentBase {
public:
    static constexpr const char* kTapped = "touch.event.message";  ///< sent for a tap while play is not held

    static UIScreenTouch* create() { return engine::make<UIScreenTouch>(); }
    static bool isPlayerThere();  ///< whether the last touch was less than a minute ago

    void setTouchEffect(engine::Vec2 position);  ///< in the effect panel's space

    void onAdd() override;
    void onRemove() override;

private:
    struct Effect {
        std::string name;
        bool playing = false;
    };

    void createUI() override;
    Effect& createTouchEffect();
    void setEnabled(bool on);
    void fieldTouched();
    bool allowsSwipes() const;

    engine::Weak<engine::Layout> field_;
    engine::Weak<UIAnimPanel> effectPanel_;
    std::vector<Effect> effects_;
    engine::Hold<EventListenerGesture> swipes_;
    bool enabled_ = true;
};
