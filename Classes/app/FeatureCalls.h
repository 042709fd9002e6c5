#pragma once

#include <string>

/// The few small things that the kit asks of features. This way none of its own files has to know them.
namespace features {

// The application.
void undoBrokenDownload();
void showFirstScene();  ///< the logo; if a game has ended in this process before, that one is forgotten first
void startPurchases();
void welcomeBack();  ///< from the background: the offline reward, and what a coupon gave

void reportChanges();        ///< levels that were bought a moment ago, and a party that is being edited: the server hears of them at once
void reportLeagueParties();  ///< the same for the league's

// The account.
bool isSignedOut();
std::string accountId();
std::string appId();
std::string deviceId();

// Play.
float gameSpeed();
void endBattleBuffs();
bool isBuying();            ///< a purchase runs, which has booked its counts
bool isStageUndisturbed();  ///< no menu is open, and no boss relay runs
bool isUnattended();        ///< the stage plays on by itself, and nobody waits for an answer or will want one in a moment

}  // namespace features
