#pragma once

#include <atomic>
#include <string>
#include <string_view>

struct ssl_st;
struct ssl_ctx_st;

namespace server {

/// Reads and writes the bytes of one accepted connection, plain or encrypted. Other threads may only call wake() and cut().
class Wire {
public:
    explicit Wire(int socket);
    ~Wire();
    Wire(const Wire&) = delete;
    Wire& operator=(const Wire&) = delete;

    bool encrypt(ssl_ctx_st* context);

    // These return false once the connection has ended. Bytes that arrived before a cut are no longer read.
    bool read(std::size_t count, std::string& bytes);
    bool readUntil(std::string_view mark, std::size_t limit, std::string& bytes);  ///< without the mark if the limit comes first
    bool write(std::string_view bytes);

    bool waitForBytes();         ///< false when woken instead
    void pause(double seconds);  ///< ends early when the connection does
    void wake();
    void cut();
    void end();  ///< the other side still gets what was written, unless it is slow

private:
    bool fill();

    int socket_;
    int bell_;
    std::atomic<bool> isCut_ = false;
    ssl_st* tls_ = nullptr;
    std::string unread_;
};

}  // namespace server
