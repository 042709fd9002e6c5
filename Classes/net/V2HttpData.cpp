/*
 * Turns a path template and parameters into an HTTP request, and the server's answer into a result
 * code for the sender. The path and body are filled in once, when the request is built, so a retry
 * keeps the player and session of that moment. An answer is checked for damage, its object and
 * list go to the steps of the derived class, and finish then decides whether the sender is told or
 * the game leaves for the state check.
 */
#include "net/V2HttpData.h"

#include "app/FeatureCalls.h"
#include "app/GameEvents.h"
#include "app/LanguageManager.h"
#include "engine/core/Log.h"
#include "engine/net/Http.h"
#include "engine/scene/Events.h"
#include "foundation/VMHelper.h"
#include "net/ErrorHelper.h"
#include "net/QXServerManager.h"
#include "net/V2HttpSession.h"
#include "scenes/KorvoSceneController.h"

using namespace engine;

namespace GameServer {

namespace {

constexpr int kLastCodeWithData = 9;  // for higher codes, the answer contains nothing to apply

constexpr int kNormal = 0, kEmergencyNotice = 111, kServerStateChange = 222;  // event states

/// What a path can contain besides the parameters.
const std::map<std::string_view, std::string (*)()> kPathValues = {
    {"PlayerId", [] { return toText(V2HttpSession::getInstance()->getPID()); }},
    {"UserKey", [] { return V2HttpSession::getInstance()->getSession(); }},
    {"AccountId", [] { return urlEncode(features::accountId()); }},
    {"AppId", [] { return urlEncode(features::appId()); }},
    {"DeviceId", [] { return urlEncode(features::deviceId()); }},
    {"Language", [] { return toText(V2HttpData::getLanguageID()); }},
    {"Platform", [] { return toText(V2HttpData::getOperatingSystemPlatformID()); }},
};

// The session's and device's own names come first, so a parameter of the same name has no effect.
// A name ending in ":text" is read as text and encoded for the address; any other name is read as
// a number. Text that is missing becomes kNoText, except for orderID, which is read without that
// substitute.
std::string pathValue(std::string_view name, const ValueMap& parameters)
{
    if (const auto known = kPathValues.find(name); known != kPathValues.end()) return known->second();
    if (name == "orderID:text") return urlEncode(VMHelper::getString(parameters, "orderID"));
    if (name.ends_with(":text")) return urlEncode(VMHelper::getString(parameters, name.substr(0, name.find(':')), V2HttpData::kNoText));
    return toText(VMHelper::getInt(parameters, name));
}

// For player 42, "erl/cmd/{PlayerId}/{Id}" first yields "erl/cmd/42" and leaves "/{Id}" for the
// next round. Inserted values aren't searched again, so a brace in them does no harm to the path.
// A template has to close each brace it opens.
std::string fillPath(std::string_view path, const ValueMap& parameters)
{
    std::string filled;
    for (auto open = path.find('{'); open != path.npos; open = path.find('{')) {
        const auto close = path.find('}', open);
        filled += path.substr(0, open);
        filled += pathValue(path.substr(open + 1, close - open - 1), parameters);
        path.remove_prefix(close + 1);
    }
    return filled.append(path);
}

// A null ResultCode is accepted, but not one of another type, such as the text "0".
bool isDamaged(const json::Value& envelope)
{
    const json::Value& result = json::member(envelope, "ResultCode");
    return json::member(envelope, "RequestMethod").IsNull() || !(result.IsNull() || result.IsInt());
}

void leavePlay(ServerState state, const ValueMap& reason = {})
{
    // Set before the scene changes, so that the new scene finds the state.
    QXServerManager::getInstance()->setServerState(state);
    KorvoSceneController::getInstance()->changeScene(KorvoSceneController::GameStateCheck, reason);
}

}  // namespace

V2HttpData::V2HttpData(Method method, std::string_view path)
    : method_(method), path_(path), baseUrl_(QXServerManager::getInstance()->getGameURL())
{
}

void V2HttpData::setPath(Method method, std::string_view path)
{
    method_ = method;
    path_ = path;
}

ServerRequest::Kind V2HttpData::kind() const
{
    // Applies to Post as well, so these requests go out without waiting in the RequestOrder.
    if (path_.starts_with("api/Resource/")) return Kind::Free;  // data that is the same for all players, and rankings
    // Post counts as a change by default. A class that only reads with it has to override this, as
    // V2ErlUserInitData does.
    return method_ == Post ? Kind::Change : Kind::Read;
}

int V2HttpData::getLanguageID() { return int(LanguageManager::getInstance()->getLanguage()); }

std::string V2HttpData::path(const ValueMap& parameters) const { return fillPath(path_, parameters); }

std::string V2HttpData::body(const ValueMap&) { return {}; }

bool V2HttpData::isComplete(const json::Value&, const json::Value&) const { return true; }

int V2HttpData::onParseResponseObject(const json::Value&) { return 0; }

int V2HttpData::onParseResponseList(const json::Value&) { return 0; }

HttpRequest V2HttpData::build(const ValueMap& parameters)
{
    HttpRequest request;
    const std::string path = this->path(parameters);
    // The request then has no address, so requestData sends nothing and reports UnknownError.
    if (path.empty()) return request;
    request.method = method_ == Get ? HttpRequest::Method::Get : HttpRequest::Method::Post;
    request.address = makeApiUrl(path);
    request.tag = typeName();
    request.body = body(parameters);
    // This assignment replaces all headers. The key that identifies the request is appended only
    // after build has returned.
    if (!request.body.empty()) request.headers = {"Content-Type: application/json;"};
    return request;
}

void V2HttpData::send(const HttpRequest& request, Callback<void(const HttpAnswer&)> done)
{
    std::size_t bytes = request.body.size();
    for (const auto& line : request.headers) bytes += line.size();
    V2HttpSession::getInstance()->setRequestDataSize(bytes);
    // A copy, because the stored request has to stay unchanged for a retry. Whether it is the last
    // one is asked again at each sending.
    HttpRequest marked = request;
    marked.isLast = features::isUnattended();
    HttpClient::send(marked, std::move(done));
}

bool V2HttpData::needsRetry(const HttpAnswer& answer) const
{
    // A damaged answer leaves open whether the change was carried out, so it is sent again with
    // the same key. Other kinds aren't repeated for damage: handleAnswer reports JsonParserError
    // for them.
    return !answer.succeeded || (kind() == Kind::Change && isDamaged(json::parse(answer.body)));  // it may have been paid for
}

void V2HttpData::handleAnswer(const HttpAnswer& answer)
{
    V2HttpSession::getInstance()->setResponseDataSize(answer.headers.size() + answer.body.size());

    const json::Document envelope = json::parse(answer.body);
    if (isDamaged(envelope)) {
        log::warn("%s: the answer is damaged", typeName());
        Events::send(event::kErrorCode, common::JsonParserError);
        finish(common::JsonParserError, kNormal, {});
        return;
    }

    // Stored first, because apply reads it to decide whether the answer has data.
    resultCode_ = json::getInt(envelope, "ResultCode");
    onAnswered();
    finish(apply(envelope), json::getInt(envelope, "EventState"), json::getText(envelope, "ResultReference"));
}

/// Passes object and list to the request's own steps, and returns the code for its sender.
int V2HttpData::apply(const json::Value& envelope)
{
    const json::Value nothing;
    // A code from 1 to 9 doesn't stop the data from being applied: with code 3 and a list, the
    // list is handled, and 3 is reported if the steps return 0.
    bool hasData = resultCode_ <= kLastCodeWithData;
    if (hasData && !envelope.HasMember("ResultReference")) {
        log::info("%s: the answer's data is ignored, because there is no \"ResultReference\", not even null", typeName());
        hasData = false;
    }
    const json::Value& object = hasData ? json::member(envelope, "ResponseObject") : nothing;
    const json::Value& list = hasData ? json::member(envelope, "ResponseList") : nothing;
    // Comes before both steps, so an incomplete answer changes nothing.
    if (!isComplete(object, list)) return resultCode_ != 0 ? resultCode_ : common::UnknownError;

    const int fromObject = object.IsNull() ? 0 : onParseResponseObject(object);
    const int fromList = list.IsArray() ? onParseResponseList(list) : 0;
    // Both steps have run by now, even if the first one failed. The list's code counts before the
    // object's, and the server's code is used only if both are 0: with -1 from the object, 0 from
    // the list and ResultCode 0, the sender gets -1.
    if (fromList != 0) return fromList;
    return fromObject != 0 ? fromObject : resultCode_;
}

void V2HttpData::finish(int code, int eventState, const std::string& reference)
{
    // Stands before everything else, so a request without a callback neither leaves the running
    // game nor touches the emergency.
    if (code == common::Silent || !hasCallback()) return;
    if (!ignoresEventState_) {
        if (eventState == kServerStateChange) return leavePlay(ServerEmergency);
        // An unknown event state, such as 5, ends here without telling the sender.
        if (eventState != kNormal && eventState != kEmergencyNotice) return;
        noteEmergency(eventState == kEmergencyNotice && KorvoSceneController::getInstance()->IsPlayScene());
    }
    // The inspection comes first, because it may leave the running game; the sender isn't told
    // then. AlreadyRunning isn't passed on either.
    if (inspectionResultCode(code, reference) && code != common::AlreadyRunning) report(code);
}

/// The server reports an emergency until it has been asked about it, and perhaps longer. An answer without it ends the emergency.
void V2HttpData::noteEmergency(bool isReported) const
{
    if (!isReported && kind() == Kind::Free) return;  // it says nothing about the player
    // The event carries the same value when an emergency begins and when it ends, so a listener
    // can't tell the two apart by it.
    if (V2HttpSession::getInstance()->setEmergency(isReported)) Events::send(event::kEmergencyNotice, kEmergencyNotice);
}

/// False if the session is lost or the player is blocked: the game can't go on.
bool V2HttpData::inspectionResultCode(int code, const std::string& reference)
{
    // If the session has already ended, the scene isn't changed again, but the result below is
    // still false.
    if (code == common::UserSessionNotMatch && !V2HttpSession::getInstance()->hasEnded())
        leavePlay(ServerSessionMismatch, {{"ResultReference", reference}});
    if (code == common::UserBlock) leavePlay(ServerUserBlocked, {{"ResultCode", code}, {"ResultReference", reference}});
    return code != common::UserSessionNotMatch && code != common::UserBlock;
}

}  // namespace GameServer
