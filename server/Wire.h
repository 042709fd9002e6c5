#pragma once

#include <atomic>
#include <string>
#include <string_view>

struct ssl_st;
struct ssl_ctx_st;

namespace server {

/// The bytes of one accepted connection, plain or encrypted. Only wake() and cut() are for other threads.
class Wire {
public:
    explicit Wire(int socket);
    ~Wire();
    Wire(const Wire&) = delete;
    Wire& operator=(const Wire&) = delete;

    bool encrypt(ssl_ctx_st* context);

    // All false once the connection has ended. What had arrived before the cut is not read any more.
    bool read(std::size_t count, std::string& bytes);
    bool readUntil(std::string_view mark, std::size_t limit, std::string& bytes);  ///< without the mark when the limit comes first
    bool write(std::string_view bytes);

    bool waitForBytes();         ///< false when woken instead
    void pause(double seconds);  ///< ends early when the connection does
    void wake();
    void cut();
    void end();  ///< the other side still gets what was written, if it is quick

private:
    bool fill();

    int socket_;
    int bell_;
    std::atomic<bool> isCut_ = false;
    ssl_st* tls_ = nullptr;
    std::string unread_;
};

}  // namespace server
