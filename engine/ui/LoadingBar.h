#pragma once

#include "engine/ui/PictureWidget.h"

namespace engine {

class CutSprite;

/// A picture that is shown up to a percentage. The size of the bar itself doesn't change.
class LoadingBar : public PictureWidget {
public:
    static LoadingBar* create(std::string_view picture = {}, float percent = 100);
    bool init() override;

    void setPicture(std::string_view name);
    virtual void setPercent(float percent);  ///< limited to 0 to 100
    float getPercent() const { return percent_; }
    void setFromRight(bool fromRight);  ///< fills from the left by default
    bool isFromRight() const { return fromRight_; }

protected:
    Sprite* mainPicture() const override;
    Widget* createClone() const override { return LoadingBar::create(); }
    void copyFrom(const Widget& other) override;

private:
    void cut();

    CutSprite* sprite_ = nullptr;
    float percent_ = 100;
    bool fromRight_ = false;
};

}  // namespace engine
