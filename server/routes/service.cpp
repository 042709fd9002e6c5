#include "server/Mail.h"

/// The server's state, and requests that its operator can send to it.
namespace server {
namespace {

const Route versions("GET api/Resource/AppVersions", [](Call& call) {
    call.list.add({{"PlatformInfoId", 2},
                   {"UpdateURL", "https://www.brask.example/videos"},
                   {"CommunityURL", "https://www.brask.example/community"}});
});

const Route clock("GET api/User/Requests/Time", [](Call& call) { call.object = {{"Time", std::to_string(call.now())}}; });

/// There is only this one game server. Its operator decides whether players may enter.
const Command gameServer(10001, [](Call& call) {
    Json service = call.server.lookAtCommon().get("Service");
    service["GameServerUrl"] = call.origin;
    service["StoreUrl"] = "https://www.brask.example/store";
    call.reply(10001, service);
});

/// Refuses damaged JSON, which would otherwise be read as empty.
Handler readable(Handler handler)
{
    return [handler = std::move(handler)](Call& call) { call.body.isNull() ? call.refuse(NoInput) : handler(call); };
}

/// With "Maintenance", "StopMessage", "Master", "LimitVersion" and "RecommendedVersion". An empty object lets everybody in.
const Route setService("POST local/service", readable, [](Call& call) { call.server.common()["Service"] = call.body; });

const Route notice("GET api/Resource/NoticeInfos/emergency/{player}", [](Call& call) {
    const Json& text = call.server.lookAtCommon().get("Notice");
    call.list = text.isNull() ? Json::list() : Json::list({text});
});

const Route announce("POST local/notice", readable, [](Call& call) {
    Json& notice = call.server.common()["Notice"];
    for (const char* name : {"NoticeTitle", "NoticeText", "NoticeURL"}) notice[name] = call.body.get(name).string();
    for (const auto& [account, id] : call.server.common().get("Accounts").members()) call.server.player(id.number())["NoticeWaits"] = true;
});

const Route fail("POST local/fail", readable, [](Call& call) {
    const Json& fault = call.body;
    call.server.fail({fault.get("Path").string(), int(fault.get("Times").number(1)), fault.get("Delay").real(),
                      int(fault.get("Status").number(200)), fault.get("Cut").flag(), fault.get("Damaged").flag()});
});

const Route drop("POST local/drop", [](Call& call) { call.server.dropChannels(); });

const Route block("POST local/block", readable, [](Call& call) {
    const std::int64_t id = call.body.numberAt("Player");
    if (!call.server.hasPlayer(id)) return call.refuse(NoMatch);
    call.server.player(id)["Blocked"] = call.body.get("Reason");
});

const Route mail("POST local/mail", readable, [](Call& call) {
    const std::int64_t id = call.body.numberAt("Player");
    if (!call.server.hasPlayer(id)) return call.refuse(NoMatch);
    std::vector<Json> rewards;
    if (const double rubies = call.body.get("Ruby").real(); rubies > 0) rewards.push_back(reward(Ruby, 0, rubies));
    sendMail(call.server, id, call.body.get("Subject").string(), call.body.get("Body").string(), rewards);
});

}  // namespace
}  // namespace server
