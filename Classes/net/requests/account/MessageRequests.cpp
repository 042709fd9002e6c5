/*
 * Loads and changes the player's mailbox, and fetches the text of an urgent notice. One class
 * serves the five mailbox actions: the type set on it picks method and path from a table, and the
 * same type later decides whether the answer's list goes to the message manager or into a reward
 * popup. The notice request takes one entry of its list and hands title, text and link to the UI
 * controller. The family at the end ties each request type to its class.
 */
#include "events/rewards/MessageManager.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using namespace engine;

/// The server's messages to the player: the mailbox, and urgent notices.
namespace GameServer {

/// All actions on the mailbox, told apart by their kind.
class V3UserMessage : public V2HttpData {
public:
    // Method and path stand in until setV2Type finds the row of the type, so the type has to be
    // set before the request is built.
    V3UserMessage() : V2HttpData(Get, "") {}

    void setV2Type(V2Type type) override
    {
        // kind and onParseResponseList read the type back through getV2Type.
        V2HttpData::setV2Type(type);
        // Compares the type field of each row. Without a match the method and path stay as they
        // were.
        const auto* operation = std::ranges::find(kOperations, type, &Operation::type);
        if (operation != std::end(kOperations)) setPath(operation->method, operation->path);
    }

    // UserMessageRead counts as a change although it is sent with Get, so the kind can't be
    // derived from the HTTP method.
    Kind kind() const override  // reading a mail pays its rewards
    {
        return getV2Type() == V2Type::UserMessageList ? Kind::Read : Kind::Change;
    }

protected:
    // The two delete actions match no branch: their list is ignored and the result is 0.
    int onParseResponseList(const json::Value& list) override
    {
        if (getV2Type() == V2Type::UserMessageList) MessageManager::getInstance()->syncMessageList(list);
        if (getV2Type() == V2Type::UserMessageRead) MessageManager::getInstance()->syncRewardItems(list);
        if (getV2Type() == V2Type::UserMessageReceive) PopupCreator::createRewardPopup(list);
        return 0;
    }

private:
    struct Operation {
        V2Type type;
        Method method;
        std::string_view path;
    };

    // A new mailbox action needs a row here as well as an entry in the family below.
    static constexpr Operation kOperations[] = {
        {V2Type::UserMessageList, Get, "api/User/Messages/{PlayerId}?userKey={UserKey}&pageNo={PageNo}"},
        {V2Type::UserMessageRead, Get, "api/User/Messages/Read/{PlayerId}/{MessageId}?userKey={UserKey}"},
        {V2Type::UserMessageReceive, Post, "api/User/Messages/Receive/{PlayerId}/{MessageId}?userKey={UserKey}"},
        {V2Type::UserMessageDelete, Post, "api/User/Messages/Delete/{PlayerId}/{MessageId}?userKey={UserKey}"},
        {V2Type::UserMessageDeleteAll, Post, "api/User/Messages/Delete/All/{PlayerId}?userKey={UserKey}"},
    };
};

/// Shows the notice that an earlier answer has announced.
class V2NoticeInfos : public V2Claim {
public:
    V2NoticeInfos() : V2Claim(Get, "api/Resource/NoticeInfos/emergency/{PlayerId}?noticeType={EventState}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override
    {
        // Emptiness is tested first, because list[0] must not be read from an empty list. Entries
        // after the first are ignored.
        if (list.Empty() || !list[0].IsObject()) return -1;
        const auto read = [&](const char* name) { return json::getText(list[0], name); };
        UIController::showNotice({.title = read("NoticeTitle"), .text = read("NoticeText"), .link = read("NoticeURL")});
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V3UserMessage>(V2Type::UserMessageList),      kind<V3UserMessage>(V2Type::UserMessageRead),
    kind<V3UserMessage>(V2Type::UserMessageReceive),   kind<V3UserMessage>(V2Type::UserMessageDelete),
    kind<V3UserMessage>(V2Type::UserMessageDeleteAll), kind<V2NoticeInfos>(V2Type::NoticeInfos),
};

}  // namespace

}  // namespace GameServer
