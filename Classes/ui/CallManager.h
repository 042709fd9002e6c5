#pragma once

#include <cstdint>
#include <vector>

/// Keeps a late answer from reaching an asker that has gone. The asker registers before it asks, passes the ticket along with the request,
/// and unregisters when it leaves the scene.
/// ui::request() and ui::waitFor() register nothing here: they guard a node or component with a weak link. Nothing uses this class yet.
class CallManager {
public:
    /// One registration. A ticket is never reused, so a new asker at the address of an old one can't get the old answer.
    enum class Ticket : std::uint64_t {};

    static CallManager* getInstance();
    static void deleteInstance();

    Ticket addCall(const void* object);  ///< an object that is registered already keeps its ticket
    bool call(Ticket ticket);            ///< whether the asker is still waiting; true only once
    void removeCall(const void* object);
    bool IsCall() const { return !calls_.empty(); }

    void init() { calls_.clear(); }

private:
    struct Call {
        const void* object;
        Ticket ticket;
    };

    std::vector<Call> calls_;
    std::uint64_t ticketsGiven_ = 0;
};
