#pragma once

#include "modes/dungeon/ModeData.h"
#include "modes/dungeon_screens/DungeonScreen.h"

class AdPButton;
class BMDungeonSlot;
class RankStrip;

/// The treasure dungeons. The server deals four cards and the player picks one, which is kept until it has been played.
class BMContentDungeonTreasure : public DungeonScreen, public SelectDelegate {
public:
    void reloadContentUI() override { initializeTreasureData(); }
    void setSelectedUI(const engine::Payload& dungeon) override;

protected:
    void createContentUI() override;

private:
    using Level = DB::Struct::Renew::TreasureModeData;

    void createInfoBox();
    void createGuide();
    void createTreasureSlot();
    void createButton();

    void initializeTreasureData();  ///< shows the pick or the dealt cards, or requests a deal if there are none
    void showDeal();
    void chooseDifficulty(int difficulty);
    void setUI();
    void setTreasureRank();
    void setInfoBox();
    void setButton();

    // TreasureActions.cpp
    void ask(GameServer::V2Type type, const engine::ValueMap& parameters = {});
    void answered(GameServer::V2Type type, int code);
    engine::Callback<void()> lockedWhile(void (BMContentDungeonTreasure::*action)());
    template <class F>
    auto thenUnlock(F done);
    void unlock();
    void addTicket();
    void addTicketAD();
    void instanceTreasure();
    void enterTreasure();

    const Level* level_ = nullptr;  ///< null before the pick
    bool isButtonLocked_ = false;   ///< one action at a time
    bool isAsking_ = false;
    bool wasDealAsked_ = false;  ///< prevents requesting it again in the same series of requests

    std::vector<BMDungeonSlot*> cards_;
    RankStrip* ranks_ = nullptr;
    engine::Node* guide_ = nullptr;
    CustomButton* buyTicket_ = nullptr;
    AdPButton* adTicket_ = nullptr;
    CustomButton* instant_ = nullptr;
    CustomButton* enter_ = nullptr;
};
