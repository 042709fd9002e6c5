/*
 * Plays the network's part inside the program: requests, downloads and WebSockets are answered by
 * the functions in LocalServerFunctions. Work waits in posted or delayed functions that hold State
 * weakly, so what is still under way is dropped when the transport is destroyed. A request goes
 * through ask(), which calls the server and brings the answer back; fetch() builds on it and pours
 * the body into a file piece by piece. A Socket and the server's functions meet in a Connection,
 * whose two Lanes keep the order in each direction.
 */
#include "engine/net/LocalTransport.h"

#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/net/DownloadFile.h"
#include "engine/net/Reports.h"
#include "engine/net/Settings.h"
#include "engine/scene/Timing.h"

namespace engine {
namespace {

constexpr std::size_t kBytesAFrame = 128 << 10;

/// The answer as the game gets it, after the given delay and damage.
HttpAnswer asItArrives(LocalAnswer local, double readSeconds)
{
    HttpAnswer& answer = local.answer;
    // A delay equal to the limit still arrives. With a limit of 20, a delay of 25 becomes this
    // failure, which ask() hands over after 20 seconds, whatever the server had answered.
    if (local.delay > readSeconds) return {false, 0, "", "", "timed out"};
    answer.succeeded = net::isSuccess(answer.status) && !local.truncated;
    if (local.truncated) {
        answer.body.resize(answer.body.size() / 2);
        answer.error = "cut short";
    } else if (!answer.succeeded && answer.error.empty()) {
        answer.error = answer.status ? format("status %d", answer.status) : "no connection";
    }
    // The name is a reference, so a plain return would copy the body.
    return std::move(answer);
}

}  // namespace

struct LocalTransport::State : std::enable_shared_from_this<State> {
    LocalServerFunctions server;

    template <class F>
    Callback<void()> whileAlive(F f)
    {
        // A strong pointer would let waiting work keep State alive after the transport. The lock
        // holds it only during the call, even if f destroys the transport.
        return [weak = weak_from_this(), f = std::move(f)] {
            if (const auto self = weak.lock()) f(*self);
        };
    }

    /// Immediately if there is no delay.
    template <class F>
    void arrive(double seconds, F f)
    {
        seconds > 0 ? after(seconds, whileAlive(std::move(f))) : f(*this);
    }

    void ask(const HttpRequest& request, double readSeconds, const Callback<void(const HttpAnswer&)>& ended)
    {
        arrive(server.travel(), [=](State& state) {
            LocalAnswer local = state.server.answer(request);
            // The way there isn't counted against the limit. With 1 second each way and a delay of
            // 2, the server is asked after 1 second and the game gets the answer 3 seconds later.
            local.delay += state.server.travel();
            const double delay = std::min(local.delay, readSeconds);
            state.arrive(delay, [ended, answer = asItArrives(std::move(local), readSeconds)](State&) { ended(answer); });
        });
    }

    void fetch(const std::string& address, const std::string& target, bool resume, const std::shared_ptr<net::DownloadReports>& reports)
    {
        if (reports->isCancelled()) return;
        HttpRequest request;
        request.address = address;
        const std::string range = resume ? net::DownloadFile(target, resume).rangeHeader() : "";
        if (!range.empty()) request.headers.push_back(range);

        ask(request, net::settings().readSeconds, [=, this](const HttpAnswer& answer) {
            if (reports->isCancelled()) return;
            const auto file = std::make_shared<net::DownloadFile>(target, resume);
            if (answer.status == 0) return reports->end(Download::Result::Network);
            if (!net::isSuccess(answer.status)) {
                return file->startAnew() ? fetch(address, target, resume, reports) : reports->end(Download::Result::Status);
            }
            if (!file->begin(answer.status, answer.headers)) return reports->end(file->finish(false));
            pour(std::make_shared<const HttpAnswer>(answer), 0, file, reports);
        });
    }

    /// Sends a piece in each frame, like a fast network, so that a large download shows its progress and can be interrupted.
    void pour(const std::shared_ptr<const HttpAnswer>& answer, std::size_t from, const std::shared_ptr<net::DownloadFile>& file,
              const std::shared_ptr<net::DownloadReports>& reports)
    {
        if (reports->isCancelled()) return;
        const std::string_view piece = std::string_view(answer->body).substr(from, kBytesAFrame);
        const std::size_t next = from + piece.size();
        const bool written = file->write(piece);
        if (written) reports->progress(file->received(), file->total());
        // 300 KiB go out as 128, 128 and 44, in three frames. An empty body ends here in the first
        // call. A truncated answer is written too, but finish() is told that it failed.
        if (!written || next == answer->body.size()) return reports->end(file->finish(answer->succeeded));
        post(whileAlive([=](State& state) { state.pour(answer, next, file, reports); }));
    }
};

/// The server's end of a connection.
class LocalTransport::Connection : public LocalPeer, public std::enable_shared_from_this<Connection> {
public:
    explicit Connection(const std::shared_ptr<State>& state) : state_(state), reports_(std::make_shared<net::SocketReports>(state)) {}

