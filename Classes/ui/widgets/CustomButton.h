#pragma once

#include "ui/widgets/CustomUI.h"
#include "ui/widgets/TextureValue.h"

/// The standard button: takes its look from a ButtonLook, and arranges its icon and text again whenever either changes.
class CustomButton : public CustomUI {
public:
    enum class SortUI : std::int16_t {
        MIDDLE = 0,      ///< icon and text together in the middle
        LEFT_RIGHT = 1,  ///< the icon at the left edge, the text at the right
    };

    static CustomButton* create() { return engine::make<CustomButton>(); }

    void initButtonTexture(int look);  ///< 0 changes nothing
    void initButtonTexture(std::string_view picture, Custom::Source source = Custom::Source::Frame);
    void setString(std::string_view text) override;
    void setFontSize(int size) override;
    virtual void setSpriteFrame(std::string_view icon, Custom::Source source = Custom::Source::Frame);
    int getButtonFontSize() const;

    // The arrangement. Spaces and the height are fractions of the button's size.
    void setSortUI(SortUI sort);
    void setHeightPercent(float share);
    void setSprSpace(float x, float y);
    void setTextSpace(float x, float y);
    void ignoreAutoPosition(bool ignore) { ignoresAutoPosition_ = ignore; }
    void autoPositionAndSize(Custom::UI changed);

    engine::Node* createUI(Custom::UI kind, std::string_view file = {}, std::string_view name = {}) override;
    void setUI(Custom::UI kind, std::string_view picture, Custom::Source source = Custom::Source::Frame) override;
    void setUI(Custom::UI kind, std::string_view value, std::string_view name) override;
    void setVisible(Custom::UI kind, bool visible, std::string_view name = {}) override;
    bool isVisible(Custom::UI kind);
    void setContentSize(engine::Size size) override;
    void loadTextureNormal(std::string_view picture, Custom::Source source) override;
    using CustomUI::isVisible, CustomUI::loadTextureNormal, CustomUI::setVisible;

private:
    bool uiOnceSortCheck();
    void autoIconResize();
    void autoSortMiddle();
    void autoSortLeftRight();
    float usableHeight() const { return getContentSize().height * heightPercent_; }

    int look_ = 0;
    bool ignoresAutoPosition_ = false;
    bool hasIcon_ = false;
    bool hasText_ = false;
    SortUI sort_ = SortUI::LEFT_RIGHT;
    engine::Vec2 iconSpace_{0.04f, 0};  // clear of the rounded rim
    engine::Vec2 textSpace_{0.08f, 0};
    float heightPercent_ = 0.8f;
};
