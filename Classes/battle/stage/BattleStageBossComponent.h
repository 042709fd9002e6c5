#pragma once

#include "battle/stage/BattleStageComponentBase.h"
#include "engine/scene/Timing.h"

/// The play against a zone's boss. After a win it ends when the result popup has closed.
class BattleStageBossComponent : public BattleStageComponentBase {
public:
    void checkEnterBoss(Done free);  ///< calls back as soon as no popup or menu is open
    void initPlay(Done begun) override;
    void endPlay(bool clear, Done ended) override;

    bool checkRelayBoss(int heroDeaths);  ///< after a win; returns whether the next boss follows at once

    void onRemove() override;

private:
    void openNextZone();
    void showStageBossRewardPopup(Done closed);

    engine::Timer popupWatch_;
    int bossClearCount_ = 0;
    bool isBeaten_ = false;  // confirmed by the server; reset when the next zone is opened
};
