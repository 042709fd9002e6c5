#pragma once

#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"

namespace DB::Struct {
struct ContentData;
}
namespace engine {
class Sprite;
class Text;
}  // namespace engine

/// The card that tells which content opens next, and at which zone. A tap opens the adventure pass.
class UINextContentNoticeComponent : public UIComponentBase {
public:
    static UINextContentNoticeComponent* create() { return engine::make<UINextContentNoticeComponent>(); }

    void showNextContentNotice(const DB::Struct::ContentData* content);  ///< null if everything is open
    void setVisible(bool visible);                                       ///< it stays hidden without a content
    void setPosition(engine::Vec2 bottomLeft);

    void onAdd() override;

protected:
    void createUI() override;

private:
    int zone_ = 0;  ///< of the content shown; 0 if there is none
    bool wanted_ = true;
    engine::Weak<engine::Node> card_;
    engine::Sprite* picture_ = nullptr;
    engine::Text* zoneLabel_ = nullptr;
};
