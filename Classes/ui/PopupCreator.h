#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "engine/core/Value.h"

#include <string>

class PopupBasicNotice;

/// Opens the popups that many features share.
class PopupCreator {
public:
    /// Rewards are maps with "ItemCategory", "ItemId" and "Quantity"; without any the popup closes at once.
    static void createRewardPopup(const engine::json::Value& rewards, bool showStats = false, bool onTop = false) { (void)rewards, (void)showStats, (void)onTop; PENDING("the reward popup"); }
    static void createRewardPopup(const engine::ValueList& rewards, bool showStats = false, bool onTop = false) { (void)rewards, (void)showStats, (void)onTop; PENDING("the reward popup"); }
    static PopupBasicNotice* createBasicNoticePopup(int buttons, const std::string& title, const std::string& text, const std::string& tip = {}) { (void)buttons, (void)title, (void)text, (void)tip; PENDING("the notice popup"); return nullptr; }
};
