#include "net/V2HttpSession.h"

#include "app/Reset.h"

namespace {

const ResetAtRestart reset(Reset::Connection, [] { GameServer::V2HttpSession::getInstance()->dailyReset(); });

}  // namespace

namespace GameServer {

V2HttpSession* V2HttpSession::getInstance()
{
    static V2HttpSession instance;
    return &instance;
}

}  // namespace GameServer
