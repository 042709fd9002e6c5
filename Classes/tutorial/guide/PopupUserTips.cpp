/*
 * Shows a help page as a darkened screen with clear areas and bars of text. createUI() makes two
 * lasting boxes, one for the shade and one for the bars, and showPage() empties and refills both,
 * so pages can follow each other in the same popup. Closing claims the reward for the content of
 * the last page shown.
 */
#include "tutorial/guide/PopupUserTips.h"

#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "engine/graphics/Canvas.h"
#include "engine/graphics/Shapes.h"
#include "tutorial/TutorialManager.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupUserTips> popupClass("PopupUserTips");

constexpr int kDarkness = 200;
constexpr unsigned kSourceAlpha = 770;
constexpr float kBarHeight = 52;
constexpr Color kInk{60, 36, 16};

/// Where its picture is transparent, it makes the canvas transparent too.
Node* createCutOut(const Rect& rect)
{
    auto* hole = Sprite::create("res/dev/ui/common/clipping/img/img_zhiyin_zhezhao.png");
    ui::setSlices(hole, rect.size());
    hole->setOpacity(133);
    hole->setAnchorPoint({0, 0});
    hole->setPosition(rect.x, rect.y);
    hole->setBlend(kSourceAlpha, kSourceAlpha);
    return hole;
}

}  // namespace

void PopupUserTips::createUI()
{
    reachBands(*onTap("layout_close", [this] { closePopup(); }));
    // The negative order keeps the shade behind the popup's other parts.
    shade_ = ui::addBox(getRootWidget(), getContentSize(), {.order = -1});
    page_ = ui::addBox(getArea(), getContentSize());
    addVeil(shade_, kDarkness / 255.f);
}

void PopupUserTips::showPage(int contentId, const UserTipsController::Page& page)
{
    contentId_ = contentId;
    shade_->removeAll();
    page_->removeAll();
    const Size screen = getContentSize();

    // The dark fill has to be first in the list, because the cut-outs change what is already
    // painted on the canvas. Its anchor is set to the corner to match theirs.
    std::vector<Node*> shade{Fill::create(screen, Color::black, kDarkness)};
    shade.front()->setAnchorPoint({0, 0});
    std::ranges::transform(page.cutOuts, std::back_inserter(shade), createCutOut);
    ui::add(shade_, Canvas::create(screen.width, screen.height))->paint(shade);

    for (const auto& [y, words] : page.bars) {
        auto* bar =
            ui::addPicture(page_, "res/dev/ui/common/base/img/usertips_textbg.png",
                           {.size = {screen.width, kBarHeight}, .border = 16, .at = ui::at({screen.width / 2, y}), .name = "tipsbg"});
        // The text area is 4 lower than the bar, 48 of 52, and 30 narrower than the screen.
        ui::addText(bar, text(words),
                    {.size = 20,
                     .color = kInk,
                     .outline = 0,
                     .area = {screen.width - 30, kBarHeight - 4},
                     .align = AlignX::Center,
                     .alignY = AlignY::Center});
    }
}

void PopupUserTips::onExit()
{
    PopupInterface::onExit();
    // Leaving the scene without closing the popup claims nothing. The tip may be null here, which
    // rewardTip() ignores.
    if (isClosing()) TutorialManager::getInstance()->rewardTip(DB::table<DB::GameContentDB>().getTip(contentId_));
}
