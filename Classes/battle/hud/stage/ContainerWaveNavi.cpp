#include "battle/hud/stage/ContainerWaveNavi.h"

#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "ui/Screen.h"
#include "ui/widgets/UIAnimPanel.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float kHeight = 120;
constexpr float kHop = 0.25f;  // seconds
constexpr float kSlide = 0.125f;

int waves() { return StageController::getInstance()->getStageCount(); }

}  // namespace

bool ContainerWaveNavi::init()
{
    const bool isUsual = waves() == StageController::kUsualWaves;
    const char* trough =
        isUsual ? "res/dev/ui/navigator/img/img_bg_bar_progress_01.png" : "res/dev/ui/navigator/img/img_bg_bar_progress_11.png";
    const char* fill = isUsual ? "res/dev/ui/navigator/img/img_bar_progress_01.png" : "res/dev/ui/navigator/img/img_bar_progress_11.png";

    setName("UIWaveNavi");
    window_ = ui::addBox(this, {Sprite::create(trough)->getContentSize().width, kHeight}, {.clips = true});
    for (Bar& bar : bars_) {
        bar.trough = ui::addPicture(window_, trough, {.at = UIPoint::Left});
        bar.fill = ui::add(bar.trough, LoadingBar::create(fill, 0), UIPoint::Left);
    }
    resetBars();

    auto* marker = ui::add(window_, UIAnimPanel::create(), ui::at(markerPlace(-1)), 1);
    marker->setCascadeOpacity(true);
    marker->loadAnimation("res/local/spine/wisp/wisp_sign_progress/");
    marker->playAnimation("idle", true);
    marker_ = marker;
    return true;
}

Size ContainerWaveNavi::getContainerWaveNaviSize() const { return window_->getContentSize(); }

Vec2 ContainerWaveNavi::markerPlace(int wave) const
{
    return {window_->getContentSize().width * float(wave) / float(waves() + 1), kHeight / 2};
}

void ContainerWaveNavi::setWaveNavi(WaveState state)
{
    marker_->stopActions();
    wave_ = StageController::getInstance()->getWave();
    const auto hop = [this](Easing easing) { return ease(easing, moveTo(kHop, markerPlace(wave_))); };
    const auto fill = [this] { return call([this] { fillBar(); }); };

    switch (state) {
        case WaveState::Init:
            marker_->setPosition(markerPlace(-1));
            marker_->setOpacity(0);
            return marker_->runAction(sequence({together({fadeIn(kHop), hop(exponentialInOut())}), fill()}));
        case WaveState::Clear:
            marker_->setOpacity(255);
            return marker_->runAction(sequence({hop(elasticOut()), fill()}));
        case WaveState::Next:
            marker_->setOpacity(255);
            return marker_->runAction(
                sequence({together({fadeOut(kHop), hop(exponentialInOut())}), fill(), call([this] { slideBars(); })}));
        case WaveState::Fail:
            resetBars();
            return marker_->runAction(fadeOut(kHop));
        default:
            return;
    }
}

void ContainerWaveNavi::fillBar() { bars_[0].fill->setPercent(std::ceil(float(wave_) * 100 / float(waves()) + 5)); }

void ContainerWaveNavi::resetBars()
{
    for (const Bar& bar : bars_) {
        bar.trough->stopActions();
        bar.fill->setPercent(0);
    }
    bars_[0].trough->setPositionX(0);
    bars_[1].trough->setPositionX(window_->getContentSize().width);
}

void ContainerWaveNavi::slideBars()
{
    const auto slide = [this] { return ease(backOut(), moveBy(kSlide, {-window_->getContentSize().width, 0})); };
    const auto changePlaces = [this] {
        std::swap(bars_[0], bars_[1]);
        resetBars();
    };
    bars_[0].trough->runAction(slide());
    bars_[1].trough->runAction(sequence({slide(), call(changePlaces)}));
}
