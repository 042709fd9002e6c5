#include "hero/screens/skills/BMHeroPassive.h"

#include "data/DataHelper.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/SkillDB.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/skills/HeroPassiveSlot.h"

using namespace engine;

bool BMHeroPassive::init()
{
    loadCsb();
    heroes::addSwipeArea(getArea(), -1, [this] { return getSlideDelegate(); });
    loadLayout("res/dev/csb/popup/hero/HeroUpGrade.csb", getArea())->setPosition(heroes::kTabPanelPlace);
    writeText("lbl_tips", text("ui_0005_32"));
    writeText("lbl_next", text("ui_hero_next_grade"), {.bold = true});
    track_.createIn(part<ScrollView>("list_passives"));
    for (const auto& [grade, slot] : track_.getSlots()) slot->setUpdateUIDelegate(this);
    return true;
}

void BMHeroPassive::setData(const Payload&)
{
    const auto* hero = heroes::find(getHeroID());
    if (!hero) return;
    track_.show(*hero);
    const auto* next = DB::table<DB::SkillDB>().getSetData(hero->HeroId, hero->Grade + 1);
    showPart("lbl_next", next != nullptr);
    writeText("lbl_desc", next ? descriptText(next->DetailsText_Up) : text("ui_hero_all_passives"));
}

// The others may have lost their marks, as they take the same stones.
void BMHeroPassive::updateUI(UpType, const Payload&)
{
    for (const auto& [grade, slot] : track_.getSlots()) slot->reloadUI();
}
