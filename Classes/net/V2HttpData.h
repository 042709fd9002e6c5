#pragma once

#include "engine/core/Json.h"
#include "net/ServerRequest.h"
#include "net/V2Type.h"

#include <string>
#include <string_view>

namespace GameServer {

/// The base of every request to the game server. A request adds its path, and what it does with the answer's object and list; everything
/// else is the same for all.
class V2HttpData : public ServerRequest {
public:
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }  ///< for screens that tell their requests apart
    V2Type getV2Type() const { return type_; }
    virtual void setV2Type(V2Type type) { type_ = type; }

    Kind kind() const override;  ///< determined by path and method, unless a class overrides it

    /// If true, notices and state changes in the answer are ignored.
    void setExceptionEventState(bool ignore) { ignoresEventState_ = ignore; }
    bool getExceptionEventState() const { return ignoresEventState_; }

    static constexpr std::string_view kNoText = "empty";  ///< sent in place of a missing text, except for an order's id
    static constexpr int getOperatingSystemPlatformID() { return 2; }
    static constexpr int getAuthenticationPlatformID() { return 2; }
    static int getLanguageID();
    std::string makeApiUrl(const std::string& path) const { return baseUrl_ + "/" + path; }

protected:
    enum Method { Get, Post };

    /// The path follows the server's address. {PlayerId} and {UserKey} come from the session; most other names in braces are parameters
    /// with whole numbers. {Name:text} is a parameter with a text.
    V2HttpData(Method method, std::string_view path);
    void setPath(Method method, std::string_view path);  ///< for a class that serves several kinds

    /// For paths that braces can't describe. An empty path sends nothing and reports a failure.
    virtual std::string path(const engine::ValueMap& parameters) const;
    virtual std::string body(const engine::ValueMap& parameters);  ///< JSON; most requests have none

    /// Whether a successful answer contains everything it must. If not, nothing is applied and the sender gets -1.
    virtual bool isComplete(const engine::json::Value& object, const engine::json::Value& list) const;

    virtual void onAnswered() {}  ///< called before the two steps below, and also for a refusal

    /// Both return 0, or a result code that replaces the server's.
    virtual int onParseResponseObject(const engine::json::Value& object);
    virtual int onParseResponseList(const engine::json::Value& list);

    int getResultCode() const { return resultCode_; }  ///< the server's code, for the steps above

    engine::HttpRequest build(const engine::ValueMap& parameters) override;

private:
    void send(const engine::HttpRequest& request, engine::Callback<void(const engine::HttpAnswer&)> done) override;
    void handleAnswer(const engine::HttpAnswer& answer) override;
    bool needsRetry(const engine::HttpAnswer& answer) const override;
    int apply(const engine::json::Value& envelope);
    void finish(int code, int eventState, const std::string& reference);
    void noteEmergency(bool isReported) const;
    static bool inspectionResultCode(int code, const std::string& reference);

    Method method_;
    std::string_view path_;
    std::string baseUrl_;
    V2Type type_ = {};
    int tag_ = 0;
    int resultCode_ = 0;
    bool ignoresEventState_ = false;
};

/// A request that must bring something: a success with neither object nor list counts as a failure.
class V2Claim : public V2HttpData {
protected:
    using V2HttpData::V2HttpData;
    bool isComplete(const engine::json::Value& object, const engine::json::Value& list) const override
    {
        return object.IsObject() || list.IsArray();
    }
};

}  // namespace GameServer
