#pragma once

#include "engine/graphics/Sprite.h"

#include <vector>

/// A picker: its face shows the chosen item, and a tray with all items unrolls to the right of it.
/// It takes no touches itself: its owner passes points to inBounds() and then calls open() or close(). Nothing uses it yet.
class TraySlider : public engine::Node {
public:
    struct Colors {
        engine::ColorF face, faceBorder, tray, trayBorder, handle, handleBorder;
    };

    static TraySlider* create() { return engine::make<TraySlider>(); }  ///< an empty one
    static TraySlider* createWithSpritesRectAndColors(const std::vector<engine::Sprite*>& items, engine::Rect face, const Colors& colors);

    bool inBounds(engine::Vec2 point);  ///< in its own space; a point inside also marks its cell
    void open();
    void close();  ///< the item in the marked cell becomes the chosen one
    bool isOpen() const { return open_; }
    bool moving() const { return moving_; }
    int getSelected() const { return cell_ - 1; }  ///< -1 before the first choice

    void scaleSprite(engine::Sprite* sprite) const;  ///< to fit into a cell

private:
    void initWithSpritesRectAndColors(const std::vector<engine::Sprite*>& items, engine::Rect face, const Colors& colors);
    void showItems();
    void choose();
    void rollIn();
    float trayWidth() const { return rect_.width * float(items_.size()); }

    bool open_ = false;
    bool moving_ = false;
    int cell_ = 0;  // 0 is the face, the items count from 1
    int previousCell_ = 0;
    engine::Rect rect_;
    std::vector<engine::Sprite*> items_;
    engine::Node* tray_ = nullptr;
    engine::Node* handle_ = nullptr;
    engine::Sprite* arrow_ = nullptr;
    engine::Sprite* chosen_ = nullptr;
};
