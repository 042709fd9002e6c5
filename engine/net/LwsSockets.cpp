/*
 * Runs each WebSocket with libwebsockets, in a context and on a thread of its own.
 * LwsSockets::connect() starts run(), which reads the address, creates the context, dials and then
 * services it until the phase is Over. The main thread only queues messages or sets isLeaving_
 * under the mutex and wakes the thread, whose callbacks do the writing. Events go through
 * SocketReports back to the LwsSocket. A single alarm, set anew by enter(), limits how long a
 * phase may last.
 */
#include "engine/net/LwsSockets.h"

#include "engine/core/Format.h"
#include "engine/net/Settings.h"

#include <libwebsockets.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>

#include <deque>
#include <mutex>
#include <optional>
#include <thread>

namespace engine::net {
namespace {

struct Address {
    bool secure = false;
    std::string authority;  // host and port, as written
    std::string host;
    int port = 0;
    std::string path;
};

// After the scheme, "game:8443?x" gives host "game", port 8443 and path "/?x". Other schemes, an
// empty host or a port outside 1 to 65535 give nothing, and run() then reports an error.
std::optional<Address> readAddress(std::string_view text)
{
    Address address;
    address.secure = text.starts_with("wss://");
    if (!address.secure && !text.starts_with("ws://")) return {};
    text.remove_prefix(text.find("//") + 2);

    address.authority = text.substr(0, text.find_first_of("/?"));
    address.path = text.substr(address.authority.size());
    if (!address.path.starts_with('/')) address.path.insert(0, "/");

    const auto colon = address.authority.ends_with(']') ? std::string::npos : address.authority.rfind(':');
    address.host = address.authority.substr(0, colon);
    address.port = colon != std::string::npos ? toInt(address.authority.substr(colon + 1)) : address.secure ? 443 : 80;
    if (address.host.starts_with('[')) address.host = address.host.substr(1, address.host.size() - 2);
    if (address.host.empty() || address.port <= 0 || address.port > 65535) return {};
    return address;
}

using Encryption = std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)>;

/// Trusts only the given certificates, or without them those of the system. The library's own settings are lost if connections overlap.
Encryption makeEncryption(const std::string* bundle)
{
    Encryption encryption(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    if (!encryption) return encryption;
    SSL_CTX_set_verify(encryption.get(), SSL_VERIFY_PEER, nullptr);
    // The library may repeat an unfinished write from another buffer, which OpenSSL refuses by
    // default.
    SSL_CTX_set_mode(encryption.get(), SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    if (!bundle) {
        SSL_CTX_set_default_verify_paths(encryption.get());
        return encryption;
    }
    // Doesn't copy, so the bundle must last until the reader is freed.
    BIO* reader = BIO_new_mem_buf(bundle->data(), int(bundle->size()));
    while (X509* certificate = PEM_read_bio_X509(reader, nullptr, nullptr, nullptr)) {
        X509_STORE_add_cert(SSL_CTX_get_cert_store(encryption.get()), certificate);
        X509_free(certificate);
    }
    BIO_free(reader);
    // Left in the thread's queue, it could be taken for a failure of a later call.
    ERR_clear_error();  // the end of the certificates counts as an error
    return encryption;
}

}  // namespace

/// send() and close() are called on the main thread. Everything else runs on the connection's thread.
class LwsConnection {
public:
    explicit LwsConnection(Lifetime transport) : reports_(std::make_shared<SocketReports>(std::move(transport))), settings_(settings()) {}

    SocketReports& reports() const { return *reports_; }
    void run(const std::string& text);

    void send(std::string_view bytes)
    {
        const std::lock_guard lock(mutex_);
        outgoing_.push_back(std::string(LWS_PRE, '\0').append(bytes));
        wake();
    }

    void close()
    {
        reports_->closing();
        const std::lock_guard lock(mutex_);
        isLeaving_ = true;
        wake();
    }

private:
    // Silence leads from Listening to PingDue, the written ping to AwaitingPong, and a pong or a
    // message back to Listening. SayingGoodbye gives queued messages a last chance after close().
    enum class Phase { Connecting, Listening, PingDue, AwaitingPong, SayingGoodbye, Over };

    struct Alarm {
        lws_sorted_usec_list_t entry;  // first, so that its address is the alarm's
        LwsConnection* owner;
    };

    static int dispatch(lws* socket, lws_callback_reasons reason, void* user, void* data, std::size_t size);
    static constexpr lws_protocols kProtocols[] = {{"game", dispatch, 0, 64 << 10, 0, nullptr, 0}, {}};

    // Callers on the main thread hold mutex_, so run() can't destroy the context meanwhile. end()
    // is on the thread that destroys it and needs no lock.
    void wake()
    {
        if (context_) lws_cancel_service(context_);
    }

    lws_context* makeContext(SSL_CTX* encryption);
    bool dial(const Address& address);
    bool handle(lws* socket, lws_callback_reasons reason, std::string_view data);
    bool receive(std::string_view piece);
    bool write();
    void woken();
    void enter(Phase phase, double seconds);
    void timeIsUp();
    void end(bool inOrder);

    std::shared_ptr<SocketReports> reports_;
    Settings settings_;

    std::mutex mutex_;
    lws_context* context_ = nullptr;
    std::deque<std::string> outgoing_;  // each with space for the frame's header in front
    std::atomic<bool> isLeaving_ = false;

    lws* socket_ = nullptr;
    Phase phase_ = Phase::Connecting;
    Alarm alarm_{{}, this};
    std::string incoming_;
};

void LwsConnection::run(const std::string& text)
{
    // Creating and destroying a context changes state that all contexts share.
    static auto& library = *new std::mutex;
    const auto address = readAddress(text);
    const bool secure = address && address->secure;
    // Declared out here to outlive the context, which uses it until it is destroyed.
    const Encryption encryption = secure ? makeEncryption(settings_.certificates.get()) : Encryption(nullptr, SSL_CTX_free);
    if (address && (!secure || encryption)) {
        const std::lock_guard libraryLock(library);
        lws_context* context = makeContext(encryption.get());
        const std::lock_guard lock(mutex_);
        context_ = context;
    }
    if (!context_) return reports_->ended(false);

    enter(Phase::Connecting, settings_.connectSeconds);
    // A close() before the context existed woke nobody, so the flag is checked here. A later one
    // interrupts lws_service().
    if (!isLeaving_ && dial(*address)) {
        while (phase_ != Phase::Over && lws_service(context_, 0) >= 0) {
        }
    }
    end(false);

    lws_sul_cancel(&alarm_.entry);
    std::unique_lock lock(mutex_);
    // Cleared under the lock, so that wake() finds null rather than a context being destroyed.
    // Callbacks during the destruction are ignored because the phase is Over.
    lws_context* context = std::exchange(context_, nullptr);
    lock.unlock();
    const std::lock_guard libraryLock(library);
    lws_context_destroy(context);
}

lws_context* LwsConnection::makeContext(SSL_CTX* encryption)
{
    lws_set_log_level(0, nullptr);
    lws_context_creation_info info{};
    info.port = CONTEXT_PORT_NO_LISTEN;
    info.protocols = kProtocols;
    info.user = this;
    info.options = encryption ? LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT : 0;
    info.provided_client_ssl_ctx = encryption;
    info.http_proxy_address = "";  // null would take one from the environment
    info.alpn = "http/1.1";
    info.fd_limit_per_thread = 8;
    // Later than the alarm of the Connecting phase, so that one decides: 15 seconds give 16 here,
    // and so do 15.5.
    info.timeout_secs = unsigned(settings_.connectSeconds) + 1;
    info.uid = info.gid = -1;
    return lws_create_context(&info);
}

bool LwsConnection::dial(const Address& address)
{
    // Static, because the library keeps the pointer after this call.
    static constexpr lws_retry_bo_t kNoPingsOfItsOwn{};
    lws_client_connect_info info{};
    info.context = context_;
    info.address = address.host.c_str();
    info.port = address.port;
    info.path = address.path.c_str();
    info.host = address.authority.c_str();
    info.ssl_connection = address.secure ? LCCSCF_USE_SSL : 0;
    info.ssl_connection |= LCCSCF_HTTP_NO_FOLLOW_REDIRECT;
    info.alpn = "http/1.1";
    info.local_protocol_name = kProtocols[0].name;
    info.retry_and_idle_policy = &kNoPingsOfItsOwn;
    return lws_client_connect_via_info(&info) != nullptr;
}

int LwsConnection::dispatch(lws* socket, lws_callback_reasons reason, void*, void* data, std::size_t size)
{
    auto* self = socket ? static_cast<LwsConnection*>(lws_context_user(lws_get_context(socket))) : nullptr;
    const std::string_view bytes = reason == LWS_CALLBACK_CLIENT_RECEIVE ? std::string_view(static_cast<char*>(data), size) : "";
    // A result of -1 makes the library close the connection. Once the phase is Over, events are
    // ignored.
    return !self || self->phase_ == Phase::Over || self->handle(socket, reason, bytes) ? 0 : -1;
}

/// False ends the connection.
bool LwsConnection::handle(lws* socket, lws_callback_reasons reason, std::string_view data)
{
    switch (reason) {
        case LWS_CALLBACK_CLIENT_ESTABLISHED:
            socket_ = socket;
            enter(Phase::Listening, settings_.silenceSeconds);
            reports_->opened();
            break;
        case LWS_CALLBACK_CLIENT_RECEIVE:
            return receive(data);
        case LWS_CALLBACK_CLIENT_RECEIVE_PONG:
            if (phase_ == Phase::AwaitingPong) enter(Phase::Listening, settings_.silenceSeconds);
            break;
        case LWS_CALLBACK_CLIENT_WRITEABLE:
            return write();
        // Caused by wake(). It is addressed to the protocol, not to one connection, so woken()
        // uses socket_ and not the socket given here.
        case LWS_CALLBACK_EVENT_WAIT_CANCELLED:
            woken();
            break;
        case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
            // Reported before the library's CLOSED, whose end(false) then no longer counts.
            reports_->ended(true);
            break;
        case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
        case LWS_CALLBACK_CLIENT_CLOSED:
            end(false);
            break;
        default:
            break;
    }
    return true;
}

bool LwsConnection::receive(std::string_view piece)
{
    if (phase_ == Phase::SayingGoodbye) return true;
    if (incoming_.size() + piece.size() > kLargestMessage) {
        end(false);
        return false;
    }
    // A message proves that the server is there, so it also replaces a due ping or an awaited
    // pong.
    enter(Phase::Listening, settings_.silenceSeconds);
    incoming_.append(piece);
    // A message can span several frames, and a frame several calls. Only the last piece of the
    // last frame satisfies both conditions.
    if (lws_is_final_fragment(socket_) && lws_remaining_packet_payload(socket_) == 0) reports_->received(std::exchange(incoming_, {}));
    return true;
}

bool LwsConnection::write()
{
    std::unique_lock lock(mutex_);
    const bool isPing = phase_ == Phase::PingDue;
    // Queued messages go out before the goodbye, since closing waits for an empty queue. The false
    // result makes the library send the reason and close.
    if (!isPing && outgoing_.empty()) {
        if (!isLeaving_) return true;
        lws_close_reason(socket_, LWS_CLOSE_STATUS_NORMAL, nullptr, 0);
        return false;
    }
    std::string frame(LWS_PRE, '\0');
    if (isPing) {
        // Set without enter(), so the alarm of PingDue runs on: its seconds cover both sending the
        // ping and waiting for the pong. By default a silent server is given up after 60 + 20 = 80
        // seconds.
        phase_ = Phase::AwaitingPong;
        frame += "?";  // the library doesn't report an empty pong
    } else {
        frame = std::move(outgoing_.front());
        outgoing_.pop_front();
    }
    lock.unlock();

    // One frame is written per callback, so this asks for the next. The last one finds the queue
    // empty and returns or closes.
    lws_callback_on_writable(socket_);
    auto* payload = reinterpret_cast<unsigned char*>(frame.data()) + LWS_PRE;
    return lws_write(socket_, payload, frame.size() - LWS_PRE, isPing ? LWS_WRITE_PING : LWS_WRITE_BINARY) >= 0;
}

void LwsConnection::woken()
{
    constexpr double kGoodbyeSeconds = 0.3;
    if (isLeaving_ && !socket_) return end(true);
    // Entered once only, or each wake() would start the 0.3 seconds again.
    if (isLeaving_ && phase_ != Phase::SayingGoodbye) enter(Phase::SayingGoodbye, kGoodbyeSeconds);
    if (socket_) lws_callback_on_writable(socket_);
}

void LwsConnection::enter(Phase phase, double seconds)
{
    phase_ = phase;
    const auto ring = [](lws_sorted_usec_list_t* entry) { reinterpret_cast<Alarm*>(entry)->owner->timeIsUp(); };
    // The same entry is used each time, so a new phase replaces the alarm of the one before. 0.3
    // seconds become 300000 microseconds.
    lws_sul_schedule(context_, 0, &alarm_.entry, ring, lws_usec_t(seconds * LWS_US_PER_SEC));
}

void LwsConnection::timeIsUp()
{
    if (phase_ != Phase::Listening) return end(phase_ != Phase::Connecting);
    enter(Phase::PingDue, settings_.pongSeconds);
    lws_callback_on_writable(socket_);
}

void LwsConnection::end(bool inOrder)
{
    phase_ = Phase::Over;
    reports_->ended(inOrder);
    wake();  // the library checks alarms before it waits, not after
}

namespace {

class LwsSocket : public WebSocket {
public:
    explicit LwsSocket(std::shared_ptr<LwsConnection> connection) : connection_(std::move(connection))
    {
        connection_->reports().sendTo(this);
    }
    ~LwsSocket() override { LwsSocket::close(); }

    State state() const override { return connection_->reports().state(); }

    bool send(std::string_view bytes) override
    {
        // The connection may end right after this check, so true means queued, not sent.
        if (state() != State::Open) return false;
        connection_->send(bytes);
        return true;
    }

    void close() override
    {
        connection_->reports().sendTo(nullptr);
        connection_->close();
    }

private:
    std::shared_ptr<LwsConnection> connection_;
};

}  // namespace

std::unique_ptr<WebSocket> LwsSockets::connect(const std::string& address, Lifetime transport)
{
    std::erase_if(running_, [](const Running& each) { return each.ended.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    const auto connection = std::make_shared<LwsConnection>(std::move(transport));
    std::promise<void> ended;
    running_.push_back({connection, ended.get_future()});
    std::thread([connection, address, ended = std::move(ended)]() mutable {
        connection->run(address);
        // Frees what OpenSSL keeps for this thread. It must happen before set_value(), after which
        // the destructor no longer waits and the process may exit.
        OPENSSL_thread_stop();
        ended.set_value();
    }).detach();
    return std::make_unique<LwsSocket>(connection);
}

LwsSockets::~LwsSockets()
{
    // All are told first and then share one deadline, so ten connections also take about 800
    // milliseconds at most, which leaves room for the goodbye's 300. A thread still blocked in a
    // lookup is left behind, and its shared pointer keeps the connection alive.
    for (const Running& each : running_) {
        if (const auto connection = each.connection.lock()) connection->close();
    }
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(800);
    for (const Running& each : running_) each.ended.wait_until(deadline);
}

}  // namespace engine::net
