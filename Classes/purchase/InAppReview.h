#pragma once

#include "engine/host/Host.h"

/// Asks the player for a review, once.
class InAppReview {
public:
    static inline bool m_isUserReview = false;    ///< the player has reviewed the game
    static inline bool m_isShowReviewUI = false;  ///< the player has got far enough to be asked

    static void onReview() { engine::Host::call(engine::Host::Review, "onReview"); }  ///< the store's own prompt
};
