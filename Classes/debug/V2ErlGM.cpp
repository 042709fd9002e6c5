#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "engine/core/JsonText.h"
#include "foundation/VMHelper.h"
#include "net/V2ErlHttp.h"
#include "net/V2Factory.h"
#include "ui/SimpleNotification.h"

using namespace engine;

namespace GameServer {

/// Sends the text "cmd" to the server as a staff command, shows the result, and runs the commands in the answer.
class V2ErlGM : public V2HttpData {
public:
    V2ErlGM() : V2HttpData(Post, "erl/cmd/{PlayerId}/10002?userKey={UserKey}") {}

protected:
    std::string body(const ValueMap& parameters) override { return json::object({{"GmStr", VMHelper::getString(parameters, "cmd")}}); }

    int onParseResponseObject(const json::Value& object) override { return object.IsObject() ? 0 : -1; }

    int onParseResponseList(const json::Value& list) override
    {
        const std::string command = VMHelper::getString(parameters(), "cmd");
        const int code = getResultCode();
        SimpleNotification::showNoti(code == 0 ? format("%s\ngm ok", command) : format("%s\ngm fail, code %d", command, code));

        // The open play belongs to the previous zone, so its end isn't reported.
        if (code == 0 && command.substr(0, command.find(',')) == "set_zone_num")
            PlayerPrefs::getInstance()->setForKey(PlayCounters::kStagePlayId, 0);
        V2ErlHttp::routeCmdsByResponseList(list);
        return 0;
    }
};

namespace {

const RequestFamily family = {kind<V2ErlGM>(V2Type::ErlGM)};

}  // namespace

}  // namespace GameServer
