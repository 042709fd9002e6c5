#pragma once

#include "engine/scene/Node.h"

#include <string_view>

namespace engine {
class Sprite;
}

/// The badge of a hero or monster: its class's icon on its element's colour, and the element's sign for colour-blind players.
/// The node itself has no size.
class CharElementType : public engine::Node {
public:
    static CharElementType* create() { return engine::make<CharElementType>(); }
    bool init() override;

    void setElementType(int element, int heroClass);  ///< class 0 shows none

    // The plate under the icons.
    void setUIAnchor(engine::Vec2 anchor);
    void setUIPosition(engine::Vec2 position);
    void setBg(std::string_view picture);
    void setBGVisible(bool visible);
    engine::Size getBGContentSize() const;

private:
    engine::Sprite* background_ = nullptr;
    engine::Sprite* elementIcon_ = nullptr;
    engine::Sprite* classIcon_ = nullptr;
    engine::Sprite* elementSign_ = nullptr;
};
