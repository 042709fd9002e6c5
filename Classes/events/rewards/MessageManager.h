#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Json.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>
#include <vector>

struct MessageItemData {
    int Id = 0;
    int MessageId = 0;
    int ItemReceive = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

struct MessageData {
    static constexpr int kRead = 2;

    int Id = 0;
    int ItemCount = 0;
    int M_State = 0;
    int M_Receive = 0;
    std::string M_Subject;
    std::string M_Body;
    std::string CreatedAt;
    std::vector<MessageItemData> rewardItems;  ///< received when the message is read

    bool isRead() const { return M_State >= kRead; }
    bool holdsRewards() const { return ItemCount > 0 && M_Receive <= 0; }
};

/// The mailbox. Any list from the server may remove a message, so screens keep its id and look it up.
class MessageManager : public Singleton<MessageManager> {
public:
    using Messages = std::vector<MessageData*>;
    using Listed = engine::Callback<void(const Messages&)>;  ///< empty after a failure
    using Done = engine::Callback<void(MessageData*)>;       ///< null if it failed or there was nothing to ask

    MessageData* getData(int id);
    Messages getMessageList();  ///< unread messages first, then the newest

    void getListAll(Listed done) { requestPage(0, std::move(done)); }
    void getList(Listed done) { requestPage(pageNo_, std::move(done)); }
    void getNextList(Listed done);
    int getPageNo() const { return pageNo_; }
    void setPageNo(int page) { pageNo_ = page; }

    void readMsg(int id, Done done);
    void collectMsg(int id, Done done);  ///< the answer shows the rewards
    void deleteMsg(int id, engine::Callback<void(bool isDeleted)> done);
    void deleteAllMsg(Listed done);  ///< the server chooses the messages that can go

    void syncMessageList(const engine::json::Value& list);
    void syncRewardItems(const engine::json::Value& list);

    void removeAllData() { *this = {}; }
    void dailyReset() { removeAllData(); }

private:
    void requestPage(int page, Listed done);

    std::map<int, MessageData> messages_;
    int pageNo_ = 1;
};
