#include "purchase/ads/AdPButton.h"

#include "app/TimeEventManager.h"
#include "app/TimeManager.h"
#include "items/screens/PriceButton.h"
#include "ui/Screen.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kInfoSize = 22;
constexpr float kInfoIconScale = 0.5f;
constexpr float kInfoIconGap = 5;

struct Wording {
    int adType;
    std::string_view caption;
    std::string_view skipCaption;  // for the owner of the pass
    std::string_view info = {};
};

constexpr Wording kPlainWording{AdType::None, "ui_0066_01", "ui_0066_01_01"};
constexpr Wording kWordings[] = {
    {AdType::OfflineReward, "ui_0101_03", "ui_0101_03_01", "ui_0101_01"},
    {AdType::FreeRuby, "ui_0061_02", "ui_0061_02_01", "ui_0061_01"},
    {AdType::StageResult, "ui_0101_03", "ui_0101_03_01"},
    {AdType::FreeDraw, "ui_0120_03", "ui_0120_03_01"},
    {AdType::TreasureTicket, "ui_0019_23", "ui_0019_23_01"},
    {AdType::Wagon, "data_0091_09", "data_0091_09_01", "ui_0122_11"},
};

const Wording& wordingOf(int adType)
{
    const auto* found = std::ranges::find(kWordings, adType, &Wording::adType);
    return found == std::end(kWordings) ? kPlainWording : *found;
}

}  // namespace

bool AdPButton::init()
{
    if (!CustomButton::init()) return false;
    setSortUI(SortUI::LEFT_RIGHT);
    infoLabel_ = addText(this, "lbAdvInfo", "", kInfoSize);
    infoLabel_->setAlignment(AlignX::Center, AlignY::None);
    infoIcon_ = ui::add(infoLabel_, Sprite::create());
    resetCoolTimeUI();
    ui::onNewDay(this, [this] {
        if (adType_ != AdType::None && viewType_ != AdViewType::Used) setAdButton(adType_);
    });
    return true;
}

void AdPButton::onExit()
{
    AdController::getInstance()->removeDelegate(this);
    TimeEventManager::getInstance()->removeBasicDelegate(this);
    CustomButton::onExit();
}

void AdPButton::setAdButton(int adType)
{
    auto* ads = AdController::getInstance();
    ads->addDelegate(this);
    adType_ = adType;
    const auto* ad = ads->getAdDataByType(adType);
    coolTime_ = ad ? ad->CoolTimeLeft : 0;

    showCaption();
    setFontSize(26);
    setFontColor(engine::Color::white);
    reloadUI();
}

void AdPButton::showCaption()
{
    setSpriteFrame(getAdButtonIcon());
    setString(getAdButtonText());
}

bool AdPButton::skipsAd() const { return coolTime_ <= 0 && AdController::getInstance()->isAdvertiseSkip(); }

std::string AdPButton::getAdButtonIcon() const
{
    return skipsAd() ? "res/dev/ui/common/icon/img/icon_ticket_ads.png" : "res/dev/ui/common/icon/img/icon_adv_01.png";
}

std::string AdPButton::getAdButtonText() const { return text(skipsAd() ? wordingOf(adType_).skipCaption : wordingOf(adType_).caption); }

void AdPButton::reloadUI()
{
    const auto* ads = AdController::getInstance();
    const auto* ad = ads->getAdDataByType(adType_);
    resetCoolTimeUI();
    setAdvVeiwButton(ad);

    const bool isUsedUp = ad && ad->isUsedUp();
    if (!isUsedUp && !buyEnabled_) return setTouchEnabled(false);
    if (coolTime_ > 0) setCoolTimeButton();
    const bool isReady = coolTime_ <= 0 && ads->isReady(getAdPlatform(), false);
    PriceButton::setObstacle(this, isUsedUp ? text("ui_0059_03") : isReady ? "" : text("ui_0059_05"));
}

void AdPButton::isReady(bool)
{
    if (viewType_ != AdViewType::Used) reloadUI();
}

// --- The line below the button

std::string AdPButton::getInfo() const
{
    const std::string_view key = wordingOf(adType_).info;
    return key.empty() ? "" : text(key);
}

void AdPButton::setAdvVeiwButton(const AdController::Ad* ad)
{
    std::string info = getInfo();
    if (ad && ad->RewardLimit != 0)
        info += format("%s(%d/%d)", info.empty() ? "" : "\n", std::max(ad->RewardLimit - ad->RewardCount, 0), ad->RewardLimit);
    setAdButtonInfo(info, kInfoSize, {}, kInfoIconScale);

    if (adType_ == AdType::OfflineReward) {
        infoIcon_->setPicture("res/dev/ui/common/icon/img/icon_bonus_ruby.png");
        infoIcon_->setScale(1);
        infoIcon_->setVisible(true);
        ui::place(infoIcon_, ui::atShare(UIPoint::TopCenter, {0, -1}, {0, -kInfoIconGap}));
    }

    if (adType_ == AdType::StageResult)
        ui::place(addText(this, "zoneRewardInfoText", text("ui_0103_04"), kInfoSize), ui::at(UIPoint::BottomCenter, {0, -30}));
    if (Text* bonus = findText("zoneRewardInfoText")) bonus->setVisible(adType_ == AdType::StageResult);
}

void AdPButton::setAdButtonInfo(std::string_view info, float fontSize, std::string_view picture, float scale)
{
    if (!info.empty()) {
        infoLabel_->setFontSize(fontSize);
        infoLabel_->setString(info);
        infoLabel_->setVisible(true);
        ui::place(infoLabel_, ui::atShare(UIPoint::TopCenter, {0, -1.05f}));
    }
    if (picture.empty()) return;

    // Picture and text are centred together.
    infoIcon_->setPicture(picture);
    infoIcon_->setScale(scale);
    infoIcon_->setVisible(true);
    ui::place(infoIcon_, ui::atShare(UIPoint::Right, {-1, 0}, {-kInfoIconGap, 0}));
    infoLabel_->setPositionX((getContentSize().width + scale * infoIcon_->getContentSize().width + kInfoIconGap) / 2);
}

void AdPButton::resetCoolTimeUI()
{
    infoLabel_->setVisible(false);
    infoIcon_->setVisible(false);
    TimeEventManager::getInstance()->removeBasicDelegate(this);
}

void AdPButton::setCoolTimeButton()
{
    setAdButtonInfo(TimeManager::getInstance()->getTimeString(coolTime_), kInfoSize, "res/dev/ui/common/icon/img/icon_time.png",
                    kInfoIconScale);
    TimeEventManager::getInstance()->setBasicDelegate(this);
}

/// Uses the clock, because an ad also cools down in the background.
void AdPButton::timeUpdate(float)
{
    const auto* ad = AdController::getInstance()->getAdDataByType(adType_);
    const std::int64_t left = ad ? ad->CoolTimeLeft : 0;
    if (std::exchange(coolTime_, left) == left) return;
    if (left > 0) return infoLabel_->setString(TimeManager::getInstance()->getTimeString(left));
    showCaption();
    reloadUI();
}
