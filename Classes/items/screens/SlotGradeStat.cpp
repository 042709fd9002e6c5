#include "items/screens/SlotGradeStat.h"

#include "hero/screens/HeroViews.h"
#include "stats/StatDB.h"
#include "stats/StatManager.h"
#include "ui/Screen.h"

bool SlotGradeStat::init()
{
    if (!CustomUI::init()) return false;
    setIcon("res/dev/ui/common/stat/img/icon_stat_equipment_grade_01.png");
    setFitsPicture(false);
    setContentSize(getIcon()->getContentSize());
    ui::onTap(this, [this] { showToolTip(); }, {.inList = true});
    setSwallowTouches(false);
    return true;
}

void SlotGradeStat::setData(const DB::Struct::StatTypeData* type)
{
    type_ = type;
    setVisible(type && !type->Icon.empty());
    if (type) setIcon(type->Icon);
}

void SlotGradeStat::setGrade(Base base, int grade) { setData(StatManager::getStatUIData(base + grade)); }

void SlotGradeStat::showToolTip() const { heroes::showStatTooltip(type_); }
