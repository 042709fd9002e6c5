#include "battle/stage/PlayMode.h"

#include "engine/core/Pending.h"

void PlayMode::endPlay(const engine::ValueMap&, Done done)
{
    PENDING("the requests that end a play");
    done(-1);
}

void PlayMode::endPlayStage(Done done, bool)
{
    PENDING("the request that ends a stage play");
    done(0);
}
