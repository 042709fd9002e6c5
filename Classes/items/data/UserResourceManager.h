#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/FloatsInteger.h"
#include "foundation/Singleton.h"

/// The player's currencies, stones, tickets and goods.
class UserResourceManager : public Singleton<UserResourceManager> {
public:
    /// The first value of a basic resource; later ones change nothing.
    void initUserRes(int id, const FloatsInteger&) { (void)id; PENDING("the player's resources"); }
    void setBasicRes(int id, const FloatsInteger& value, const FloatsInteger& change, bool notify) { (void)id, (void)value, (void)change, (void)notify; PENDING("the player's resources"); }
    void setRes(int id, int category, int quantity) { (void)id, (void)category, (void)quantity; PENDING("the player's resources"); }
    bool subUserRes(int id, int category, const FloatsInteger& amount) { (void)id, (void)category, (void)amount; PENDING("the player's resources"); return false; }   ///< false when there is not enough
    void handle10074(const engine::json::Value& list) { (void)list; PENDING("the player's hero stones"); }
};
