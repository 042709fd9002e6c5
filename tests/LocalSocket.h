#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

/// Listens on a free port of this computer, for tests that act as the server themselves.
class LocalSocket {
public:
    LocalSocket()
    {
        sockaddr_in place = at("127.0.0.1", 0);
        socklen_t size = sizeof place;
        EXPECT_EQ(bind(socket_, reinterpret_cast<sockaddr*>(&place), size), 0);
        EXPECT_EQ(listen(socket_, 1), 0);
        getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size);
        port_ = ntohs(place.sin_port);
    }
    ~LocalSocket() { close(socket_); }
    LocalSocket(const LocalSocket&) = delete;
    LocalSocket& operator=(const LocalSocket&) = delete;

    int port() const { return port_; }
    int accept() const { return ::accept(socket_, nullptr, nullptr); }

    /// Returns the client's socket, or -1 if nobody listens there.
    static int connectTo(int port, const char* host = "127.0.0.1")
    {
        const int client = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const sockaddr_in place = at(host, port);
        if (connect(client, reinterpret_cast<const sockaddr*>(&place), sizeof place) == 0) return client;
        close(client);
        return -1;
    }

private:
    static sockaddr_in at(const char* host, int port)
    {
        return {.sin_family = AF_INET, .sin_port = htons(std::uint16_t(port)), .sin_addr = {inet_addr(host)}, .sin_zero = {}};
    }

    int socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int port_ = 0;
};
