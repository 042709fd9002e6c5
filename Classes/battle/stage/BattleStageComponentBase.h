#pragma once

#include "foundation/UIComponentBase.h"

/// Begins and ends one of the stage's two kinds of plays on the server. The play's clock and the wood run in between.
/// A step that fails shows the stage's error notice and never calls back.
class BattleStageComponentBase : public UIComponentBase {
public:
    using Done = engine::Callback<void()>;

    static constexpr std::string_view kFailed = "stage.play.failed";

    virtual void initPlay(Done begun) = 0;
    virtual void endPlay(bool clear, Done ended) = 0;

protected:
    void createUI() override {}

    void syncResources(Done done);
    void beginPlay(int firstWave, Done begun, bool mayRetry = true);
    engine::Callback<void(int)> stopPlay(Done ended);  ///< stops the clock; returns the callback for the answer

private:
    engine::Callback<void(int)> whenAnswered(engine::Callback<void(int)> answered);
    bool checkPlayError(int code);
    void fail();
};
