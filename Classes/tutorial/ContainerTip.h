#pragma once

#include "engine/ui/Layout.h"

class UINotice;

/// The "?" button of a screen: opens the tips of its content. It has a red dot until their reward is claimed.
class ContainerTip : public engine::Layout {
public:
    static ContainerTip* create() { return engine::make<ContainerTip>(); }
    bool init() override;

    int getContentID() const { return contentId_; }
    void setContentID(int contentId) { contentId_ = contentId; }
    void setNotice();  ///< shows or hides the dot

private:
    int contentId_ = 0;
    UINotice* notice_ = nullptr;
};
