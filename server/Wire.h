#pragma once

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

    // All false once the connection has ended.
    bool read(std::size_t count, std::string& bytes);
    bool readUntil(std::string_view mark, std::size_t limit, std::string& bytes);
    bool write(std::string_view bytes);

    bool waitForBytes();         ///< false when woken instead
    void pause(double seconds);  ///< ends early when the connection does
    void wake();
    void cut();

private:
    bool fill();

    int socket_;
    int bell_;
    ssl_st* tls_ = nullptr;
    std::string unread_;
};

}  // namespace server
