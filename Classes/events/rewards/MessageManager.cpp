#include "events/rewards/MessageManager.h"

#include "app/Reset.h"
#include "data/Columns.h"
#include "net/V2SM.h"
#include "ui/NextPage.h"

#include <algorithm>
#include <set>

using namespace engine;
using DB::Column;
using GameServer::V2Type;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { MessageManager::getInstance()->dailyReset(); });

constexpr Column<MessageData> kMessageColumns[] = {
    {"Id", &MessageData::Id},
    {"ItemCount", &MessageData::ItemCount},
    {"M_State", &MessageData::M_State},
    {"M_Receive", &MessageData::M_Receive},
    {"M_Subject", &MessageData::M_Subject},
    {"M_Body", &MessageData::M_Body},
    {"CreatedAt", &MessageData::CreatedAt},
};

constexpr Column<MessageItemData> kItemColumns[] = {
    {"Id", &MessageItemData::Id},
    {"MessageId", &MessageItemData::MessageId},
    {"ItemReceive", &MessageItemData::ItemReceive},
    {"ItemCategory", &MessageItemData::ItemCategory},
    {"ItemId", &MessageItemData::ItemId},
    {"Quantity", &MessageItemData::Quantity},
};

/// Changes the message after a success, if it still exists.
void request(V2Type type, int id, void (*change)(MessageData&), MessageManager::Done done)
{
    V2SM::getInstance()->send(type, {{"MessageId", id}}, [=](int code) {
        MessageData* message = code == 0 ? MessageManager::getInstance()->getData(id) : nullptr;
        if (message) change(*message);
        done(message);
    });
}

}  // namespace

MessageData* MessageManager::getData(int id)
{
    const auto found = messages_.find(id);
    return found == messages_.end() ? nullptr : &found->second;
}

MessageManager::Messages MessageManager::getMessageList()
{
    Messages list;
    for (auto& [id, message] : messages_) list.push_back(&message);
    const auto urgency = [](const MessageData* each) { return std::tuple(!each->isRead(), std::string_view(each->CreatedAt), each->Id); };
    std::ranges::sort(list, std::greater(), urgency);
    return list;
}

void MessageManager::requestPage(int page, Listed done)
{
    V2SM::getInstance()->send(V2Type::UserMessageList, {{"PageNo", page}},
                              [this, done](int code) { done(code == 0 ? getMessageList() : Messages()); });
}

void MessageManager::getNextList(Listed done)
{
    ui::askNextPage(pageNo_, done, [this](int page, const Listed& listed) { requestPage(page, listed); });
}

void MessageManager::readMsg(int id, Done done)
{
    const MessageData* message = getData(id);
    if (!message || (message->ItemCount > 0 ? !message->rewardItems.empty() : message->isRead())) return done(nullptr);
    const auto markRead = [](MessageData& read) { read.M_State = std::max(read.M_State, MessageData::kRead); };
    request(V2Type::UserMessageRead, id, markRead, done);
}

void MessageManager::collectMsg(int id, Done done)
{
    const MessageData* message = getData(id);
    if (!message || !message->holdsRewards() || message->rewardItems.empty()) return done(nullptr);
    const auto markCollected = [](MessageData& collected) {
        collected.M_Receive = 1;
        for (MessageItemData& item : collected.rewardItems) item.ItemReceive = 1;
    };
    request(V2Type::UserMessageReceive, id, markCollected, done);
}

void MessageManager::deleteMsg(int id, Callback<void(bool)> done)
{
    const MessageData* message = getData(id);
    if (!message || !(message->isRead() || (message->ItemCount > 0 && message->M_Receive > 0))) return done(false);
    V2SM::getInstance()->send(V2Type::UserMessageDelete, {{"MessageId", id}}, [this, id, done](int code) {
        if (code == 0) messages_.erase(id);
        done(code == 0);
    });
}

void MessageManager::deleteAllMsg(Listed done)
{
    V2SM::getInstance()->send(V2Type::UserMessageDeleteAll, [this, done](int) { getListAll(done); });
}

/// Messages that stay keep their items, so an open message can still be collected.
void MessageManager::syncMessageList(const json::Value& list)
{
    auto before = std::exchange(messages_, {});
    for (const auto& record : json::items(list)) {
        const int id = json::getInt(record, "Id");
        DB::readRecord<MessageData>(record, kMessageColumns, messages_.try_emplace(id, std::move(before[id])).first->second);
    }
}

void MessageManager::syncRewardItems(const json::Value& list)
{
    std::set<int> filling;
    for (const auto& record : json::items(list)) {
        MessageData* message = getData(json::getInt(record, "MessageId"));
        if (message && message->rewardItems.empty()) filling.insert(message->Id);
        if (message && filling.contains(message->Id))
            DB::readRecord<MessageItemData>(record, kItemColumns, message->rewardItems.emplace_back());
    }
}
