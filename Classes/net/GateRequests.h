#pragma once

#include "engine/core/Json.h"
#include "net/ServerRequest.h"

/// The kinds of requests to the gate server.
enum class QXType : int {
    UserCheck = 2,
    InAppPurchase = 3,
};

/// The base of the requests to the gate server. They are sent one after another, independently of those to the game server. Nothing sends
/// one yet.
class QXHttpData : public ServerRequest {
public:
    Kind kind() const override { return Kind::Free; }

protected:
    virtual int onParseResponseObject(const engine::json::Value& object);  ///< returns the result code

private:
    void send(const engine::HttpRequest& request, engine::Callback<void(const engine::HttpAnswer&)> done) override;
    void handleAnswer(const engine::HttpAnswer& answer) override;
};

/// Reports this device and this version.
class QXUserCheck : public QXHttpData {
protected:
    engine::HttpRequest build(const engine::ValueMap& parameters) override;
};

class QXServerFactory {
public:
    static QXHttpData* create(QXType type);  ///< null for a kind without a class
};
