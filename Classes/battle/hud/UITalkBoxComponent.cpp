/*
 * Shows the wisp's tips one at a time in a loop made of actions. setTalkBox picks a line and pops
 * the bubble up, showTalkBox gives time to read or scrolls, hideTalkBox ends the tip, and
 * setTalkBoxIn shrinks the bubble and waits before the next round. Each step is called by an
 * action of the bubble or of its text, so stopping both ends the loop. showing_ is true from the
 * pop-up until the bubble begins to shrink.
 */
#include "battle/hud/UITalkBoxComponent.h"

#include "app/FinderLocaleManager.h"
#include "app/GameController.h"
#include "app/PlayerPrefs.h"
#include "battle/hud/UIWispComponent.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "engine/action/Actions.h"
#include "engine/core/Random.h"
#include "engine/ui/ImageView.h"
#include "foundation/FindComponent.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<UITalkBoxComponent> componentClass("UITalkBoxComponent");

constexpr int kOrder = 6000;
constexpr float kWidth = 390;
constexpr Vec2 kFromMiddle{40, 298};  // doesn't cover the damage panel, the fever bar or the side buttons
constexpr Color kInk{70, 42, 22};
constexpr float kFaceWidth = 82;
// What the face and a margin leave of the bubble: 390 - 82 - 12 makes 296 points.
constexpr Size kWindow{kWidth - kFaceWidth - 12, 88};
constexpr float kAboveTail = 8;
constexpr float kReadingSeconds = 3;
constexpr float kScrollSpeed = 100;  // points a second
// In seconds. It is also how long a tip waits before it tries again while play is held or a popup
// is open.
constexpr int kShortestPause = 5;
constexpr int kBeginnersLines = 0;
constexpr int kBeginnersZones = 2;  // the other lines mention the wagon, which is unlocked next

}  // namespace

void UITalkBoxComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void UITalkBoxComponent::createUI()
{
    bubble_ = ImageView::create("res/dev/ui/common/base/img/img_zhujiem_npc_tips.png");
    bubble_->setName("TalkBox");
    bubble_->setSlices({80, 30, 1, 1});
    bubble_->setContentSize({kWidth, bubble_->getPictureSize().height});
    bubble_->setVisible(false);
    UIController::getInstance()->addGameUI(bubble_, kOrder);
    ui::place(bubble_, ui::at(UIPoint::Center, kFromMiddle));
    // Only hides the bubble. The actions run on, so the next tip comes when it would have come
    // anyway.
    ui::onTap(bubble_, [this] { bubble_->setVisible(false); }, {.sound = ui::Sound::None});

    ui::addPicture(bubble_, "res/dev/ui/common/icon/img/icon_spirit_01.png", {.at = ui::at(UIPoint::Left, {8, kAboveTail})});
    // Clips, so that a scrolling line disappears at the window's edge instead of running across
    // the face.
    auto* window = ui::addBox(bubble_, kWindow, {.clips = true, .at = ui::at(UIPoint::Left, {kFaceWidth - 6, kAboveTail})});
    line_ = ui::addText(window, "", {.size = 20, .color = kInk, .outline = 0, .align = AlignX::Center, .name = "TalkLine"});
}

void UITalkBoxComponent::start()
{
    if (PlayerPrefs::getInstance()->getForKey("show.wisp.tip", true)) setTalkBox();
}

void UITalkBoxComponent::stop()
{
    showing_ = false;
    bubble_->setVisible(false);
    bubble_->stopActions();
    // Also stops the line's own actions, which would otherwise reach hideTalkBox and set the loop
    // going again.
    setLine("");
}

void UITalkBoxComponent::setVisible(bool allowed)
{
    allowed_ = allowed;
    bubble_->setVisible(allowed && showing_);
}

// Never the same line twice in a row.
std::string UITalkBoxComponent::getTalkBoxString()
{
    const bool isBeginner = StageController::getInstance()->getHighZoneNum() <= kBeginnersZones;
    const int playType = isBeginner ? kBeginnersLines : int(PlayMode::getPlayTypeByModeType(PlayMode::getModeType()));
    // Without a row for this play type the lines loaded before stay in use. If there were none,
    // the check of TextLimit returns an empty string.
    if (const auto* lines = DB::table<DB::TalkBoxDB>().find(playType)) lines_ = *lines;
    if (lines_.TextLimit < 1) return {};
    const int drawn = sharedRandom().integer(1, lines_.TextLimit);
    // A repeated draw moves on to the next line and wraps at the end: of 5 lines, 3 becomes 4 and
    // 5 becomes 1. A single line does repeat, as 1 % 1 + 1 is 1.
    lastLine_ = drawn == lastLine_ ? drawn % lines_.TextLimit + 1 : drawn;
    // The key is the row's TextJson and the number padded to four digits, so "tip" and 7 give
    // "tip_0007".
    const std::string* line =
        FinderLocaleManager::getInstance()->getFile("%s_talkbox.json").find(format("%s_%04d", lines_.TextJson, lastLine_));
    return line ? *line : std::string();
}

void UITalkBoxComponent::setTalkBox()
{
    if (showing_ || !allowed_) return;
    // Waits, because the wisp may be explaining something there itself, for example how to help in the running fight.
    if (GameController::getInstance()->isPlayHeld() || UIController::getInstance()->hasPopups()) return setTalkBoxIn(kShortestPause);
    const std::string line = getTalkBoxString();
    if (line.empty()) return;
    showing_ = true;
    setLine(line);
    line_->setVisible(false);
    if (auto* wisp = UIWispComponent::find()) wisp->playWispAnimation("chat", false);

    // When start is called during a pause, this drops the waiting action, so that two loops never
    // run side by side.
    bubble_->stopActions();
    bubble_->setScale(0);
    bubble_->setVisible(true);
    bubble_->runAction(
        sequence({CustomActionManager::createScaleInOutAction(0.25f, 1.2f, 0.1f, 1, 0), call([line = line_] { line->setVisible(true); }),
                  wait(kReadingSeconds), call(ifAlive(this, [this] { showTalkBox(); }))}));
}

void UITalkBoxComponent::showTalkBox()
{
    const float width = line_->getContentSize().width;
    Action* rest = width > kWindow.width ? moveBy(width / kScrollSpeed, {-width, 0}) : wait(kReadingSeconds);
    line_->runAction(sequence({rest, call(ifAlive(this, [this] { hideTalkBox(); }))}));
}

void UITalkBoxComponent::hideTalkBox()
{
    // Cleared before the pause, or the setTalkBox at its end would return at once.
    showing_ = false;
    // With a TextRand of 10 the pause lasts between 5 and 15 seconds.
    setTalkBoxIn(kShortestPause + sharedRandom().integer(0, lines_.TextRand));
}

void UITalkBoxComponent::setTalkBoxIn(int seconds)
{
    bubble_->stopActions();
    bubble_->runAction(sequence({scaleTo(0.2f, 0), hide(), wait(float(seconds)), call(ifAlive(this, [this] { setTalkBox(); }))}));
}

// The line wraps. If it is too long for that, it stays in one row and scrolls.
void UITalkBoxComponent::setLine(std::string_view line)
{
    line_->stopActions();
    // Set anew each time, because a long line before may have cleared it. The height of 0 leaves
    // the wrapped text free to grow, so its real height can be compared with the window.
    line_->setArea({kWindow.width, 0});
    line_->setString(line);
    const bool fits = line_->getContentSize().height <= kWindow.height;
    if (!fits) line_->setArea({});
    ui::place(line_, fits ? UIPoint::Center : UIPoint::Left);
}
