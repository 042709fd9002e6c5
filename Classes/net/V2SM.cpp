#include "net/V2SM.h"

#include "app/FinderLocaleManager.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "net/ErrorHelper.h"
#include "net/V2Factory.h"
#include "scenes/KorvoSceneController.h"
#include "ui/SimpleNotification.h"

using namespace GameServer;

namespace {

/// If a code has no text, its number is shown, so that players can ask for help.
std::string textOf(int code)
{
    auto* texts = FinderLocaleManager::getInstance();
    const std::string number = engine::toText(code), unknown = texts->getServerCode("", common::UnknownError);
    return texts->getString("%s_server_code.json", number, unknown + " (" + number + ")");
}

bool isPlaying() { return KorvoSceneController::getInstance()->IsPlayScene(); }

}  // namespace

V2SM* V2SM::getInstance()
{
    static V2SM instance;
    return &instance;
}

V2SM::Request V2SM::send(V2Type type, Done done, bool ignoreEventState) { return send(type, {}, std::move(done), ignoreEventState); }

V2SM::Request V2SM::send(V2Type type, const engine::ValueMap& parameters, Done done, bool ignoreEventState)
{
    return send2(V2Factory::create(type), parameters, std::move(done), ignoreEventState);
}

V2SM::Request V2SM::sendCommand(int command, const std::string& data, Done done)
{
    return send(V2Type::ErlHttp, {{"Id", command}, {"Params", data}}, std::move(done));
}

V2SM::Request V2SM::send2(V2HttpData* request, const engine::ValueMap& parameters, Done done, bool ignoreEventState)
{
    if (!request) return {};
    request->setExceptionEventState(ignoreEventState);
    request->setResponseCallback([this, name = request->typeName(), done = std::move(done)](const ServerAnswer& answer) {
        if (answer != 0 && isPlaying()) engine::log::info("%s was answered with code %d", name, answer.code);
        showNotification(answer);
        done(answer);
    });
    request->requestData(parameters);
    return request;
}

void V2SM::showNotification(int code)
{
    if (code == 0 || !isPlaying()) return;
    engine::log::info("> Server Error Code, category:%s, code: %d", "", code);
    SimpleNotification::showNoti(textOf(code));
}

void V2SM::replaceNotification(int code, std::string_view text)
{
    SimpleNotification::deleteNoti(textOf(code));
    SimpleNotification::showNoti(text, {.sound = code == 0 ? ui::Sound::GoodNews : ui::Sound::Refusal});
}
