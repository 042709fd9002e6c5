/*
 * Carries lists of texts over a stream socket, and uses them to let a game talk to a server in
 * another process. ServerElsewhere packs a request or message into a list and waits for the reply;
 * ServerHere unpacks it, asks the real server and adds whatever the server pushed meanwhile. Both
 * sides must agree on the order of the texts, and on which kinds get a reply: "closed" gets none.
 */
#include "tests/kills/Line.h"

#include "engine/core/Format.h"

#include <sys/socket.h>
#include <unistd.h>

using namespace engine;

namespace kills {
namespace {

constexpr std::string_view kRequest = "request", kMessage = "message", kClosed = "closed";

template <class Number>
void append(std::string& bytes, Number number)
{
    // Copies the number as it lies in memory, so both ends need the same size and byte order.
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

std::string joined(const Texts& lines)
{
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
}

}  // namespace

Line::~Line() { close(socket_); }

bool Line::send(const Texts& texts) const
{
    std::string bytes;
    // The count goes first, then each text after its size. With eight-byte sizes, a list with just
    // "ab" takes 8 + 8 + 2 = 18 bytes.
    append(bytes, texts.size());
    for (const std::string& text : texts) {
        append(bytes, text.size());
        bytes += text;
    }
    for (std::size_t sent = 0; sent < bytes.size();) {
        // A send may take only a part of the bytes, hence the loop. MSG_NOSIGNAL turns a closed
        // other end into an error instead of a signal that ends the process.
        const auto count = ::send(socket_, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return false;
        sent += std::size_t(count);
    }
    return true;
}

bool Line::read(void* bytes, std::size_t count) const { return count == 0 || recv(socket_, bytes, count, MSG_WAITALL) == ssize_t(count); }

Texts Line::receive() const
{
    std::size_t count = 0, size = 0;
    if (!read(&count, sizeof count)) return {};
    Texts texts(count);
    for (std::string& text : texts) {
        if (!read(&size, sizeof size)) return {};
        text.resize(size);
        if (!read(text.data(), size)) return {};
    }
    return texts;
}

server::Reply ServerElsewhere::answer(const server::Request& request)
{
    line_.send({std::string(kRequest), request.method, request.address, request.body, joined(request.headers)});
    const Texts answer = line_.receive();
    // A reply has at least status, body and headers; fewer texts mean that the line has closed.
    if (answer.size() < 3) return {0};
    deliver(std::span(answer).subspan(3));
    return {.status = toInt(answer[0]), .body = answer[1], .headers = split(answer[2], "\n")};
}

void ServerElsewhere::received(const std::shared_ptr<server::Channel>& channel, const std::string& message)
{
    channel_ = channel;
    line_.send({std::string(kMessage), message});
    deliver(line_.receive());
}

void ServerElsewhere::closed(const std::shared_ptr<server::Channel>&) { line_.send({std::string(kClosed)}); }

void ServerElsewhere::deliver(std::span<const std::string> pushes) const
{
    for (const std::string& push : pushes) {
        if (channel_) channel_->send(push);
    }
}

Texts ServerHere::answer(const Texts& message)
{
    Texts answer;
    if (message[0] == kRequest) {
        const server::Reply reply = server_.answer({message[1], message[2], message[3], split(message[4], "\n")});
        answer = {toText(reply.status), reply.body, joined(reply.headers)};
    }
    if (message[0] == kMessage) server_.received(pushes_, message[1]);
    if (message[0] == kClosed) server_.closed(pushes_);
    // Takes the waiting pushes out, so that each is handed over once.
    std::ranges::move(std::exchange(pushes_->waiting, {}), std::back_inserter(answer));
    return answer;
}

}  // namespace kills
