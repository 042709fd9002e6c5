#pragma once

#include "items/data/StockTable.h"

#include <optional>

namespace DB {

namespace Struct {

struct TicketData : OwnedItem {
    std::string Name;
    std::string Icon;
    std::string InboxIcon;
    std::string DetailsText;
    std::string Etc;
};

struct NicknameData {
    std::string Nickname;
    int ChangeCount = 0;

    // The price of a change.
    int ItemId = 0;
    int ItemCategory = 0;
    int Price = 0;
};

}  // namespace Struct

/// The player's tickets, and the nickname with the price of changing it.
class UserServiceDB : public StockTable<Struct::TicketData> {
public:
    static constexpr Type kType = UserService;

    UserServiceDB();
    void clear() override;

    const Struct::NicknameData* getNickname() const { return nickname_ ? &*nickname_ : nullptr; }  ///< null until the server has sent it

private:
    void load(const TSqliteConnection& connection) override;
    void syncTicket(const engine::json::Value& record) { syncQuantity(record, "ItemTicketId"); }
    int syncNickname(const engine::json::Value& record);

    std::optional<Struct::NicknameData> nickname_;
};

}  // namespace DB
