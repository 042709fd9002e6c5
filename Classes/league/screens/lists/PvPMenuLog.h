#pragma once

#include "league/screens/PvPMenuBase.h"

/// The tab with the player's last fights, latest first.
class PvPMenuLog : public PvPMenuBase {
protected:
    void createUI() override;
    void reloadUI() override;

private:
    void reloadContainerLogList(const std::vector<PvPController::LogData*>& fights);

    engine::ListView* list_ = nullptr;
    engine::Text* emptyText_ = nullptr;
};
