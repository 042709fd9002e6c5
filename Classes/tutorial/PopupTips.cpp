/*
 * Fills a help popup from a map and fits its height to the text. setData() writes the content
 * first, because the label's own height is the default for the body, and then updateHeight()
 * stretches the label, its panel and the box together. Global Lua functions are called after the
 * text and after the height are set.
 */
#include "tutorial/PopupTips.h"

#include "app/GameController.h"
#include "foundation/VMHelper.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupTips> popupClass("PopupTips");

constexpr float kHighestBody = 900;
constexpr float kAroundBody = 130;

}  // namespace

void PopupTips::createUI()
{
    onTap("btn_close", [this] { closePopup(); });
    onTap("content", [this] { closePopup(); });
}

void PopupTips::setData(const Payload& data)
{
    const auto* tip = data.as<const ValueMap>();
    if (!tip) return;
    const std::string content = VMHelper::getString(*tip, "content");
    auto* body = writeText("lbl_content", "");
    body->setMarkedText(content);
    GameController::callLuaGlobalFunc("PopupTips_createText", getLayoutRoot(), content);

    // Without a height the body is as high as its text.
    const float height = std::min(VMHelper::getFloat(*tip, "height", body->getContentSize().height), kHighestBody);
    // A text 400 high without a given height yields 400 and a box of 530; a given height of 1200
    // is cut to 900, with a box of 1030.
    updateHeight(height);
    GameController::callLuaGlobalFunc("PopupTips_updateHeight", getLayoutRoot(), height);
    writeText("lbl_title", VMHelper::getString(*tip, "title"));
}

void PopupTips::updateHeight(float height)
{
    const auto resize = [](Node* node, float to) { node->setContentSize({node->getContentSize().width, to}); };
    auto* body = part<Text>("lbl_content");
    body->setArea({body->getArea().width, height});
    resize(part("content"), height);
    resize(getBox(), height + kAroundBody);
    // The head is placed after the resizing, since the top edge has moved.
    ui::place(part("head"), UIPoint::TopCenter);
}