    net::SocketReports& reports() const { return *reports_; }

    void send(const std::string& bytes) override
    {
        if (bytes.size() > net::kLargestMessage) return drop();
        toGame([bytes](Connection& self) { self.reports().received(bytes); });
    }
    void drop() override
    {
        // Travels behind the messages already sent, so the game still gets those first.
        toGame([](Connection& self) { self.end(false); });
    }

    void open(const std::string& address)
    {
        toServer([address](Connection& self, LocalServerFunctions& server) {
            // The game may have closed the socket meanwhile. Then the server never hears of this
            // connection, and isKnown_ stays false so that closed isn't called either.
            if (self.reports().state() != WebSocket::State::Connecting) return;
            self.isKnown_ = server.opened(address, self.shared_from_this());
            self.toGame([isKnown = self.isKnown_](Connection& own) { isKnown ? own.reports().opened() : own.reports().ended(false); });
        });
    }

    void deliver(std::string bytes)
    {
        toServer([bytes = std::move(bytes)](Connection& self, LocalServerFunctions& server) {
            if (self.isKnown_) server.received(self, bytes);
        });
    }

    void end(bool inOrder)
    {
        // Both sides can end a connection, even at the same time: SocketReports ignores the second
        // end, and the exchange below calls the server's closed at most once, after the messages
        // already on the way.
        reports_->ended(inOrder);
        toServer([](Connection& self, LocalServerFunctions& server) {
            if (std::exchange(self.isKnown_, false)) server.closed(self);
        });
    }

private:
    /// One direction, in which everything arrives in the order in which it was sent.
    struct Lane {
        double lastArrival = 0;

        double travel(State& state)
        {
            constexpr double kApart = 1e-6;
            const double now = Clock::seconds(), seconds = state.server.travel();
            // At 10.0 a message with 0.5 seconds is due at 10.5. One sent at 10.1 with 0.1 would
            // overtake it, so it is moved to 10.500001 and 0.400001 is returned. With no delay and
            // nothing ahead, the result is zero or less, which callers treat as no delay.
            if (seconds > 0 || lastArrival > now) lastArrival = std::max(now + seconds, lastArrival + kApart);
            return lastArrival - now;
        }
    };

    void toServer(const Callback<void(Connection&, LocalServerFunctions&)>& f)
    {
        const auto state = state_.lock();
        if (!state) return;
        // Keeps the Connection until this arrives, even if the Socket is gone, so its last
        // messages and its end still reach the server.
        const auto arrive = state->whileAlive([self = shared_from_this(), f](State& s) { f(*self, s.server); });
        const double seconds = toServer_.travel(*state);
        // Posted even without a delay, so the server's functions don't run inside the game's
        // connect(), send() or close().
        seconds > 0 ? after(seconds, arrive) : post(arrive);
    }

    void toGame(const Callback<void(Connection&)>& f)
    {
        if (const auto state = state_.lock()) state->arrive(toGame_.travel(*state), [self = shared_from_this(), f](State&) { f(*self); });
    }

    std::weak_ptr<State> state_;
    std::shared_ptr<net::SocketReports> reports_;
    Lane toServer_, toGame_;
    bool isKnown_ = false;  // by the server: between its "opened" and "closed"
};

/// The game's end.
class LocalTransport::Socket : public WebSocket {
public:
    explicit Socket(std::shared_ptr<Connection> connection) : connection_(std::move(connection)) { connection_->reports().sendTo(this); }
    ~Socket() override { Socket::close(); }

    WebSocket::State state() const override { return connection_->reports().state(); }

    bool send(std::string_view bytes) override
    {
        if (state() != WebSocket::State::Open) return false;
        connection_->deliver(std::string(bytes));
        return true;
    }

    void close() override
    {
        // Cleared first, so that the game gets no onClose for its own close().
        connection_->reports().sendTo(nullptr);
        if (state() != WebSocket::State::Closed) connection_->end(true);
    }

private:
    std::shared_ptr<Connection> connection_;
};

LocalTransport::LocalTransport(LocalServerFunctions server) : state_(std::make_shared<State>()) { state_->server = std::move(server); }
LocalTransport::~LocalTransport() = default;

void LocalTransport::start(const HttpRequest& request, Callback<void(const HttpAnswer&)> ended)
{
    // Read now, so that a later change of the timeouts doesn't touch a request already started.
    const double readSeconds = net::settings().readSeconds;
    post(state_->whileAlive([request, readSeconds, ended = std::move(ended)](State& state) { state.ask(request, readSeconds, ended); }));
}

std::unique_ptr<WebSocket> LocalTransport::connect(const std::string& address)
{
    const auto connection = std::make_shared<Connection>(state_);
    connection->open(address);
    return std::make_unique<Socket>(connection);
}

void LocalTransport::fetch(const std::string& address, const std::string& target, bool resume,
                           std::shared_ptr<net::DownloadReports> reports)
{
    post(state_->whileAlive([=](State& state) { state.fetch(address, target, resume, reports); }));
}

}  // namespace engine
