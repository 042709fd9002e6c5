/*
 * Runs the claims as a chain in which each answer starts the next one, so two requests are never
 * under way together. The copies of `paid` passed along collect into one store, which is emptied
 * into the popup at the end.
 */
#include "items/data/ClaimAll.h"

#include "ui/Request.h"
#include "ui/popups/PopupCreator.h"

namespace {

// Shared by all callers, so a second run is turned away until the first has ended.
bool isRunning = false;

void claimRest(std::vector<Claim> claims, const OwedRewards& paid, const engine::Callback<void(int)>& done)
{
    if (claims.empty()) return done(0);
    const Claim next = claims.front();
    claims.erase(claims.begin());
    next([claims, paid, done](const ServerAnswer& answer) {
        // Added before the code is checked, so that a refused claim's rewards are kept as well.
        paid.add(answer.rewards.take());
        answer == 0 ? claimRest(claims, paid, done) : done(-1);
    });
}

}  // namespace

void claimAll(std::vector<Claim> claims, bool showCollectBuffs, engine::Callback<void(int)> done)
{
    if (claims.empty() || isRunning) return done(-1);
    isRunning = true;

    // Rewards paid before a refusal belong to the player too.
    const OwedRewards paid;
    const auto end = [paid, showCollectBuffs] {
        isRunning = false;
        PopupCreator::createRewardPopup(paid.take(), {.showCollectBuffs = showCollectBuffs});
    };
    // The run is closed before `done` is called, so `done` may start another one.
    const auto ended = [end, done](int code) {
        end();
        done(code);
    };
    claimRest(std::move(claims), paid, ui::waitFor(nullptr, ended, end));
}
