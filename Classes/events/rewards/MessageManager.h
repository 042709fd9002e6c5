#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The mailbox.
class MessageManager : public Singleton<MessageManager> {
public:
    void setRefresh(bool /*refresh*/) { PENDING("the mailbox"); }  ///< the next list replaces all pages
    void syncMessageList(const engine::json::Value& /*list*/) { PENDING("the mailbox"); }
    void syncRewardItems(const engine::json::Value& /*list*/) { PENDING("the mailbox"); }
};
