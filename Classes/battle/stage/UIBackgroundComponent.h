#pragma once

#include "foundation/UIComponentBase.h"

class ParallaxScrollNode;

/// The landscape behind the stage: four layers that scroll while the party walks. Ten zones share one.
class UIBackgroundComponent : public UIComponentBase {
public:
    // These are counted: it scrolls until there was a stop for every start.
    static constexpr std::string_view kStartScroll = "start.bg.scroll";
    static constexpr std::string_view kStopScroll = "stop.bg.scroll";

    bool loadBackground();  ///< loads the current zone's; false if it is already shown
    bool getScrolling() const { return scrollRequests_ > 0; }

    void onAdd() override;
    void update(float seconds) override;

protected:
    void createUI() override { loadBackground(); }

private:
    void addLayer(int number);

    int land_ = 0;  // 1 to 10
    int scrollRequests_ = 0;
    engine::Weak<ParallaxScrollNode> layers_;
};
