#pragma once

#include "engine/core/Pending.h"
#include "ui/popups/PopupInterface.h"

/// What the tables say about a piece of equipment or a skin.
class PopupItemBasicInfo : public PopupInterface {
public:
    static PopupItemBasicInfo* create()
    {
        PENDING("the popup");
        return nullptr;
    }

    void setBasicData(int /*category*/, int /*id*/) { PENDING("the popup"); }
    void setBasicData(const engine::Payload& /*record*/) { PENDING("the popup"); }  ///< an Item::BasicData or an ItemSkinData

protected:
    void createUI() override { PENDING("the popup"); }
};
