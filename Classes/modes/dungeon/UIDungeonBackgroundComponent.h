#pragma once

#include "foundation/UIComponentBase.h"

#include <string>

class UIAnimPanel;
namespace engine {
class Skeleton;
class Sprite;
}  // namespace engine

/// The background of a dungeon, the tower or the world boss: a picture or a skeleton. It is ready once it has either.
class UIDungeonBackgroundComponent : public UIComponentBase {
public:
    void setBackground(std::string_view picture);      ///< a name below "res/local/sprite/bg_mode/", or a full path; empty for none
    void setBackgroundSpine(std::string_view folder);  ///< only the first background counts

    static std::string getPicturePath(std::string_view picture);

    // Without a skeleton these do nothing.
    void playBackgroundAnim(std::string_view animation, bool loop);
    void stopBackgroundAnim();
    engine::Skeleton* getAnimation() const;
    void openAnimCallback(engine::Callback<void()> opened) { opened_ = std::move(opened); }  ///< at the end of "open_01" to "open_05"

protected:
    void createUI() override {}

private:
    void createBackground();
    void show();

    UIAnimPanel* panel_ = nullptr;
    engine::Sprite* picture_ = nullptr;
    std::string picturePath_;
    engine::Callback<void()> opened_;
    bool reported_ = false;
};
