#include "server/Connection.h"

#include <openssl/evp.h>

#include <charconv>
#include <utility>

namespace server {
namespace {

constexpr std::size_t kLargestHead = 64 << 10;
constexpr std::string_view kEndOfHead = "\r\n\r\n";

enum Opcode { Binary = 2, Close = 8, Ping = 9, Pong = 10 };

std::string frame(Opcode opcode, std::string_view payload)
{
    const std::size_t size = payload.size();
    const int sizeBytes = size < 126 ? 0 : size < 65536 ? 2 : 8;
    std::string bytes = {char(0x80 | opcode), char(sizeBytes == 0 ? size : sizeBytes == 2 ? 126 : 127)};
    for (int i = sizeBytes - 1; i >= 0; --i) bytes += char(size >> (8 * i));
    return bytes.append(payload);
}

/// Confirms the client's request for a WebSocket, as the protocol demands.
std::string acceptance(const std::string& key)
{
    const std::string text = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char digest[20];
    unsigned char encoded[29];
    EVP_Digest(text.data(), text.size(), digest, nullptr, EVP_sha1(), nullptr);
    EVP_EncodeBlock(encoded, digest, sizeof digest);
    return reinterpret_cast<const char*>(encoded);
}

/// A header line that other programs might read differently: folded, with a space in its name, or with a line break inside.
bool isOdd(const std::string& line)
{
    return line.substr(0, line.find(':')).find(' ') != line.npos || line.find(':') == line.npos ||
           std::ranges::any_of(line, [](unsigned char letter) { return letter < ' '; });
}

/// Nothing unless the size is given once, in digits. If a body were taken for too short, its rest would be read as another request.
std::optional<std::size_t> bodySize(const Request& request)
{
    const int stated = request.count("Content-Length");
    if (stated == 0) return 0;
    const std::string digits = request.header("Content-Length");
    std::size_t size = 0;
    const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), size);
    return stated == 1 && fault == std::errc() && end == digits.data() + digits.size() ? std::optional(size) : std::nullopt;
}

}  // namespace

void Connection::serve(ssl_ctx_st* encryption)
{
    bool goesOn = !encryption || wire_.encrypt(encryption);
    Request request;
    while (goesOn) {
        const int fault = readRequest(encryption ? "https://" : "http://", request);
        if (fault > 0 && writeReply({fault, "the request is refused"})) wire_.end();
        if (fault != 0) break;
        const std::string key = request.header("Sec-WebSocket-Key");
        const bool isChannel = !key.empty() && service_.hasChannelAt(request.target());
        if (isChannel) serveChannel(key);
        heardAt_ = std::chrono::steady_clock::time_point::max();
        goesOn = !isChannel && writeReply(service_.answer(request));
        heardAt_ = std::chrono::steady_clock::now();
    }
    drop();
}

void Connection::drop()
{
    leave();
    wire_.cut();
}

/// Returns 0 if the request is complete, a status to refuse it with, or -1 if the connection has ended.
int Connection::readRequest(std::string_view scheme, Request& request)
{
    constexpr int kEnded = -1, kBad = 400, kForbidden = 403, kNoLength = 411, kBodyTooLarge = 413, kHeadTooLarge = 431;
    std::string head;
    if (!wire_.readUntil(kEndOfHead, kLargestHead, head)) return kEnded;
    if (!head.ends_with(kEndOfHead)) return kHeadTooLarge;
    request.headers.clear();
    const std::string line = head.substr(0, head.find("\r\n"));  // "POST /path HTTP/1.1"
    for (std::size_t begin = line.size() + 2; begin + 2 < head.size(); begin += request.headers.back().size() + 2) {
        request.headers.push_back(head.substr(begin, head.find("\r\n", begin) - begin));
    }

    const auto afterMethod = line.find(' ');
    const auto afterTarget = line.rfind(' ');
    if (afterMethod == afterTarget || std::ranges::any_of(request.headers, isOdd)) return kBad;
    request.method = line.substr(0, afterMethod);
    request.address = std::string(scheme) + request.header("Host") + line.substr(afterMethod + 1, afterTarget - afterMethod - 1);
    if (request.count("Origin") > 0) return kForbidden;  // web pages may send to this computer, too; the game sends no "Origin"
    if (request.count("Transfer-Encoding") > 0) return kNoLength;
    const auto size = bodySize(request);
    if (!size) return kBad;
    if (*size > kLargestBody) return kBodyTooLarge;
    return wire_.read(*size, request.body) ? 0 : kEnded;
}

