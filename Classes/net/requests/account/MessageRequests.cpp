#include "app/GameController.h"
#include "engine/host/Host.h"
#include "events/rewards/MessageManager.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

/// What the server has to say to the player: the mailbox, and notices that can't wait.
namespace GameServer {

/// Everything that is done with the mailbox; the kind says what.
class V3UserMessage : public V2HttpData {
public:
    V3UserMessage() : V2HttpData(Get, "") {}

    void setV2Type(V2Type type) override
    {
        V2HttpData::setV2Type(type);
        const auto* operation = std::ranges::find(kOperations, type, &Operation::type);
        if (operation != std::end(kOperations)) setPath(operation->method, operation->path);
    }

    bool isChange() const override { return getV2Type() != V2Type::UserMessageList; }  // reading a mail pays what it holds

protected:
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

    static constexpr Operation kOperations[] = {
        {V2Type::UserMessageList, Get, "api/User/Messages/{PlayerId}?userKey={UserKey}&pageNo={PageNo}"},
        {V2Type::UserMessageRead, Get, "api/User/Messages/Read/{PlayerId}/{MessageId}?userKey={UserKey}"},
        {V2Type::UserMessageReceive, Post, "api/User/Messages/Receive/{PlayerId}/{MessageId}?userKey={UserKey}"},
        {V2Type::UserMessageDelete, Post, "api/User/Messages/Delete/{PlayerId}/{MessageId}?userKey={UserKey}"},
        {V2Type::UserMessageDeleteAll, Post, "api/User/Messages/Delete/All/{PlayerId}?userKey={UserKey}"},
    };
};

/// Shows the notice that the server has announced with an earlier answer.
class V2NoticeInfos : public V2Claim {
public:
    V2NoticeInfos() : V2Claim(Get, "api/Resource/NoticeInfos/emergency/{PlayerId}?noticeType={EventState}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override
    {
        if (list.Empty() || !list[0].IsObject()) return -1;
        const std::string link = json::getText(list[0], "NoticeURL");
        const bool hasLink = link.starts_with("https://") || link.starts_with("http://");
        auto* notice = PopupCreator::createBasicNoticePopup(hasLink ? 2 : 1, json::getText(list[0], "NoticeTitle"),
                                                            json::getText(list[0], "NoticeText"));
        GameController::getInstance()->releasePlay();
        if (notice && hasLink) addLink(*notice, link);
        return 0;
    }

private:
    static void addLink(PopupBasicNotice& notice, const std::string& link)
    {
        notice.setButton(ButtonPoint::Right, "res/dev/ui/menu/option/img/icon_announcement.png", "");
        notice.onButton(ButtonPoint::Right, [link] { Host::openAddress(link); });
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
