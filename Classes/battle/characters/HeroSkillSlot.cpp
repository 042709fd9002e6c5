#include "battle/characters/HeroSkillSlot.h"

#include "battle/characters/CharPlay.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/LoadingBar.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/SkillData.h"
#include "ui/Screen.h"

#include <cmath>

using namespace engine;
using Custom::UI;

namespace {

constexpr Size kSize{52, 52};
constexpr Size kIcon = {kSize.width * 0.85f, kSize.height * 0.85f};

}  // namespace

LoadingBar* addTimeSweep(Node* slot, std::string_view name, Size size, int order)
{
    auto* sweep = LoadingBar::create("res/dev/ui/common/clipping/img/img_clipping_slot_portrait_skill.png", 0);
    sweep->setName(name);
    sweep->setFitsPicture(false);
    sweep->setContentSize(size);
    sweep->setColor(Color::black);
    sweep->setOpacity(153);
    sweep->setRotation(-90);
    return ui::add(slot, sweep, UIPoint::Center, order);
}

bool HeroSkillSlot::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/common/base/img/img_bg_slot_portrait_skill.png");
    setSize(UI::BUTTON, kSize);
    ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiem_jueszhandouxinxi_jineng_di.png", {.order = -1});
    coolTimeBar_ = addTimeSweep(this, "coolTimeBar", kIcon, int(UI::TEXT) - 1);
    setText("");
    setFontSize(26);
    ui::styleText(getText());
    setAnimation("res/local/spine/skillButtonActive/", "ready");
    setTouchEnabledByNotice(false);
    reset();
    return true;
}

void HeroSkillSlot::onExit()
{
    clearDelegate();
    CustomUI::onExit();
}

void HeroSkillSlot::reset()
{
    clearDelegate();
    ready_ = dead_ = false;
    coolTimeBar_->setPercent(0);
    showSeconds(0);
    if (getIcon()) getIcon()->setVisible(false);
    stopAnimation({}, true);
}

void HeroSkillSlot::setSkillUI(int heroId)
{
    reset();
    const CharObject* hero = KorvoObjectController::getInstance()->findCharID(IdentityType::Hero, heroId);
    CharSkill* skill = hero ? hero->getCharPlay()->getClassSkills()->getActiveSkill() : nullptr;
    if (!skill) return;
    setSkillDelegate(skill);
    setIcon(skill->getData()->Info->Icon);
    if (!getIcon()) return;
    ui::scaleToFit(getIcon(), kIcon);
    ui::setGray(getIcon(), false);
    getIcon()->setVisible(true);
}

const CharSkill* HeroSkillSlot::getSkill() const
{
    return getSkillDelegates().empty() ? nullptr : dynamic_cast<const CharSkill*>(getSkillDelegates().front());
}

void HeroSkillSlot::deathSkillSlot(bool dead)
{
    dead_ = dead;
    if (getIcon()) ui::setGray(getIcon(), dead);
    stopAnimation({}, true);
}

void HeroSkillSlot::onTouchSkillSlot()
{
    if (ready_) onDirectUseSkill();
}

void HeroSkillSlot::changeState(bool ready)
{
    if (std::exchange(ready_, ready) == ready) return;
    if (ready) {
        playAnimation("idle", true);
        coolTimeBar_->setPercent(0);
        showSeconds(0);
    } else {
        stopAnimation({}, true);
        if (const CharSkill* skill = getSkill()) used_(skill->getCoolTime());
    }
}

void HeroSkillSlot::timeUpdate(float elapsed)
{
    const CharSkill* skill = getSkill();
    if (ready_ || dead_ || !skill) return;
    const float left = std::max(skill->getCoolTime() - elapsed, 0.f);
    const float percent = left > 0 ? 100 - std::ceil(elapsed / skill->getCoolTime() * 100) : 0;
    if (percent != coolTimeBar_->getPercent()) coolTimeBar_->setPercent(percent);
    showSeconds(int(std::ceil(left)));
}

void HeroSkillSlot::showSeconds(int seconds)
{
    if (std::exchange(shownSeconds_, seconds) != seconds) setString(seconds > 0 ? toText(seconds) : "");
}
