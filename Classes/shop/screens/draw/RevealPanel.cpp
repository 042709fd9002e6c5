#include "shop/screens/draw/RevealPanel.h"

#include "battle/characters/EffectDB.h"
#include "data/DataHelper.h"

using namespace engine;

namespace {

constexpr std::string_view kBeams = "anim.bg", kBurst = "anim.effect";
constexpr int kBurstEffect = 2101;
constexpr float kBeamsAboveMiddle = 64;  // in the beams' own picture

}  // namespace

void RevealPanel::createReveal(Vec2 centre, int beamsOpacity)
{
    if (auto* beams = loadAnimation("res/local/spine/scene_card_highest_bg/", kBeams)) beams->setOpacity(beamsOpacity);
    setAnimationAnchorPoint({0.5f, 0.5f}, centre - Vec2{0, kBeamsAboveMiddle}, kBeams);
    if (const auto* effect = DB::table<DB::EffectDB>().find(kBurstEffect)) loadAnimation(effect->Anim, kBurst);
    setAnimationAnchorPoint({0.5f, 0.5f}, centre, kBurst);
    setAnimationLocalZOrder(kArrivalOrder + 2, kBurst);
}

void RevealPanel::playReveal(Callback<void()> burstEnded)
{
    playAnimation("idle", true, kBeams);
    if (!playAnimation("attack_01", false, kBurst)) return burstEnded();
    animCompleteCallback(kBurst, [this, burstEnded](const std::string&, const Playback&) {
        setAnimationVisible(false, kBurst);
        burstEnded();
    });
}
