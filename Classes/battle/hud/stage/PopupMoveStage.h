#pragma once

#include "ui/popups/PopupInterface.h"

/// Lets the player move the run to one of the offered zones.
class PopupMoveStage : public PopupInterface {
protected:
    void createUI() override;

private:
    void addZoneRow(engine::ListView* list, int zoneNumber);
    void askToMove(int zoneNumber);
};
