#pragma once

#include "engine/scene/Component.h"
#include "net/V2SM.h"

class UserLoginComplete {
public:
    virtual ~UserLoginComplete() = default;
    virtual void login(bool ok) = 0;  ///< once; a refusal has been shown to the player by then
};

/// Logs the phone's account in at the game server, and creates its player there when it has none.
class UserLogin : public engine::Component {
public:
    static UserLogin* create() { return engine::make<UserLogin>(); }
    UserLogin() { setName("UserLogin"); }

    void setDelegate(UserLoginComplete* delegate) { delegate_ = delegate; }  ///< without one, the outcome ends the application
    void start();                                                            ///< does nothing while a login runs, or after its outcome

    void onAdd() override;
    void onRemove() override { finished_ = true; }

private:
    void getSession();
    void createUser();
    void loginUser();
    void ask(GameServer::V2Type type, V2SM::Done answered);
    void refuse(int code);
    void onDelegate(bool ok);

    UserLoginComplete* delegate_ = nullptr;
    V2SM::Request request_;  // the one that is under way
    bool created_ = false;
    bool finished_ = false;
};
