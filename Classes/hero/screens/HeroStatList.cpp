/*
 * Fills a scroll view with one row for each stat of a hero and lights arrows where more rows are
 * hidden. attach must come first, since show and tellArrows use the view and the arrow callback it
 * stores. show rebuilds the rows when needed and otherwise sets new texts through values_, which
 * maps a stat type to the label of its row.
 */
#include "hero/screens/HeroStatList.h"

#include "engine/ui/ScrollView.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "stats/StatManager.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr Color kShade{0, 0, 0, 51};
constexpr float kSideSpace = 6;
constexpr float kNameShare = 0.62f;

// An attack interval is put into a sentence of its own; of the rest, amounts stand bare and other
// values get a percent sign.
std::string valueText(int statType, FloatsInteger value)
{
    if (STAT::typeOf(statType) == STAT::AttackInterval)
        return dbText("db_stat_0003_01", StatManager::convertStatValue(statType, value, true));
    return StatManager::convertStrStatValue(statType, value, true) + (STAT::isAmount(statType) ? "" : "%");
}

}  // namespace

void HeroStatList::attach(ScrollView* view, float rowHeight, float fontSize, Arrows arrows)
{
    view_ = view;
    rowHeight_ = rowHeight;
    fontSize_ = fontSize;
    arrows_ = std::move(arrows);
    view->onScroll([this](ScrollView*, ScrollView::Event) { tellArrows(); });
}

void HeroStatList::show(int heroId)
{
    auto stats = KorvoHeroClassManager::getInstance()->getHeroUIStat(heroId);
    // Stats without display data go first, so the count below matches the rows and addRow can use
    // its pointer unchecked.
    std::erase_if(stats, [](const auto& stat) { return !StatManager::getStatUIData(stat.first); });

    // std::exchange stores the new id and compares the old one. For the same hero with as many
    // stats the rows stay, and with them the scroll position.
    if (std::exchange(heroId_, heroId) != heroId || stats.size() != values_.size()) {
        view_->removeAll();
        values_.clear();
        view_->setInnerSize({view_->getContentSize().width, rowHeight_ * float(stats.size())});
        for (const auto& [type, value] : stats) addRow(type);
        view_->jumpToTop();
        // The new height changes what is hidden, so the arrows are set without waiting for a
        // scroll event.
        tellArrows();
    }
    for (const auto& [type, value] : stats) setValue(type, value);
}

void HeroStatList::setValue(int statType, FloatsInteger value)
{
    // A type without a row is passed over.
    if (const auto label = values_.find(statType); label != values_.end()) label->second->setString(valueText(statType, value));
}

void HeroStatList::addRow(int statType)
{
    const auto* type = StatManager::getStatUIData(statType);
    const float width = view_->getContentSize().width;
    const float left = kSideSpace + rowHeight_;
    // In a view 400 wide with rows 40 high, left is 46 and room 348; the name gets about 216 of it
    // and the value 132.
    const float room = width - left - kSideSpace;
    // The new label isn't in values_ yet, so its size is the index of this row: 0 for the first.
    const auto index = values_.size();

    auto* row = ui::addBox(view_->getInner(), {width, rowHeight_},
                           {.at = ui::at(UIPoint::TopCenter, {0, -rowHeight_ * float(index)}), .name = "statslot"});
    if (index % 2 == 1) row->setBackground(Color::black, kShade.a);
    ui::onTap(row, [statType] { heroes::showStatTooltip(StatManager::getStatUIData(statType)); },
              {.sound = ui::Sound::None, .inList = true});
    // The touch must reach the scroll view too, or a drag that starts on a row wouldn't scroll.
    row->setSwallowTouches(false);

    ui::addPicture(row, type->Icon,
                   {.fit = Size{rowHeight_, rowHeight_} * 0.85f, .at = ui::at(UIPoint::Left, {kSideSpace, 0}), .name = "spIcon"});
    ui::addText(row, dbText(type->StatName),
                {.size = fontSize_,
                 .color = ui::kCaption,
                 .area = {room * kNameShare, rowHeight_},
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::Left, {left, 0}),
                 .name = "lbName"});
    values_[statType] = ui::addText(row, "",
                                    {.size = fontSize_,
                                     .area = {room * (1 - kNameShare), rowHeight_},
                                     .align = AlignX::Right,
                                     .alignY = AlignY::Center,
                                     .at = ui::at(UIPoint::Right, {-kSideSpace, 0}),
                                     .name = "lbValue"});
}

// An arrow is lit if at least half a row is hidden on its side.
void HeroStatList::tellArrows() const
{
    // The inner node's y is negative while rows lie below the view. With 500 inside a view of 300,
    // the top position has y = -200: 200 are hidden below and 500 - 300 - 200 = 0 above.
    const float hiddenBelow = -view_->getInnerPosition().y;
    const float hiddenAbove = view_->getInnerSize().height - view_->getContentSize().height - hiddenBelow;
    arrows_(hiddenAbove >= rowHeight_ / 2, hiddenBelow >= rowHeight_ / 2);
}
