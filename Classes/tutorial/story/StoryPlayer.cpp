/*
 * Runs a story as a queue of skeleton animations, leaving it to the derived class when the next
 * one starts. loadStory() fills the queue and connects the skeleton's events and completions to
 * onStoryEvent() and onPieceComplete(), and playNextPiece() takes one name off the front. The flag
 * closed_ ends it all: once it is set, delayed steps and skeleton callbacks are dropped. close()
 * sets it and reports the end, whereas onExit() sets it without reporting.
 */
#include "tutorial/story/StoryPlayer.h"

#include "app/AudioManager.h"
#include "app/FinderLocaleManager.h"
#include "app/GameController.h"
#include "battle/characters/AtlasComponent.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "foundation/FindComponent.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/overlays/KorvoScreenFrameComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr std::string_view kSheets[] = {
    "res/dev/tutorial/sheet_tutorial.plist",
    "res/dev/ui/common/sheet_common_icon.plist",
    "res/dev/ui/common/sheet_common_base.plist",
};
constexpr std::string_view kStoryKey = "TutorialAnimMain";
constexpr float kTextSize = 30;
constexpr float kTextWidth = 610;

}  // namespace

bool StoryPlayer::init()
{
    if (!UIAnimPanel::init()) return false;
    setContentSize(UIController::getInstance()->getMenuUISize());
    setClipping(true);  // figures wait outside the picture
    auto* atlas = FindComponent::find<AtlasComponent>(this, "AtlasComponent");
    for (const auto sheet : kSheets) atlas->addAtlas(sheet);
    // The low order puts this touch shield behind the story, which has order -1, and behind the
    // buttons.
    ui::addBox(this, getContentSize(), {.shields = true, .order = -100});
    return true;
}

void StoryPlayer::onExit()
{
    // Comes first so that nothing still pending can act on a layer that is leaving, and so that a
    // later close() doesn't report an end.
    closed_ = true;
    if (GameController::getInstance()->isClosing()) return;
    stopActions();
    stopBGM();
}

void StoryPlayer::close()
{
    // The exchange tests and sets in one step, so a second call, even one made from within
    // tellEnd(), returns here.
    if (std::exchange(closed_, true)) return;
    if (skipButton_) skipButton_->setVisible(false);
    if (story_) story_->runAction(fadeOut(kFadeSeconds));
    // The removal waits as long as the fade lasts. tellEnd() below doesn't wait, so its receiver
    // runs while the layer is still in the scene.
    runAction(sequence({wait(kFadeSeconds), call([this] { UIController::getInstance()->removeMenuUI(this); })}));
    tellEnd();
}

void StoryPlayer::after(float seconds, Callback<void()> step)
{
    runAction(sequence({wait(seconds), call([this, step] {
                            // Tested when the time is up, not when the step is scheduled, because
                            // the story may close in between.
                            if (!closed_) step();
                        })}));
}

CustomUI* StoryPlayer::createSkipButton()
{
    skipButton_ = CustomUI::create();
    skipButton_->setName("btn_story_skip");
    skipButton_->setFitsPicture(false);
    skipButton_->setContentSize({200, 100});
    skipButton_->setIcon("res/dev/tutorial/img/icon_cartoon_skip.png");
    skipButton_->setPoint(Custom::UI::ICON, UIPoint::Right, {-0.02f, 0});
    ui::add(this, skipButton_, ui::at(UIPoint::TopRight, {0, -44}), UIOrder::Topmost);  // below the resource bar
    ui::onTap(skipButton_, [this] { skip(); }, {.sound = ui::Sound::Skip});
    return skipButton_;
}

// --- Pieces

void StoryPlayer::loadStory(std::string_view folder, std::string textTable)
{
    textTable_ = std::move(textTable);
    // Without a skeleton the queue stays empty, so hasPieces() is how the derived classes notice
    // that there is nothing to play.
    story_ = folder.empty() || folder == "none" ? nullptr : loadAnimation(folder, kStoryKey);
    if (!story_) return;

    KorvoScreenFrameComponent::followDusk(story_);
    story_->setOrder(-1);
    story_->setVisible(false);
    story_->setCascadeOpacity(true);  // its texts fade with it
    // The order of the animations in the skeleton's data is the order of the story.
    for (const auto& animation : story_->getData().animations) pieces_.push_back(animation.name);
    animEventCallback(kStoryKey, [this](const std::string&, const SkeletonEvent& event) {
        if (!closed_) onStoryEvent(event);
    });
    animCompleteCallback(kStoryKey, [this](const std::string&, const Playback&) {
        if (!closed_) onPieceComplete();
    });
}

Playback StoryPlayer::playNextPiece()
{
    // The queue must not be empty, so callers check hasPieces() first. The name is moved out
    // because pop_front() destroys the element.
    const std::string piece = std::move(pieces_.front());
    pieces_.pop_front();
    return playAnimation(piece, false, kStoryKey);
}

// --- Texts

void StoryPlayer::createSpineText(const SkeletonEvent& event)
{
    const std::string& key = event.text;
    // The key names both the bone that gives the position and the entry in the text table. A text
    // already open is kept, and a key without a bone is ignored.
    if (texts_.contains(key) || !story_->hasBone(key)) return;

    const auto language =
        m_language == kLanguageInUse ? LanguageManager::getInstance()->getLanguage() : LanguageManager::LanguageType(m_language);
    // The event's number chooses the colour: 0 gives white with an outline of 2, anything else
    // black without one. Its real value is the text size, but below 1 it falls back to 30, so 0
    // gives 30 and 42 gives 42.
    const bool isBlack = event.number != 0;
    const BonePose bone = story_->getBone(key);
    texts_[key] = ui::addText(story_, FinderLocaleManager::getInstance()->getStringByLanguage(textTable_, key, language),
                              {.size = event.real < 1 ? kTextSize : event.real,
                               .color = isBlack ? Color::black : Color::white,
                               .outline = isBlack ? 0.f : 2.f,
                               .area = {kTextWidth, 0},
                               .align = AlignX::Center,
                               .at = ui::at({bone.x, bone.y}),
                               .name = key});
}

void StoryPlayer::deleteSpineText(const std::string& key)
{
    // For an unknown key extract() returns an empty handle, so closing a text twice does no harm.
    if (const auto text = texts_.extract(key)) text.mapped()->remove();
}

void StoryPlayer::clearSpineText()
{
    for (const auto& [key, text] : std::exchange(texts_, {})) text->remove();
}

// --- Music

void StoryPlayer::playBGM(const std::string& name)
{
    auto* audio = AudioManager::getInstance();
    audio->stopBGM();
    audio->setFade(1, audio->getVolume(AudioManager::SoundType::Music));
    // An empty name or "none" leaves the silence that stopBGM() made above.
    if (!name.empty() && name != "none") audio->playBGM(name, true);
    audio->resume();
}

void StoryPlayer::stopBGM()
{
    auto* audio = AudioManager::getInstance();
    audio->stopBGM();
    audio->stopSound();
    // In a play scene the stage's own music has to be started again, since the story's music
    // replaced it.
    if (KorvoSceneController::getInstance()->IsPlayScene()) audio->playBGM(StageController::getInstance()->getBGM(), true);
}
