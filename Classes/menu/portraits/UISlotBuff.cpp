#include "menu/portraits/UISlotBuff.h"

#include "battle/characters/HeroSkillSlot.h"
#include "engine/ui/LoadingBar.h"
#include "stats/StatManager.h"
#include "ui/Screen.h"

using namespace engine;

bool UISlotBuff::init(int statType, float side, bool timed)
{
    if (!Layout::init()) return false;
    statType_ = statType;
    const Size size{side, side};
    setContentSize(size);
    ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_slot_portrait_skill.png", {.size = size});
    if (const auto* type = StatManager::getStatUIData(statType)) ui::addPicture(this, type->Icon, {.fit = size * 0.85f});
    if (timed) timer_ = addTimeSweep(this, "durationTimeBar", size, 1);
    return true;
}

void UISlotBuff::setStatCount(int count)
{
    count_ = count;
    if (count >= 2 && !countText_) countText_ = ui::addText(this, "", {.size = 16, .at = ui::at(UIPoint::TopRight, {1, 4}), .order = 2});
    if (countText_) countText_->setString(count >= 2 ? toText(count) : "");
}

void UISlotBuff::updateProgress(int percent)
{
    if (timer_) timer_->setPercent(float(percent));
}

UIClassBuff::UIClassBuff(BTSContainer& container)
    : category_(container.getCategory()), id_(container.getContainerID()), timed_(container.getIsDurationTime())
{
    for (const BTSClass* stat : container.getStatList()) {
        const int type = STAT::typeOf(stat->getStatType());
        if (type != 0 && std::ranges::count(statTypes_, type) == 0) statTypes_.push_back(type);
    }
    container.addClassBuff(this);
}

void UIClassBuff::timeUpdate(float percent)
{
    if (std::exchange(percent_, int(percent)) == int(percent)) return;
    slots_.tell([this](ProgressDelegate& slot) { slot.updateProgress(percent_); });
}
