#include "desktop/LocalServer.h"
#include "engine/net/LocalTransport.h"
#include "net/V2HttpSession.h"
#include "server/Server.h"
#include "stats/CollectStatManager.h"
#include "tests/stats/StatTest.h"

namespace {

constexpr int kPlayer = 7;
constexpr int kArtifact = 10, kPassive = 20, kOddItem = 30;

class Collection : public StatTest {
protected:
    Collection()
    {
        server().player(kPlayer)["Nickname"] = "Aldis";
        GameServer::V2HttpSession::getInstance()->setPID(kPlayer);
        GameServer::V2HttpSession::getInstance()->setSession(server().openSession(kPlayer));

        auto functions = desktop::localServer(server());
        functions.answer = [this, answer = functions.answer](const engine::HttpRequest& request) {
            if (request.address.find("StatCollects") != std::string::npos) told_ = request.body;
            return answer(request);
        };
        engine::Transport::use(std::make_unique<engine::LocalTransport>(functions));
    }
    ~Collection() override { GameServer::V2HttpSession::getInstance()->dailyReset(); }

    static CollectStatManager& collection() { return *CollectStatManager::getInstance(); }

    /// The bonus reported to the server since the last call; 0 if there was no report.
    std::int64_t reported(const char* bonus)
    {
        play(0.5);
        const std::string told = std::exchange(told_, "");
        return told.empty() ? 0 : engine::json::getInt64(engine::json::parse(told), bonus, STAT::kFullRate);
    }

private:
    std::string told_;
};

}  // namespace

TEST_F(Collection, AnItemCountsOnceAtItsLatestGradeAndLevel)
{
    collection().updateStatWithoutSendServer(kPassive, 1, 4, 2);
    collection().updateStatWithoutSendServer(kArtifact, 1, 1, 1);
    collection().updateStatWithoutSendServer(kArtifact, 1, 2, 1);
    EXPECT_EQ(collection().getStatRateMap(), (CollectStatManager::Rates{{CollectType::Gold, 600}, {CollectType::Wood, 250}}));

    collection().updateStatWithoutSendServer(kArtifact, 2, 1, 1);
    EXPECT_EQ(collection().getStatRateMap(), (CollectStatManager::Rates{{CollectType::Gold, 1800}, {CollectType::Wood, 0}}));
    collection().updateStatWithoutSendServer(kArtifact, 3, 1, 1);  // a grade without a bonus
    collection().updateStatWithoutSendServer(kPassive, 1, 9, 3);
    EXPECT_EQ(collection().getStatRate(CollectType::Gold), 200);
    EXPECT_EQ(reported("GoldCollect"), 0);
}

TEST_F(Collection, EveryChangeIsReportedToTheServerAndNothingElse)
{
    collection().updateStat(99, 1, 1, 1);
    EXPECT_EQ(reported("GoldCollect"), 0);

    collection().updateStatWithoutSendServer(kOddItem, 1, 1, 1);  // a kind that the server doesn't know
    collection().updateStat(kArtifact, 1, 1, 1);
    EXPECT_EQ(reported("WoodCollect"), 10250);
    collection().updateStat(kArtifact, 1, 1, 1);
    collection().removeStat(kArtifact, 2, 2);
    EXPECT_EQ(reported("WoodCollect"), 0);

    collection().updateStat(kArtifact, 1, 2, 1);
    EXPECT_EQ(reported("GoldCollect"), 10400);
    collection().removeStat(kArtifact, 1, 2);
    EXPECT_EQ(reported("GoldCollect"), 10000);
}

TEST_F(Collection, ARestartForgetsTheBonusesAndReportsAgain)
{
    collection().updateServer();
    EXPECT_EQ(reported("GoldCollect"), 10000);
    collection().updateStatWithoutSendServer(kArtifact, 1, 1, 1);

    registry().clearDataBase();
    EXPECT_TRUE(collection().getStatRateMap().empty());
    collection().updateServer();
    EXPECT_EQ(reported("GoldCollect"), 10000);
}
