#pragma once

#include "ui/popups/PopupInterface.h"

/// A standard box that is as large as its rows, which are stacked under a title plate on its top edge.
class StackedPopup : public PopupInterface {
protected:
    explicit StackedPopup(float leastWidth);

    void setTitleText(std::string_view title);  ///< an empty title changes nothing

    // Rows, from top to bottom.
    engine::Layout* addRow(engine::Size size);
    engine::Text* addBodyText(std::string_view body, engine::Size area);
    engine::Text* addTipText(std::string_view tip, engine::Size area);  ///< small, at the left edge
    engine::Layout* addButtonRow();

    void uiReload();  ///< call it when all rows are there

private:
    struct Row {
        engine::Node* node;
        UIPoint::ePoint side = UIPoint::TopCenter;
    };

    std::vector<Row> rows_;
    float leastWidth_;
};
