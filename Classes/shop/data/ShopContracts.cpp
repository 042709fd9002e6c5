#include "app/TimeManager.h"
#include "net/V2SM.h"
#include "shop/data/ShopDB.h"

/// Contracts. Only the server changes their state; the table mirrors it.
namespace DB {

using namespace engine;
using Struct::Shop::Contract::PartData;

namespace {

constexpr Column<PartData> kPartKeys[] = {
    {"Id", &PartData::Id},
    {"Code", &PartData::Code},
    {"ResetType", &PartData::ResetType},
    {"ClaimMax", &PartData::ClaimMax},
    {"NameKr", &PartData::NameKr},
    {"BonusInfo", &PartData::BonusInfo},
};

void readClaims(const json::Value& record, ShopDB::Contract& contract)
{
    contract.ClaimCount = json::getInt(record, "ClaimCount");
    contract.InUse = json::getInt(record, "InUse");
    contract.TimeUpdate = json::getText(record, "TimeUpdate");
    const auto* time = TimeManager::getInstance();
    contract.IsCollected = contract.isFinished() || !time->isResetChecker(ResetType::Daily, time->getTimeStamp(contract.TimeUpdate));
}

}  // namespace

void ShopDB::addContractOperations()
{
    add<Op::GetList>("GetContractDataList", &ShopDB::getContractDataList);
    add<Op::CallbackData>("CollectContract", &ShopDB::callbackContractCollect, "Id");
    addSyncEach("SyncContractInfoDataList", &ShopDB::syncContractInfo);
    addSyncEach("SyncContractPartDataList", &ShopDB::syncContractPart);
    addSyncEach("SyncContractUserDataList", &ShopDB::syncContractUserData);
    add<Op::Sync>("SyncBuyData", &ShopDB::syncContractBuy);
    add<Op::Sync>("SyncCollectData", &ShopDB::syncContractCollect);
}

std::vector<ShopDB::Contract*> ShopDB::getContractDataList()
{
    return sortedBy(contracts_.where(&Contract::Info), [](const Contract* contract) { return contract->Info->Sorting; });
}

void ShopDB::callbackContractCollect(int id, const RowCallback& done)
{
    V2SM::getInstance()->send(GameServer::V2Type::ContractCollect, {{"Id", id}}, [done](int) { done(nullptr); });
}

/// Created by the first list that contains it.
ShopDB::Contract& ShopDB::contractState(int id)
{
    Contract fresh;
    fresh.PartId = id;
    fresh.Gift = gifts_.find(id);
    contracts_.add(fresh);
    return *contracts_.find(id);
}

void ShopDB::syncContractInfo(const json::Value& record)
{
    auto* offer = offers_.find(json::getInt(record, "Id"));
    if (!offer) return;
    syncOffer(record, *offer);
    contractState(offer->Id).Info = offer;
}

void ShopDB::syncContractPart(const json::Value& record)
{
    PartData part;
    readRecord<PartData>(record, kPartKeys, part);
    if (!parts_.add(part)) *parts_.find(part.Id) = part;
    contractState(part.Id).Part = parts_.find(part.Id);
}

void ShopDB::syncContractUserData(const json::Value& record)
{
    Contract& contract = contractState(json::getInt(record, "PartId"));
    contract.Id = json::getInt(record, "Id");
    readClaims(record, contract);
}

void ShopDB::syncContractBuy(const json::Value& answer)
{
    Contract* contract = contracts_.find(json::getInt(answer, "ShopId"));
    if (!contract) return;
    contract->ClaimCount = 0;
    contract->InUse = 1;
    contract->IsCollected = false;
}

void ShopDB::syncContractCollect(const json::Value& answer)
{
    if (Contract* contract = contracts_.find(json::getInt(answer, "PartId"))) readClaims(answer, *contract);
}

}  // namespace DB
