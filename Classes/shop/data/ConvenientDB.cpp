#include "shop/data/ConvenientDB.h"

#include "items/data/Payment.h"
#include "net/V2SM.h"

namespace DB {

using Struct::ConvenientData;

namespace {

constexpr Column<ConvenientData> kColumns[] = {
    {"Id", &ConvenientData::Id},       {"RequestType", &ConvenientData::RequestType}, {"ItemCategory", &ConvenientData::ItemCategory},
    {"Price", &ConvenientData::Price}, {"Description", &ConvenientData::Description},
};

}  // namespace

ConvenientDB::ConvenientDB()
{
    add<Op::GetData>("GetConvenientData", &ConvenientDB::find, "RequestType");
    add<Op::CallbackData>("ActionConvenient", &ConvenientDB::callbackAction, "RequestType");
    add<Op::Sync>("SyncConvenient", &ConvenientDB::syncConvenient);
}

void ConvenientDB::load(const TSqliteConnection& connection) { prices_.load(connection, "SELECT * FROM tb_item_convenient", kColumns); }

void ConvenientDB::callbackAction(ConvenientType type, engine::Callback<void(const ConvenientData*)> done)
{
    const ConvenientData* row = find(type);
    const Payment payment = row ? Payment::take({{row->ItemCategory, 0, row->Price}}) : Payment();
    if (!payment) return done(nullptr);

    V2SM::getInstance()->send(GameServer::V2Type::UserDoConvenience, {{"RequestType", int(type)}}, [this, type, payment, done](int code) {
        const bool isConfirmed = std::exchange(confirmedType_, 0) == int(type) && code == 0;
        isConfirmed ? payment.keep() : payment.giveBack();
        done(isConfirmed ? find(type) : nullptr);
    });
}

void ConvenientDB::syncConvenient(const engine::json::Value& answer)
{
    confirmedType_ = engine::json::getInt(answer, "PaySuccess") == 1 ? engine::json::getInt(answer, "RequestActionId") : 0;
}

}  // namespace DB
