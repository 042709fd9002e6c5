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

struct V3UserMessageList : V2HttpData {
    V3UserMessageList() : V2HttpData(Get, "api/User/Messages/{PlayerId}?userKey={UserKey}&pageNo={PageNo}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        MessageManager::getInstance()->syncMessageList(list);
        return 0;
    }
};

struct V3UserMessageRead : V2HttpData {
    V3UserMessageRead() : V2HttpData(Get, "api/User/Messages/Read/{PlayerId}/{MessageId}?userKey={UserKey}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        MessageManager::getInstance()->syncRewardItems(list);
        return 0;
    }
};

struct V3UserMessageReceive : V2HttpData {
    V3UserMessageReceive() : V2HttpData(Post, "api/User/Messages/Receive/{PlayerId}/{MessageId}?userKey={UserKey}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        ValueList rewards;
        for (const auto& entry : json::items(list)) rewards.push_back(Reward(entry).toMap());
        PopupCreator::createRewardPopup(rewards);
        return 0;
    }
};

struct V3UserMessageDelete : V2HttpData {
    V3UserMessageDelete() : V2HttpData(Post, "api/User/Messages/Delete/{PlayerId}/{MessageId}?userKey={UserKey}") {}
};

struct V3UserMessageDeleteAll : V2HttpData {
    V3UserMessageDeleteAll() : V2HttpData(Post, "api/User/Messages/Delete/All/{PlayerId}?userKey={UserKey}") {}
};

/// Shows the notice that the server has announced with an earlier answer.
class V2NoticeInfos : public V2HttpData {
public:
    V2NoticeInfos() : V2HttpData(Get, "api/Resource/NoticeInfos/emergency/{PlayerId}?noticeType={EventState}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override
    {
        if (list.Empty() || !list[0].IsObject()) return -1;
        const std::string link = json::getText(list[0], "NoticeURL");
        const bool hasLink = link.starts_with("https://") || link.starts_with("http://");
        auto* notice = PopupCreator::createBasicNoticePopup(hasLink ? 2 : 1, json::getText(list[0], "NoticeTitle"), json::getText(list[0], "NoticeText"));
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

constexpr RequestKind kinds[] = {
    kind<V3UserMessageList>(V2Type::UserMessageList),
    kind<V3UserMessageRead>(V2Type::UserMessageRead),
    kind<V3UserMessageReceive>(V2Type::UserMessageReceive),
    kind<V3UserMessageDelete>(V2Type::UserMessageDelete),
    kind<V3UserMessageDeleteAll>(V2Type::UserMessageDeleteAll),
    kind<V2NoticeInfos>(V2Type::NoticeInfos),
};

}  // namespace

const std::span<const RequestKind> messageRequests = kinds;

}  // namespace GameServer
