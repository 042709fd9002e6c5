#pragma once

#include "ui/popups/PopupInterface.h"

#include <vector>

/// The small card about an item or a stat: an icon with a title, lines of text, a note and a button, each only if it is given.
/// It is as large as its content. PopupCreator::createTooltip() fills and shows one.
class PopupTooltip : public PopupInterface {
public:
    static constexpr std::string_view kItemUsedEvent = "rec.http.msg.list12003";  ///< closes it

    static PopupTooltip* create() { return engine::make<PopupTooltip>(); }
    PopupTooltip();

    // Font size 0 is the standard size, or the one that the text already has.
    void setTitle(std::string_view icon, Custom::Source iconKind, std::string_view title, float fontSize = 0);
    void setTitle(CustomUI* title);  ///< a ready-made widget; if there is a title already, that one stays
    void addBodyText(std::string_view line, float fontSize = 0);
    void clearBodyText();
    void setBottomText(std::string_view note, float fontSize = 0);
    void setBottomButtonText(std::string_view caption, Done tapped, float fontSize = 0);  ///< a tap leaves the tooltip open
    void show();
    using PopupInterface::show;

    // Also for an open tooltip.
    void setTitleTextColor(engine::Color color);
    void setTitleFontSize(int size);
    void setTitleIconScale(float factor);
    void setBodyFontSize(float size);
    void setBottomFontSize(float size);
    void uiReload();

    bool init() override;

protected:
    void createUI() override;
    void setAction() override;

private:
    /// A text with its original font size, so that every layout can start from it.
    struct Line {
        engine::Text* label = nullptr;
        float fontSize = 0;
    };

    void scaleTitleIcon(float factor);
    float resizeTitleContainer();  ///< both return by how many points their font had to shrink
    float resizeBodyContainer();
    void resizeBottomContainer(float shrunkBy);
    void uiReloadContentSize();
    void uiRelaodPosition();
    std::vector<engine::Layout*> getSections() const;

    engine::Layout* titleRow_ = nullptr;
    CustomUI* title_ = nullptr;
    engine::Layout* body_ = nullptr;
    std::vector<Line> lines_;
    engine::Layout* bottom_ = nullptr;
    Line note_{nullptr, 18};
    engine::Button* button_ = nullptr;
    engine::Text* caption_ = nullptr;
};
