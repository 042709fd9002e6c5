#pragma once

#include <cstdint>
#include <vector>

/// Keeps a late answer from an asker that has gone. The asker registers before it asks, lets the answer carry the ticket,
/// and unregisters when it leaves the scene.
/// ui::request() and ui::waitFor() register nothing here: they guard a node or component by a weak link. Nothing here uses it yet.
class CallManager {
public:
    /// One registration. Never given out again, so a new asker at the address of a closed one can't get the old answer.
    enum class Ticket : std::uint64_t {};

    static CallManager* getInstance();
    static void deleteInstance();

    Ticket addCall(const void* object);  ///< an object that is registered already keeps its ticket
    bool call(Ticket ticket);            ///< whether the asker still waits; true once only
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
