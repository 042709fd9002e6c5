#pragma once

#include "net/ServerRequest.h"

#include <vector>

/// Requests take effect in the order in which they are asked for. Reads run side by side; a change leaves when everything before it
/// has been answered, and what is asked for after it waits for its answer.
class RequestOrder {
public:
    static RequestOrder* getInstance();

    void join(ServerRequest* request);  ///< sends it, at once or in its turn
    /// Its answer can be used; until then it keeps its place, also when the connection fails. True when a change has overtaken it.
    bool leave(ServerRequest* request);
    /// Before the program may end: all that the player has done goes out of turn, and what has failed once more. A change that overtakes
    /// another is better than a lost one.
    void sendAll();
    /// At a restart: nobody waits any more, but what the player has done still reaches the server, before the next login.
    void letGo();
    bool hasChange() const;

private:
    struct Place {
        engine::Hold<ServerRequest> request;
        bool isSent = false;
        bool isOvertaken = false;
    };
    void sendNext();

    std::vector<Place> places_;
};
