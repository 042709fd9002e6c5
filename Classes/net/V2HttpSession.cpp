#include "net/V2HttpSession.h"

namespace GameServer {

V2HttpSession* V2HttpSession::getInstance()
{
    static V2HttpSession instance;
    return &instance;
}

}  // namespace GameServer
