#pragma once

#include "net/ServerRequest.h"

#include <vector>

/// Requests take effect in the order in which they were made. Reads run side by side; a change is sent when everything before it has been
/// answered, and everything after it waits for its answer.
class RequestOrder {
public:
    static RequestOrder* getInstance();

    void join(ServerRequest* request);  ///< sends it, at once or when its turn comes
    /// Call it when the answer can be used; until then the request keeps its place, even if the connection fails. True if a change has
    /// overtaken it.
    bool leave(ServerRequest* request);
    /// For the moment before the program may end: sends all changes at once, out of order, and failed requests again. A change that
    /// overtakes another is better than a lost one.
    void sendAll();
    /// At a restart: drops the callbacks and the reads, but changes still reach the server before the next login.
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
