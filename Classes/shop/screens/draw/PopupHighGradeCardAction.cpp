/*
 * Plays a queue of full-screen hero entrances. Heroes become hidden panels in the order they are
 * added, and current_ counts those already started; startAction hides the previous one, starts the
 * next, and closes the popup when none is left. A tap or the optional pause moves the queue on,
 * but not while an entrance is playing. The queue is filled in one go by open, or hero by hero
 * through the popup's data.
 */
#include "shop/screens/draw/PopupHighGradeCardAction.h"

#include "app/AudioManager.h"
#include "engine/action/Actions.h"
#include "hero/model/Heroes.h"
#include "items/data/Items.h"
#include "shop/screens/draw/RevealPanel.h"
#include "ui/Shade.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/TapHint.h"

using namespace engine;
using HeroRow = DB::Struct::Hero::BasicData;

namespace {

constexpr std::string_view kName = "PopupHighGradeCardAction";
const PopupClass<PopupHighGradeCardAction> popupClass(kName);

constexpr Vec2 kCardPlace{0.5f, 0.55f};  // in fractions of the screen
constexpr int kPauseTag = 1;

void setMusicVolume(float volume) { AudioManager::getInstance()->setVolume(AudioManager::SoundType::Music, volume); }

}  // namespace

/// One hero's entrance: a line in the dark, and then the card in a burst of light.
class HighGradeCardAction : public RevealPanel {
public:
    // Builds the whole entrance in advance but leaves it hidden; nothing shows until start is
    // called.
    void setData(const HeroRow& hero, Size size)
    {
        setContentSize(size);
        setBlackBackGround(255);
        ui::addShade(this);
        setVisible(false);

        entrance_ = ui::addText(this, descriptText(hero.TextShow),
                                {.size = 30,
                                 .area = {size.width * 0.95f, size.height / 2},
                                 .align = AlignX::Center,
                                 .alignY = AlignY::Center,
                                 .order = 1,
                                 .name = "CharText"});
        entrance_->setOpacity(0);

        holder_ = ui::addBox(this, size, {.order = kArrivalOrder});
        holder_->setVisible(false);
        auto* card = ui::add(holder_, CardSlot::create(), ui::atShare(kCardPlace));
        card->setData(&hero, true);
        card->setScale(1.9f);
        card->enabledButton(false);
        auto* bar =
            ui::addPicture(holder_, "res/dev/ui/common/base/img/img_bg_ressult_01.png",
                           {.size = {720, 170}, .border = 0, .at = ui::atShare(Vec2{0.5f, 0.125f}, {0.5f, 0}), .name = "CharTextBG"});
        ui::addText(bar, descriptText(hero.TextTalk),
                    {.size = 32, .area = {560, 140}, .align = AlignX::Center, .alignY = AlignY::Center, .name = "CharText2"});

        // The same point as the card's place above, as a position instead of fractions: (350, 550)
        // on a panel of 700 by 1000.
        createReveal({size.width * kCardPlace.x, size.height * kCardPlace.y});
    }

    void start(Callback<void()> ended)
    {
        setVisible(true);
        // The line waits 0.5 s, fades in for 1 s and stays for 1 s, so the card comes after 2.5 s.
        // The callback is copied into the action, which runs long after start has returned.
        entrance_->runAction(sequence({wait(0.5f), fadeIn(1), wait(1), hide(), call([this, ended] { showCharCard(ended); })}));
    }

private:
    void showCharCard(const Callback<void()>& ended)
    {
        holder_->setVisible(true);
        playReveal(ended);
    }

    Node* entrance_ = nullptr;
    Node* holder_ = nullptr;
};

PopupHighGradeCardAction* PopupHighGradeCardAction::open(const std::vector<DrawnItem>& heroes, int order)
{
    if (heroes.empty()) return nullptr;
    // Created without data, so setData adds nothing and the whole list is in place before the
    // first entrance starts.
    auto* popup = dynamic_cast<PopupHighGradeCardAction*>(PopupCreator::createPopup(kName, {}, order));
    if (!popup || !popup->isOnScene()) return nullptr;
    for (const DrawnItem& hero : heroes) popup->addData(hero);
    popup->startAction();
    // If none of the heroes was known, startAction has just closed the popup, and the caller must
    // not get it.
    return popup->isClosing() ? nullptr : popup;
}

std::vector<DrawnItem> PopupHighGradeCardAction::heroesIn(const RewardList& rewards)
{
    std::vector<DrawnItem> heroes;
    for (const auto& reward : rewards.entries()) {
        const auto* hero = heroes::find(reward.ItemId);
        if (reward.ItemCategory == ItemCategory::Hero && hero)
            heroes.push_back({reward.ItemId, ItemCategory::Hero, hero->BasicData->BasicGrade, !hero->isOwned()});
    }
    // Counted before the filter: a single new hero stays even if it is common, but of two new
    // common heroes neither does.
    const bool isAlone = heroes.size() == 1;
    std::erase_if(heroes, [=](const DrawnItem& hero) { return !hero.isRareHero() && !(isAlone && hero.IsNew); });
    return heroes;
}

void PopupHighGradeCardAction::createUI()
{
    hint_ = ui::addTapHint(getArea(), text("ui_0074_03"), 0.06f, UIOrder::Topmost);
    hint_->setVisible(false);
    addTouchEventListener([this](Widget*, Widget::Phase phase) {
        // Taps during an entrance are dropped, not saved for later.
        if (phase != Widget::Phase::Ended || playing_) return;
        // All panels were shown, so this tap is the one that closes the popup.
        if (current_ == panels_.size()) ui::play(ui::Sound::Tap);
        startAction();
    });
}

void PopupHighGradeCardAction::setData(const Payload& data)
{
    const auto* hero = data.as<const DrawnItem>();
    if (!hero) return;
    addData(*hero);
    if (panels_.empty())
        runAction(call([this] { closeNow(); }));  // later, because its opener has yet to set the exit event
    else
        startAction();
}

void PopupHighGradeCardAction::addData(const DrawnItem& hero)
{
    // An unknown hero gets no panel, so panels_ can be shorter than the list that was passed in.
    const auto* record = heroes::find(hero.ItemId);
    if (!record) return;
    auto* panel = panels_.emplace_back(ui::add(getArea(), make<HighGradeCardAction>()));
    panel->setData(*record->BasicData, getArea()->getContentSize());
}

void PopupHighGradeCardAction::startAction()
{
    // A tap can come before the pause is over. Without this, the pending timer would still fire
    // and cut the next entrance short.
    stopAction(kPauseTag);
    // With two panels, the first call starts panel 0 and leaves current_ at 1, the second hides
    // panel 0 and starts panel 1, and the third finds current_ at 2 and closes.
    if (current_ == panels_.size()) return closeNow();
    if (current_ > 0) panels_[current_ - 1]->setVisible(false);
    playing_ = true;
    hint_->setVisible(false);
    panels_[current_++]->start([this] {
        playing_ = false;
        hint_->setVisible(true);
        if (pause_ > 0) runAction(sequence({wait(pause_), call([this] { startAction(); })}), kPauseTag);
    });
}

// Pairs with onExit, so the music is silent for as long as the popup is on the scene, whichever
// way it closes.
void PopupHighGradeCardAction::onEnter()
{
    PopupInterface::onEnter();
    setMusicVolume(0);
}

void PopupHighGradeCardAction::onExit()
{
    setMusicVolume(1);
    PopupInterface::onExit();
}
