#pragma once

#include "battle/hud/TalkBoxDB.h"
#include "foundation/UIComponentBase.h"

#include <string>

namespace engine {
class ImageView;
class Text;
}  // namespace engine

/// The wisp's chatter: now and then a bubble pops up with a tip, and shrinks away.
class UITalkBoxComponent : public UIComponentBase {
public:
    void start();  ///< shows a bubble at once, unless there is one or the player has switched them off
    void stop();
    void setVisible(bool allowed);

    void onAdd() override;

protected:
    void createUI() override;

private:
    std::string getTalkBoxString();
    void setTalkBox();
    void setTalkBoxIn(int seconds);
    void showTalkBox();
    void hideTalkBox();
    void setLine(std::string_view line);

    DB::Struct::TalkBoxData lines_;
    engine::Hold<engine::ImageView> bubble_;
    engine::Text* line_ = nullptr;
    int lastLine_ = 0;
    bool showing_ = false;
    bool allowed_ = true;
};
