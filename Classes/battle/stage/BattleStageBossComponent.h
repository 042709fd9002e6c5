#pragma once

#include "battle/stage/BattleStageComponentBase.h"
#include "engine/scene/Timing.h"

/// The play of a zone's boss. A won one ends when its result popup has closed.
class BattleStageBossComponent : public BattleStageComponentBase {
public:
    void checkEnterBoss(Done free);  ///< as soon as no popup or menu is open
    void initPlay(Done begun) override;
    void endPlay(bool clear, Done ended) override;

    bool checkRelayBoss(int heroDeaths);  ///< after a win: whether the next boss follows at once

    void onRemove() override;

private:
    void openNextZone();
    void showStageBossRewardPopup(Done closed);

    engine::Timer popupWatch_;
    int bossClearCount_ = 0;
    bool isBeaten_ = false;  // as the server has confirmed, until the next zone is opened
};