/// Sends it in pieces, so that slow clients cost no memory, and clients that receive nothing are noticed. False if it was the last reply.
bool Connection::writeReply(const Reply& reply)
{
    constexpr std::size_t kPiece = 64 << 10;
    wire_.pause(reply.delay);
    if (reply.status == 0) return false;
    const bool isLast = isLeaving_;
    std::string bytes = "HTTP/1.1 " + std::to_string(reply.status) + (reply.status < 400 ? " OK" : " Error") + "\r\n";
    for (const std::string& line : reply.headers) bytes += line + "\r\n";
    if (isLast) bytes += "Connection: close\r\n";
    bytes += "Content-Length: " + std::to_string(reply.size()) + "\r\n\r\n";

    const std::size_t size = reply.cut ? reply.size() / 2 : reply.size();
    std::size_t sent = 0;
    isAnswered_ = true;
    do {
        const std::string piece = reply.piece(sent, std::min(kPiece, size - sent));
        if ((piece.empty() && sent < size) || !wire_.write(bytes + piece)) return false;
        sent += piece.size();
        bytes.clear();
        heardAt_ = std::chrono::steady_clock::now();
    } while (sent < size);
    isAnswered_ = false;
    if (isLast) wire_.end();
    return !isLast && !reply.cut;
}

void Connection::serveChannel(const std::string& key)
{
    enqueue("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " + acceptance(key) +
            "\r\n\r\n");
    std::string message;
    while (writeWaitingFrames()) {
        if (wire_.waitForBytes() && !readFrame(message)) break;
    }
    service_.closed(shared_from_this());
}

/// Adds the frame to the message, and passes that on when it is complete. False if the channel has ended.
bool Connection::readFrame(std::string& message)
{
    std::string head;
    if (!wire_.read(2, head)) return false;
    const bool isLast = head[0] & 0x80;
    const bool isMasked = head[1] & 0x80;
    const int opcode = head[0] & 0x0F;
    std::uint64_t size = head[1] & 0x7F;
    if (size >= 126) {
        if (!wire_.read(size == 126 ? 2 : 8, head)) return false;
        size = 0;
        for (const unsigned char byte : head) size = size << 8 | byte;
    }

    std::string mask;
    std::string payload;
    if (!isMasked || size > kLargestBody - message.size() || !wire_.read(4, mask) || !wire_.read(size, payload)) return false;
    for (std::size_t i = 0; i < payload.size(); ++i) payload[i] ^= mask[i % 4];

    if (isKept_) heardAt_ = std::chrono::steady_clock::now();
    if (opcode == Close) wire_.write(frame(Close, payload));
    if (opcode == Ping) enqueue(frame(Pong, payload));
    if (opcode >= Close) return opcode != Close;
    message += payload;
    if (isLast) service_.received(shared_from_this(), std::exchange(message, {}));
    return true;
}

bool Connection::writeWaitingFrames()
{
    std::unique_lock lock(mutex_);
    const std::string frames = std::exchange(waitingFrames_, {});
    lock.unlock();
    return wire_.write(frames);
}

void Connection::enqueue(std::string frame)
{
    const std::lock_guard lock(mutex_);
    waitingFrames_ += frame;
    wire_.wake();
}

void Connection::send(const std::string& bytes) { enqueue(frame(Binary, bytes)); }
void Connection::close() { enqueue(frame(Close, "\x03\xE8")); }  // 1000: normal closure

}  // namespace server
