#pragma once

#include "app/TimeManager.h"
#include "league/screens/PvPMenuBase.h"

/// The tab for spending league medals: on honour goods, limited goods and hero stones.
class PvPMenuShop : public PvPMenuBase {
protected:
    void createUI() override;
    void reloadUI() override;

private:
    void showResetTime();

    ResetType period_ = {};
    engine::ListView* list_ = nullptr;
    engine::Text* emptyText_ = nullptr;
    engine::Text* resetTime_ = nullptr;
};
