#include "wagon/WagonDB.h"

#include "app/FinderLocaleManager.h"
#include "app/Texts.h"
#include "items/data/Items.h"
#include "items/data/Payment.h"
#include "net/V2SM.h"
#include "net/requests/economy/WagonRequests.h"
#include "ui/Request.h"
#include "ui/SimpleNotification.h"
#include "wagon/WagonController.h"
#include "wagon/WoodController.h"

namespace DB {

using namespace engine;
using GameServer::V2Type;
using Struct::WagonInfoData;
using Struct::WagonLevelData;

namespace {

constexpr Column<WagonInfoData> kInfoColumns[] = {{"Id", &WagonInfoData::Id}, {"GoldGenSec", &WagonInfoData::GoldGenSec}};

constexpr Column<WagonLevelData> kLevelColumns[] = {
    {"Id", &WagonLevelData::Id},
    {"Grade", &WagonLevelData::Grade},
    {"ReqBuildUp", &WagonLevelData::ReqBuildUp},
    {"GenSecLimit", &WagonLevelData::GenSecLimit},
    {"BasicValue", &WagonLevelData::BasicValue},
    {"BuildUpValue", &WagonLevelData::BuildUpValue},
    {"Cost", &WagonLevelData::Cost},
};

Payment payNextStep(const WagonInfoData& wagon) { return Payment::take({{ItemCategory::Wood, ItemId::Wood, wagon.nextStepCost()}}); }

/// Falls back to the code's general text if it has none for ads.
std::string adRefusalText(int code)
{
    auto* texts = FinderLocaleManager::getInstance();
    return texts->getString("%s_server_code.json", format("advertise_%d", code), texts->getServerCode("", code));
}

}  // namespace

WagonDB::WagonDB()
{
    add<Op::GetList>("GetWagonDataList", &WagonDB::getWagonDataList);
    add<Op::GetData>("GetWagonData", &WagonDB::getWagonData);
    add<Op::CallbackData>("BuildUpWagon", &WagonDB::buildupWagon);
    add<Op::CallbackData>("UpgradeWagon", &WagonDB::upgradeWagon);
    add<Op::CallbackData>("CollectWagon", &WagonDB::collectWagon);
    add<Op::CallbackData>("ADCollectWagon", &WagonDB::adCollectWagon);
    add<Op::Sync>("WagonSyncUserDataList", &WagonDB::syncUserDataList);
    add<Op::Sync>("WagonSyncWagonData", &WagonDB::syncWagon);
}

void WagonDB::load(const TSqliteConnection& connection)
{
    readRows<WagonInfoData>(connection, "SELECT * FROM tb_wagon_info", kInfoColumns, [this](WagonInfoData&& row) { wagon_ = row; });
    levels_.load(connection, "SELECT * FROM tb_wagon_level", kLevelColumns);
    if (!wagon_) return;

    const WagonLevelData** link = &wagon_->LevelData;
    int linkedGrade = 0;
    for (auto* level : sortedBy(levels_.all(), &WagonLevelData::Grade)) {
        if (level->Grade <= linkedGrade) continue;
        *std::exchange(link, &level->NextLevel) = level;
        wagon_->MaxGrade = linkedGrade = level->Grade;
    }
}

void WagonDB::clear()
{
    WagonController::getInstance()->dailyReset();  // it points at the record
    wagon_.reset();
    levels_.clear();
}

std::vector<WagonInfoData*> WagonDB::getWagonDataList()
{
    if (!wagon_) return {};
    return {&*wagon_};
}

void WagonDB::syncUserDataList(const json::Value& list)
{
    if (!wagon_) return;
    if (list.IsArray() && !list.Empty()) read(list[0]);
    WagonController::getInstance()->initData(&*wagon_);
    WagonController::getInstance()->saveRewardGold();
}

void WagonDB::syncWagon(const json::Value& record)
{
    if (!wagon_) return;
    if (!json::hasMembers(record)) SimpleNotification::showNoti(text("ui_0122_02"));
    read(record);
    WagonController::getInstance()->saveRewardGold();
}

/// Fields that the record lacks keep their values.
void WagonDB::read(const json::Value& record)
{
    wagon_->Grade = json::getInt(record, "Grade", wagon_->Grade);
    wagon_->BuildUp = json::getInt(record, "BuildUp", wagon_->BuildUp);
    if (const std::string time = json::getText(record, "TimeUpdate"); !time.empty()) wagon_->TimeUpdate = time;
    const int lastKnown = std::min(wagon_->Grade, wagon_->MaxGrade);
    if (const auto* level = levels_.findBy(&WagonLevelData::Grade, lastKnown)) wagon_->LevelData = level;
}

void WagonDB::buildupWagon(Done done)
{
    if (!wagon_ || wagon_->isTopGrade() || wagon_->isUpgradeReady()) return done(nullptr);
    const Payment payment = payNextStep(*wagon_);
    if (!payment) return done(nullptr);
    V2SM::getInstance()->send2(new GameServer::V2WagonBuildUp, {{"Build", 1}},
                               [this, payment, done](int code) { done(payment.settle(code) ? getWagonData() : nullptr); });
}

void WagonDB::upgradeWagon(Done done)
{
    if (!wagon_ || !wagon_->isUpgradeReady()) return done(nullptr);
    const Payment payment = payNextStep(*wagon_);
    if (!payment) return done(nullptr);
    V2SM::getInstance()->send(V2Type::WagonUpgrade,
                              [this, payment, done](int code) { done(payment.settle(code) ? getWagonData() : nullptr); });
}

void WagonDB::collectWagon(Done done)
{
    V2SM::getInstance()->send(V2Type::WagonCollect, [this, done](int code) { done(code == 0 ? getWagonData() : nullptr); });
}

void WagonDB::adCollectWagon(Done done)
{
    const std::string wood = WoodController::getInstance()->getWoodAdReward(true).toStrJSON();
    V2SM::getInstance()->send(V2Type::WagonAdReward, {{"WoodAmount", wood}}, [this, done](int code) {
        if (code == 0) return done(getWagonData());
        V2SM::getInstance()->replaceNotification(code, adRefusalText(code));
        // Makes the ad's button show the server's count and cool-down again.
        ui::request(nullptr, V2Type::UserAdvertiseList, {}, [done](int) { done(nullptr); });
    });
}

}  // namespace DB
