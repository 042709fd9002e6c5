#include "smith/forge/ContainerCardDraw.h"

#include "items/data/Items.h"
#include "shop/screens/draw/ContainerShopCardDraw.h"
#include "ui/Screen.h"
#include "ui/Shade.h"

using namespace engine;

namespace {

constexpr int kBackdropOpacity = 242;

}  // namespace

ContainerCardDraw* ContainerCardDraw::create(Size size, const Kinds& pieces, Callback<void()> completed)
{
    std::vector<DrawnItem> cards;
    for (const auto* kind : pieces) cards.push_back({kind->Id, ItemCategory::Equipment, kind->BasicGrade, true});

    auto* reveal = make<ContainerCardDraw>();
    reveal->setContentSize(size);
    reveal->isEmpty_ = cards.empty();
    ui::addShade(reveal);
    reveal->board_ = ui::add(reveal, ContainerShopCardDraw::create(size, ui::Sound::Skip));
    reveal->board_->start(cards);
    reveal->board_->onComplete = [reveal, completed] {
        reveal->setBackground(Color::black, kBackdropOpacity);
        completed();
    };
    return reveal;
}

void ContainerCardDraw::actionCardLayout()
{
    setBackground(Color::black, kBackdropOpacity);
    isEmpty_ ? board_->skipCardSlots() : board_->playAction();
}

bool ContainerCardDraw::IsEnabledSkip() const { return board_->IsEnabledSkip(); }

void ContainerCardDraw::skip()
{
    if (!IsEnabledSkip()) return;
    ui::play(ui::Sound::Skip);
    board_->skipCardSlots();
}
