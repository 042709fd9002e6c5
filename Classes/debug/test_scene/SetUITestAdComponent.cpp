/*
 * Builds four panels for trying the sources of ads by hand. The buttons call AdController directly
 * and don't touch the panel's display; that changes through setReady, which the controller's load
 * and start events call. The last panel has no source of its own: it reacts to events from each
 * source but shows the state of source 1.
 */
#include "battle/stage/SetUIBase.h"
#include "debug/test_scene/TestKit.h"
#include "foundation/FindComponent.h"
#include "purchase/ads/AdController.h"

using namespace engine;

namespace {

constexpr int kAnySource = 4;
constexpr Size kPanel{576, 200};
// Indexed by source - 1, so the last name belongs to kAnySource.
constexpr const char* kSourceNames[] = {"AD_TYPE::AdMob", "AD_TYPE::UnityAds", "", "AD_TYPE::AD"};

AdController& ads() { return *AdController::getInstance(); }

}  // namespace

/// One source of ads: whether it has an ad ready, and buttons for its calls.
class ContainerTestAd : public Layout {
public:
    bool init(int source)
    {
        if (!Layout::init()) return false;
        source_ = source;
        setName(format("ad_%d", source));
        setContentSize(kPanel);
        setBackground(testkit::kGray);
        label_ = ui::addText(this, "", {.size = 30, .at = ui::at(UIPoint::TopCenter, {0, -30})});

        testkit::Buttons buttons(this, 3, 110);
        buttons.add("INIT", [source] { ads().initAd(source); })->setTouchEnabled(false);  // the controller does it when it starts
        load_ = buttons.add("LOAD", [source] { ads().loadAd(source); });
        show_ = buttons.add("SHOW", [source] { ads().showAd(source == kAnySource ? 1 : source, 0, {}); });
        // Comes last because it uses the label and both buttons. Events report only later changes,
        // so the first state has to be asked for.
        setReady(ads().isReady(source, true));
        return true;
    }

    void setReady(bool ready)
    {
        // The argument tells about the source that sent the event, which may be another one, so
        // source 1 is asked here. SHOW on this panel uses source 1 too.
        if (source_ == kAnySource) ready = ads().isReady(1, false);
        load_->setTouchEnabled(!ready && source_ != kAnySource);
        show_->setTouchEnabled(ready);
        label_->setString(format("%s %s", kSourceNames[source_ - 1], ready ? "ON" : "OFF"));
    }

private:
    int source_ = 0;
    Text* label_ = nullptr;
    CustomButton* load_ = nullptr;
    CustomButton* show_ = nullptr;
};

/// Shows the state of each source of ads, updated by its events.
class SetUITestAdComponent : public SetUIBase {
protected:
    void setContentUI() override
    {
        for (int source = 1; source <= kAnySource; ++source) {
            // Panels are 200 + 30 = 230 apart: the first is at -160, the second at -390 and the
            // fourth at -850.
            auto* panel = ui::add(testkit::layer(), make<ContainerTestAd>(source),
                                  ui::at(UIPoint::TopCenter, {0, -160 - (kPanel.height + 30) * float(source - 1)}));
            for (const bool ready : {true, false}) {
                // A loaded ad makes the panel ready, and an ad that starts uses it up.
                panel->listen(ready ? AdController::kLoadEvent : AdController::kStartEvent, [=](const Payload& reporter) {
                    if (source == kAnySource || reporter.number() == source) panel->setReady(ready);
                });
            }
        }
    }
};

namespace {

const ComponentClass<SetUITestAdComponent> componentClass("SetUITestAdComponent");

}  // namespace
