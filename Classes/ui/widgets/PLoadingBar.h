#pragma once

#include "engine/scene/Node.h"
#include "ui/UIPoint.h"

#include <string_view>

namespace engine {
class ImageView;
class LoadingBar;
class Text;
}  // namespace engine

/// The progress bar: a fill in a trough, a second fill that flashes on a gain, and two single-line texts, placed relative to the trough.
class PLoadingBar : public engine::Node {
public:
    static PLoadingBar* create() { return engine::make<PLoadingBar>(); }
    bool init() override;

    /// Without a background the bar is bare, without a bar it is hidden, and without an effect it keeps the present one. Empties both
    /// texts.
    void setLoadingBar(std::string_view background, std::string_view bar, std::string_view effect = {});
    void setPercent(float percent);  ///< from now on the fills are stretched plainly, not in slices
    void setTitleLoadingBarText(std::string_view text, UIPoint::ePoint point = UIPoint::Center, engine::Vec2 offset = {});
    void setLoadingBarText(std::string_view text, UIPoint::ePoint point = UIPoint::Center, engine::Vec2 offset = {});
    void setTextFontSize(float size);
    void actionLoadingBar(bool flash, bool tintText);  ///< marks a gain

    void loadLoadingBarBGTexture(std::string_view picture);
    void loadLoadingBarTexture(std::string_view picture);
    void loadLoadingBarEffectTexture(std::string_view picture);
    void setLoadingBarContentSize(engine::Size size);
    void setCapInsets(engine::Rect middle);
    void setAnchorPoint(engine::Vec2 anchor) override;  ///< the anchor of the trough, which is at the node's position; its middle at first
    void relaodBarPosition();

    engine::ImageView* getBackground() const { return background_; }

private:
    void showText(engine::Text* label, std::string_view text, UIPoint::ePoint point, engine::Vec2 offset);

    engine::ImageView* background_ = nullptr;
    engine::LoadingBar* bar_ = nullptr;
    engine::LoadingBar* effect_ = nullptr;
    engine::Text* title_ = nullptr;
    engine::Text* barText_ = nullptr;
};
