#pragma once

/// Asks the player for a review, once.
class InAppReview {
public:
    static inline bool m_isUserReview = false;    ///< the player has reviewed the game
    static inline bool m_isShowReviewUI = false;  ///< the player has come far enough to be asked
};
