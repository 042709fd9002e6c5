#pragma once

#include "engine/scene/Events.h"
#include "ui/popups/PopupInterface.h"

/// The age rating, offered on the splash screen.
class PopupAgeLimit : public PopupInterface {
public:
    static PopupAgeLimit* create() { return engine::make<PopupAgeLimit>(); }
    static void open();  ///< does nothing if it is already open
    PopupAgeLimit();

protected:
    void createUI() override;

private:
    engine::Subscription backKey_;
};
