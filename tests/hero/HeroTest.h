#pragma once

#include "hero/model/KorvoHeroClassManager.h"
#include "server/Staff.h"
#include "tests/net/ConnectionTest.h"

/// A new player with the first party, during play.
class HeroTest : public ConnectionTest {
public:
    using Record = DB::Struct::Hero::UserData;
    static constexpr int kBram = 10100301, kPip = 10100302, kWren = 10100303, kAldric = 10100501, kIsolde = 10100502;

    HeroTest()
    {
        loadTables();
        signIn();
        enterPlay();
        give("set_res,Gold,1000000;set_res,Ruby,1000;set_res,StoneCount,1000");
    }

    static KorvoHeroClassManager& heroes() { return *KorvoHeroClassManager::getInstance(); }
    static Record& hero(int id) { return *heroes().getHeroData(id); }
    static FloatsInteger attackOf(int id) { return heroes().getHeroClass(id)->getStat(STAT::Attack); }
    int stored(int heroId, const char* member) { return int(player().get("Heroes").get(heroId).get(member).number()); }

    void refuseNext(int code) { wiretap.answerNextWith(envelope(code)); }
    static void finish()
    {
        play(0.3);
        for (int round = 0; round < 3; ++round) settle();
    }

    void expectAgreed()
    {
        for (const int category : {ItemCategory::Gold, ItemCategory::Ruby, ItemCategory::LevelStone})
            EXPECT_EQ(shownAmount(category), storedAmount(category)) << category;
        for (const Record* each : heroes().getHeroesData()) {
            EXPECT_EQ(heroes().getHeroStoneQuantity(each->HeroId), server::owned(player(), server::HeroStone, each->HeroId));
            EXPECT_EQ(each->ActiveState, stored(each->HeroId, "ActiveState"));
            if (!each->isOwned()) continue;
            EXPECT_EQ(each->Lv, stored(each->HeroId, "Lv"));
            EXPECT_EQ(each->Grade, stored(each->HeroId, "Grade"));
            EXPECT_EQ(each->ItemSkinId, stored(each->HeroId, "ItemSkinId"));
        }
    }
};
