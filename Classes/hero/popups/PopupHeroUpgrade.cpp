/*
 * Fills a popup from a hero's record: the new grade as title, the hero's card, and the skill that
 * belongs to that grade, if there is one. createUI adds nothing but the tap hint, because the rest
 * needs the record that setData receives. setAction then shows the popup with a fanfare. The text
 * lines go through addLine, which centres them and gives each a name.
 */
#include "hero/popups/PopupHeroUpgrade.h"

#include "data/DataHelper.h"
#include "hero/model/SkillDB.h"
#include "hero/popups/SkillTexts.h"
#include "hero/screens/skills/HeroPassiveSlot.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/Backlight.h"
#include "ui/widgets/CardSlot.h"
#include "ui/widgets/TapHint.h"

using namespace engine;
using Record = DB::Struct::Hero::UserData;

namespace {

const PopupClass<PopupHeroUpgrade> popupClass("PopupHeroUpgrade");

constexpr Vec2 kCardPlace{0, 170};

}  // namespace

void PopupHeroUpgrade::createUI() { ui::addTapHint(getArea(), text("ui_0074_04"), 0.15f); }

void PopupHeroUpgrade::setData(const Payload& data)
{
    const auto* hero = data.as<const Record>();
    if (!hero) return;
    addLine(text("data_0046_01", hero->Grade), 50, 80, 420, "lbl_title");
    // addLine takes no colour, so the title is fetched again by the name it was just given.
    part<Text>("lbl_title")->setTextColor(ui::kGold);
    showCard(*hero);
    showNewSkill(*hero);
}

void PopupHeroUpgrade::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(ui::Sound::Fanfare);
}

void PopupHeroUpgrade::showCard(const Record& hero)
{
    ui::addBacklight(getArea(), ui::at(UIPoint::Center, kCardPlace))->setScale(2);

    auto* card = ui::add(getArea(), CardSlot::create(), ui::at(UIPoint::Center, kCardPlace));
    card->setScale(1.3f);
    card->setCardSlotType(CardSlotType::Hero)->setData(&hero, false);
    // The empty handler together with the swallowed touch keeps a tap on the card from having an
    // effect here or on what lies beneath.
    card->addTouchEventListener(CustomUI::Click([] {}));
    card->enabledButton(true);
    card->swallowTouches(true);
}

void PopupHeroUpgrade::showNewSkill(const Record& hero)
{
    // The lookup takes hero and grade together; at a grade without a skill it gives null, and
    // title and card stand alone.
    auto* skill = DB::table<DB::SkillDB>().getSetData(hero.HeroId, hero.Grade);
    if (!skill) return;
    addLine(descriptText(skill->DetailsText_Up), 26, 80, -110, "lbl_skill");
    addLine(skillEffectText(*skill, skill->BuildUp), 24, 80, -300, "lbl_effect");

    auto* slot = ui::add(getArea(), HeroPassiveSlot::create(), ui::at(UIPoint::Center, {0, -205}));
    slot->setName("new_skill");
    slot->setData(skill);
    slot->setSimpleUI(true);
    slot->setExplainsOnly(true);
}

void PopupHeroUpgrade::addLine(std::string_view line, float size, float height, float y, std::string_view name)
{
    ui::addText(getArea(), line,
                {.size = size,
                 .area = {640, height},
                 .align = AlignX::Center,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::Center, {0, y}),
                 .order = 1,
                 .name = name});
}
