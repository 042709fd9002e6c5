#pragma once

#include <string>

/// The few small things that the kit needs from features, so that its other files don't have to know them.
namespace features {

// The application.
void undoBrokenDownload();
void showFirstScene();  ///< the logo; if a game has already ended in this process, that one is forgotten first
void startPurchases();
void welcomeBack();  ///< back from the background: the offline reward, and the rewards of a coupon

void reportChanges();        ///< sends levels that were bought a moment ago, and the party that is being edited, to the server at once
void reportLeagueParties();  ///< the same for the league's parties

// The account.
bool isSignedOut();
std::string accountId();
std::string appId();
std::string deviceId();

// Play.
float gameSpeed();
void endBattleBuffs();
bool isBuying();            ///< a purchase is running, and has already booked its counts
bool isStageUndisturbed();  ///< no menu is open, and no boss relay is running
bool isUnattended();        ///< the stage plays by itself, and nothing needs an answer now or in a moment

}  // namespace features
