#pragma once

#include <iosfwd>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// What a server looks like to whatever carries its traffic: a socket, or the program that it is part of.
namespace server {

constexpr std::size_t kLargestBody = 256 << 10;  ///< of a request or a message

struct Request {
    std::string method;
    std::string address;  ///< whole, or from the path on
    std::string body = {};
    std::vector<std::string> headers = {};

    std::string header(std::string_view name) const;  ///< its value, whatever the name's case; empty when there is none
    int count(std::string_view name) const;           ///< of the headers of that name
    std::string origin() const;                       ///< "https://host:port"; empty for an address from the path on
    std::string target() const;                       ///< path and query
};

/// Some bytes of a file, which are only read as they are sent.
struct FilePart {
    std::shared_ptr<std::istream> file = {};
    std::size_t first = 0, size = 0;
};

struct Reply {
    int status = 200;  ///< 0: the connection ends without a word
    std::string body = {};
    std::vector<std::string> headers = {};
    double delay = 0;        ///< seconds
    bool cut = false;        ///< the connection breaks in the middle
    FilePart filePart = {};  ///< in place of the body

    std::size_t size() const { return filePart.file ? filePart.size : body.size(); }
    std::string piece(std::size_t first, std::size_t most) const;  ///< of what is sent; empty when the file has no more
    std::string content() const { return piece(0, size()); }
};

/// What is in the file, or the part of it that the request's "Range" line asks for.
Reply fileReply(const Request& request, const std::string& file);

/// The server's end of a push channel.
class Channel {
public:
    virtual ~Channel() = default;
    virtual void send(const std::string& bytes) = 0;
    virtual void drop() = 0;          ///< the connection breaks
    virtual void close() { drop(); }  ///< with a goodbye, where the carrier knows one
    virtual void keep() {}            ///< somebody known has logged in: when it gets crowded, the others go first
};

/// Is called from any thread.
class Service {
public:
    virtual ~Service() = default;
    virtual Reply answer(const Request& request) = 0;
    virtual bool hasChannelAt(const std::string& /*target*/) const { return true; }
    virtual void received(const std::shared_ptr<Channel>& channel, const std::string& message) = 0;
    virtual void closed(const std::shared_ptr<Channel>& channel) = 0;
};

}  // namespace server
