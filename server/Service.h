#pragma once

#include <iosfwd>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// The interface between a server and what carries its traffic: a socket, or the program that it is part of.
namespace server {

constexpr std::size_t kLargestBody = 256 << 10;  ///< of a request or a message

struct Request {
    std::string method;
    std::string address;  ///< complete, or only from the path on
    std::string body = {};
    std::vector<std::string> headers = {};

    std::string header(std::string_view name) const;  ///< its value; empty without one. The name's case doesn't matter
    int count(std::string_view name) const;           ///< number of headers with that name
    std::string origin() const;                       ///< "https://host:port"; empty if the address begins with the path
    std::string target() const;                       ///< path and query
};

/// Some bytes of a file, which are read only when they are sent.
struct FilePart {
    std::shared_ptr<std::istream> file = {};
    std::size_t first = 0, size = 0;
};

struct Reply {
    int status = 200;  ///< 0: the connection ends without an answer
    std::string body = {};
    std::vector<std::string> headers = {};
    double delay = 0;        ///< seconds
    bool cut = false;        ///< the connection is cut in the middle
    FilePart filePart = {};  ///< sent instead of the body

    std::size_t size() const { return filePart.file ? filePart.size : body.size(); }
    std::string piece(std::size_t first, std::size_t most) const;  ///< a part of what is sent; empty at the file's end
    std::string content() const { return piece(0, size()); }
};

/// The file's contents, or the part that the request's "Range" header asks for.
Reply fileReply(const Request& request, const std::string& file);

/// The server's end of a push channel.
class Channel {
public:
    virtual ~Channel() = default;
    virtual void send(const std::string& bytes) = 0;
    virtual void drop() = 0;          ///< cuts the connection
    virtual void close() { drop(); }  ///< tells the client first, if the protocol allows it
    virtual void keep() {}            ///< a player has logged in on it: when there are too many, others are dropped first
};

/// May be called from any thread.
class Service {
public:
    virtual ~Service() = default;
    virtual Reply answer(const Request& request) = 0;
    virtual bool hasChannelAt(const std::string& /*target*/) const { return true; }
    virtual void received(const std::shared_ptr<Channel>& channel, const std::string& message) = 0;
    virtual void closed(const std::shared_ptr<Channel>& channel) = 0;
};

}  // namespace server
