#include "net/FailedRequests.h"
#include "net/RequestOrder.h"
#include "tests/net/ConnectionTest.h"
#include "ui/Request.h"

using namespace engine;

namespace {

/// Each request is named by a part of its path, and each answer can be given its own delay.
class Order : public ConnectionTest {
protected:
    struct Kind {
        V2Type type;
        const char* path;
    };
    static constexpr Kind kRead = {V2Type::GetWalletRecord, "Wallets"}, kOtherRead = {V2Type::UserAdvertiseList, "Advertiserewards"},
                          kChange = {V2Type::UserReviewed, "Reviewed"}, kOtherChange = {V2Type::UserStateRelease, "Release"},
                          kFree = {V2Type::UserNickName, "Nicknames"}, kSnapshot = {V2Type::SyncGoodsRes, "itemgoods"};

    void SetUp() override { signIn(); }

    void ask(const Kind& kind, double delay = 0, Callback<void()> then = {})
    {
        if (delay > 0) server().fail({.path = kind.path, .delay = delay});
        V2SM::getInstance()->send(kind.type, [this, kind, then](int) {
            answered += std::string(answered.empty() ? "" : " ") + kind.path;
            then();
        });
    }

    /// The requests that have reached the server since the last call.
    std::string arrived()
    {
        std::string paths;
        const auto requests = wiretap.requests();
        for (; seen_ < requests.size(); ++seen_)
            for (const Kind& kind : {kRead, kOtherRead, kChange, kOtherChange, kFree, kSnapshot})
                if (requests[seen_].address.find(kind.path) != std::string::npos)
                    paths += std::string(paths.empty() ? "" : " ") + kind.path;
        return paths;
    }

    std::string answered;

private:
    std::size_t seen_ = 0;
};

}  // namespace

TEST_F(Order, AChangeWaitsForEverythingBeforeItAndEverythingAfterItWaits)
{
    ask(kRead, 2);
    ask(kOtherRead, 1);
    ask(kChange, 1);
    ask(kRead, 1);
    ask(kOtherRead);
    ask(kOtherChange);
    ask(kFree);
    play(0.5);
    EXPECT_EQ(arrived(), "Wallets Advertiserewards Nicknames");
    play(1);
    EXPECT_EQ(arrived(), "") << "one of the two reads is still under way";
    play(1);
    EXPECT_EQ(arrived(), "Reviewed");
    play(1);
    EXPECT_EQ(arrived(), "Wallets Advertiserewards");
    play(1);
    EXPECT_EQ(arrived(), "Release");
    EXPECT_EQ(answered, "Nicknames Advertiserewards Wallets Reviewed Advertiserewards Wallets Release");
}

TEST_F(Order, AFailedRequestKeepsItsPlaceUntilItIsAnswered)
{
    server().fail({.path = kChange.path, .status = 0});
    server().fail({.path = kChange.path, .damaged = true});
    ask(kChange);
    ask(kRead);
    for (int tries = 0; tries < 2; ++tries) {
        play(1);
        EXPECT_EQ(arrived(), "Reviewed");
        Events::send("RetryRequest", FailedRequests::getInstance()->first());
    }
    play(1);
    EXPECT_EQ(arrived(), "Reviewed Wallets");
    EXPECT_EQ(answered, "Reviewed Wallets");
}

TEST_F(Order, ASnapshotIsReadAgainIfAChangeWasMadeMeanwhile)
{
    ask(kSnapshot, 1);
    play(0.5);
    ask(kChange);
    play(2);
    EXPECT_EQ(arrived(), "itemgoods Reviewed itemgoods");
    EXPECT_EQ(answered, "Reviewed itemgoods") << "the first answer is out of date";
}

TEST_F(Order, InTheBackgroundChangesAreSentAtOnceAndTheSnapshotsTheyOvertakeAreReadAgain)
{
    ask(kSnapshot, 2);
    ask(kChange);
    ask(kRead);
    ask(kOtherChange);
    play(0.5);
    EXPECT_EQ(arrived(), "itemgoods");
    RequestOrder::getInstance()->sendAll();
    play(0.5);
    EXPECT_EQ(arrived(), "Reviewed Release Wallets");
    play(2);
    EXPECT_EQ(arrived(), "itemgoods");
    EXPECT_EQ(answered, "Reviewed Release Wallets itemgoods");
}

TEST_F(Order, ARequestMadeInACallbackIsNotHeldUpByTheAnsweredOne)
{
    ask(kChange, 0, [this] { ask(kOtherChange, 0, [this] { ask(kRead); }); });
    play(1);
    EXPECT_EQ(answered, "Reviewed Release Wallets");
}

TEST_F(Order, ARequestThatIsNeverSentHoldsNothingUp)
{
    EXPECT_EQ(ConnectionTest::ask(V2Type::UserNickNameChange), -1) << "without a name";
    ask(kChange);
    play(1);
    EXPECT_EQ(answered, "Reviewed");
}

TEST_F(Order, ARestartDropsCallbacksButNotThePlayersChanges)
{
    server().fail({.path = kChange.path, .status = 0});
    ask(kChange);
    ask(kRead);
    ask(kOtherChange, 2);
    V2SM::getInstance()->send(kSnapshot.type, ui::orElse([](int) {}, [this] { ask(kFree); }));
    play(1);
    EXPECT_EQ(arrived(), "Reviewed");

    FailedRequests::getInstance()->reset();
    session().dailyReset();
    ask(kOtherRead);
    play(1);
    EXPECT_EQ(arrived(), "Nicknames Reviewed Release");
    play(2);
    EXPECT_EQ(arrived(), "Advertiserewards") << "the next read is sent after the changes";
    EXPECT_EQ(answered, "") << "one was sent by the last player, the other without a session";
}
