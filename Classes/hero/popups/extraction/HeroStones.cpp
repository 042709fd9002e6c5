/*
 * Works out how many stones a hero has and what they yield, and builds the label and the hint that
 * the extraction popups share. Stock and yield are asked of the managers on each call, so nothing
 * here can go stale.
 */
#include "hero/popups/extraction/HeroStones.h"

#include "hero/model/KorvoHeroClassManager.h"
#include "items/data/UserResourceManager.h"

namespace heroStones {

int owned(int heroId) { return UserResourceManager::getInstance()->getHeroStoneQuantity(heroId); }

int yieldOf(int heroId, int stones) { return KorvoHeroClassManager::getInstance()->getEpicStoneByExtract(heroId, stones); }

// Each hero's whole stock is converted by itself and the results are added, since the yield
// depends on the hero. The sum is 64 bits wide, so many int yields can't overflow it.
std::int64_t yieldOfAll(std::span<DB::Struct::Hero::UserData* const> heroes)
{
    std::int64_t total = 0;
    for (const auto* hero : heroes) total += yieldOf(hero->HeroId, owned(hero->HeroId));
    return total;
}

std::string levelStoneIcon() { return UserResourceManager::getInstance()->getItemIconPath(ItemCategory::LevelStone, ItemId::LevelStone); }

// The label is a button for its picture and icon alone: it gets no handler and makes no sound.
CustomButton* addLevelStoneLabel(engine::Node* parent, const ui::Place& place, std::string_view name)
{
    auto* label = ui::addButton(parent, {.picture = "res/dev/ui/common/base/img/img_bg_textbox_03.png",
                                         .fontSize = 25,
                                         .size = {190, 54},
                                         .sort = CustomButton::SortUI::MIDDLE,
                                         .tap = {.sound = ui::Sound::None},
                                         .at = place,
                                         .name = name});
    label->setSpriteFrame(levelStoneIcon(), Custom::Source::File);
    return label;
}

void addGradeHint(engine::Node* box, float distance)
{
    // The distance counts downwards, so 300 becomes an offset of -300 from the top.
    ui::addText(box, text("ui_hero_extract_grade"),
                {.size = 22,
                 .color = ui::kCream,
                 .area = {440, 60},
                 .align = engine::AlignX::Center,
                 .alignY = engine::AlignY::Center,
                 .at = ui::at(UIPoint::TopCenter, {0, -distance})});
}

}  // namespace heroStones
