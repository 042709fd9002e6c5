#pragma once

#include "engine/scene/Component.h"
#include "net/V2SM.h"

class UserLoginComplete {
public:
    virtual ~UserLoginComplete() = default;
    virtual void login(bool ok) = 0;  ///< called once; by then, the player has been told about a refusal
};

/// Logs in to the game server with the phone's account, and creates its player there if it has none.
class UserLogin : public engine::Component {
public:
    static UserLogin* create() { return engine::make<UserLogin>(); }
    UserLogin() { setName("UserLogin"); }

    void setDelegate(UserLoginComplete* delegate) { delegate_ = delegate; }  ///< without one, the result ends the application
    void start();                                                            ///< does nothing while a login is running, or after its result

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
    V2SM::Request request_;  // the one under way
    bool created_ = false;
    bool finished_ = false;
};
