#pragma once

#include "engine/core/Pending.h"
#include "ui/popups/PopupInterface.h"

/// What the tables say about a hero.
class PopupHeroBasicInfo : public PopupInterface {
public:
    static PopupHeroBasicInfo* create()
    {
        PENDING("the popup");
        return nullptr;
    }

    void setBasicData(int /*category*/, int /*id*/) { PENDING("the popup"); }
    void setBasicData(const engine::Payload& /*record*/) { PENDING("the popup"); }  ///< a Hero::BasicData

protected:
    void createUI() override { PENDING("the popup"); }
};
