/*
 * Buffers what arrives on one socket and hands it out by count or up to a mark, through OpenSSL
 * once encrypt() has created tls_ and through plain socket calls otherwise. fill() appends to
 * unread_, from which read() and readUntil() take, so bytes that came early are kept for the next
 * call. An eventfd lets wake() interrupt waitForBytes().
 */
#include "server/Wire.h"

#include <openssl/ssl.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

namespace server {

Wire::Wire(int socket) : socket_(socket), bell_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {}

Wire::~Wire()
{
    SSL_free(tls_);
    close(socket_);
    close(bell_);
}

bool Wire::encrypt(SSL_CTX* context)
{
    tls_ = SSL_new(context);
    return tls_ && SSL_set_fd(tls_, socket_) == 1 && SSL_accept(tls_) == 1;
}

bool Wire::fill()
{
    char piece[16 << 10];
    const auto count = tls_ ? SSL_read(tls_, piece, sizeof piece) : recv(socket_, piece, sizeof piece, 0);
    if (count > 0) unread_.append(piece, std::size_t(count));
    return count > 0;
}

bool Wire::read(std::size_t count, std::string& bytes)
{
    while (unread_.size() < count) {
        if (!fill()) return false;
    }
    // Checked after the loop, because bytes already in the buffer would otherwise be handed out
    // even after cut().
    if (isCut_) return false;
    bytes.assign(unread_, 0, count);
    unread_.erase(0, count);
    return true;
}

bool Wire::readUntil(std::string_view mark, std::size_t limit, std::string& bytes)
{
    std::size_t place = 0;
    while ((place = unread_.find(mark)) == std::string::npos && unread_.size() <= limit) {
        if (!fill()) return false;
    }
    // With a limit of 100, a mark of 4 bytes at 20 takes 24 bytes; a mark at 120, or none, takes
    // 100.
    return read(place > limit ? limit : place + mark.size(), bytes);
}

bool Wire::write(std::string_view bytes)
{
    while (!bytes.empty()) {
        const auto size = std::min<std::size_t>(bytes.size(), 1 << 20);
        const auto count = tls_ ? SSL_write(tls_, bytes.data(), int(size)) : send(socket_, bytes.data(), size, MSG_NOSIGNAL);
        if (count <= 0) return false;
        bytes.remove_prefix(std::size_t(count));
    }
    return true;
}

bool Wire::waitForBytes()
{
    // Bytes may already wait in unread_ or inside OpenSSL, where poll() on the socket can't see
    // them.
    if (!unread_.empty() || (tls_ && SSL_pending(tls_) > 0)) return true;
    pollfd watched[] = {{socket_, POLLIN, 0}, {bell_, POLLIN, 0}};
    poll(watched, 2, -1);
    eventfd_t rings = 0;
    // Resets the bell. It doesn't block, so rings stays 0 if nobody rang.
    eventfd_read(bell_, &rings);
    return rings == 0 && watched[0].revents != 0;
}

void Wire::pause(double seconds)
{
    pollfd watched{socket_, POLLRDHUP, 0};
    // Capped at an hour, so that the milliseconds fit an int. Arriving data doesn't end the pause.
    if (seconds > 0) poll(&watched, 1, int(std::min(seconds, 3600.0) * 1000));
}

void Wire::wake() { eventfd_write(bell_, 1); }

void Wire::cut()
{
    isCut_ = true;
    shutdown(socket_, SHUT_RDWR);
}

/// Reads what the client still sends: closing with unread bytes would destroy the last answer.
void Wire::end()
{
    constexpr int kMostReads = 1000, kMilliseconds = 200;
    if (tls_) SSL_shutdown(tls_);
    shutdown(socket_, SHUT_WR);
    char piece[16 << 10];
    pollfd watched{socket_, POLLIN, 0};
    for (int i = 0; i < kMostReads && poll(&watched, 1, kMilliseconds) > 0 && recv(socket_, piece, sizeof piece, 0) > 0; ++i) {
    }
}

}  // namespace server
