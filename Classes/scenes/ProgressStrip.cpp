#include "scenes/ProgressStrip.h"

#include "engine/ui/LoadingBar.h"

#include <algorithm>

using namespace engine;

ProgressStrip* ProgressStrip::addTo(Node* parent, std::string_view caption)
{
    auto* strip = ui::add(parent, make<ProgressStrip>(), ui::at(UIPoint::BottomCenter, {0, 90}));
    strip->setCaption(caption);
    return strip;
}

bool ProgressStrip::init()
{
    if (!Layout::init()) return false;
    setName("ProgressStrip");
    setContentSize(loadLayout("res/dev/csb/scene/progress.csb", this)->getContentSize());
    writeText("lbl_percent", {});
    showPercent(0);
    startUpdates();
    return true;
}

void ProgressStrip::setCaption(std::string_view caption) { writeText("lbl_caption", caption); }

void ProgressStrip::update(float seconds)
{
    if (shown_ != target_) showPercent(std::min(target_, shown_ + 100 * seconds / kSecondsToFill));
}

void ProgressStrip::showPercent(float percent)
{
    shown_ = percent;
    part<LoadingBar>("bar_progress")->setPercent(percent);
    part<Text>("lbl_percent")->setString(format("%d%%", int(percent)));
}
