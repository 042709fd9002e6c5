/*
 * Keeps the player's tickets, loaded from a database table and updated with quantities from the
 * server, together with the nickname. The constructor registers the operations under the names by
 * which they are requested.
 */
#include "account/UserServiceDB.h"

#include "data/DataHelper.h"
#include "net/V2HttpSession.h"
#include "shop/data/ConvenientDB.h"

namespace DB {

using Struct::NicknameData;
using Struct::TicketData;
namespace json = engine::json;

namespace {

constexpr Column<TicketData> kTicketColumns[] = {
    {"Id", &TicketData::Id},
    {"Name", &TicketData::Name},
    {"Icon", &TicketData::Icon},
    {"InboxIcon", &TicketData::InboxIcon},
    {"DetailsText", &TicketData::DetailsText},
    {"Etc", &TicketData::Etc},
};

NicknameData pricedNickname()
{
    NicknameData nickname;
    // Without a price record, the item, category and price stay 0.
    if (const auto* cost = table<ConvenientDB>().find(ConvenientType::NicknameChange)) {
        nickname.ItemId = UserResourceManager::getUserResItemId(cost->ItemCategory);
        nickname.ItemCategory = cost->ItemCategory;
        nickname.Price = cost->Price;
    }
    return nickname;
}

}  // namespace

UserServiceDB::UserServiceDB()
{
    add<Op::GetList>("GetTicketList", &UserServiceDB::all);
    addSyncEach("SyncUserTicketList", &UserServiceDB::syncTicket);
    add<Op::GetData>("GetNickname", &UserServiceDB::getNickname);
    add<Op::Sync>("SyncNickname", &UserServiceDB::syncNickname);
}

void UserServiceDB::clear()
{
    StockTable::clear();
    // Makes getNickname() return null again until the next sync.
    nickname_.reset();
}

void UserServiceDB::load(const TSqliteConnection& connection)
{
    loadStock(connection, "SELECT * FROM tb_item_ticket", kTicketColumns, ItemCategory::Ticket);
}

int UserServiceDB::syncNickname(const json::Value& record)
{
    // The price is looked up once, at the first sync after a clear(), and later syncs keep it.
    if (!nickname_) nickname_ = pricedNickname();
    if (!json::hasMembers(record)) return -1;

    // A record without "Nickname" keeps the present name.
    nickname_->Nickname = json::getText(record, "Nickname", nickname_->Nickname);
    nickname_->ChangeCount = json::getInt(record, "ChangeCount");
    // The session gets the name too, so a change made in another place would have to tell it as
    // well.
    GameServer::V2HttpSession::getInstance()->setNickname(nickname_->Nickname);
    return 0;
}

}  // namespace DB
