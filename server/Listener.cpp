#include "server/Listener.h"

#include "server/Connection.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <unistd.h>
#include <algorithm>

#include <atomic>
#include <csignal>
#include <list>
#include <thread>

namespace server {

struct Listener::State {
    struct Client {
        std::shared_ptr<Connection> connection;
        const std::chrono::steady_clock::time_point cameAt = std::chrono::steady_clock::now();
        std::atomic<bool> hasEnded = false;
        std::thread thread;

        ~Client()
        {
            if (thread.joinable()) thread.join();
        }
    };

    explicit State(Service& service) : service(service) {}

    ~State()
    {
        isClosing = true;
        shutdown(socket, SHUT_RDWR);
        if (acceptor.joinable()) acceptor.join();
        for (const Client& client : clients) client.connection->drop();
        clients.clear();
        close(socket);
        SSL_CTX_free(encryption);
    }

    bool useCertificate(const Options& options)
    {
        encryption = SSL_CTX_new(TLS_server_method());
        return SSL_CTX_use_certificate_chain_file(encryption, options.certificate.c_str()) == 1 &&
               SSL_CTX_use_PrivateKey_file(encryption, options.key.c_str(), SSL_FILETYPE_PEM) == 1;
    }

    bool listenAt(int wantedPort)
    {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        place.sin_port = htons(std::uint16_t(wantedPort));
        auto* address = reinterpret_cast<sockaddr*>(&place);
        socklen_t size = sizeof place;
        const int on = 1, waitingBytes = 128 << 10;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
        setsockopt(socket, SOL_SOCKET, SO_SNDBUF, &waitingBytes, sizeof waitingBytes);  // larger ones make slow clients look silent
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        if (bind(socket, address, size) != 0 || listen(socket, SOMAXCONN) != 0 || getsockname(socket, address, &size) != 0) return false;
        port = ntohs(place.sin_port);
        return true;
    }

    void acceptClients()
    {
        // Without this, an encrypted write to a client that has gone would end the program. The clients' threads inherit it.
        sigset_t brokenPipe;
        sigemptyset(&brokenPipe);
        sigaddset(&brokenPipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

        while (!isClosing) {
            const int accepted = accept4(socket, nullptr, nullptr, SOCK_CLOEXEC);
            while (isCrowded() && !isClosing) makeRoom();
            accepted < 0 ? makeRoom() : welcome(accepted);  // it fails when no file handle is left
        }
    }

    void welcome(int accepted)
    {
        ++connections;
        Client& client = clients.emplace_back();
        client.connection = std::make_shared<Connection>(accepted, service);
        try {
            client.thread = std::thread([this, &client] {
                client.connection->serve(encryption);
                client.hasEnded = true;
            });
        } catch (const std::system_error&) {
            clients.pop_back();  // no thread is left
        }
    }

    static bool isKept(const Client& client) { return client.connection->isKept(); }
    static bool isGuest(const Client& client) { return !isKept(client) && !client.connection->isLeaving(); }

    /// Guests are all clients except the players' push channels. Those told to leave don't count as guests any more, but their number is
    /// limited, too.
    bool isCrowded()
    {
        clients.remove_if([](const Client& client) { return client.hasEnded.load(); });
        const auto channels = std::ranges::count_if(clients, isKept);
        return channels > kMostChannels || std::ranges::count_if(clients, isGuest) >= kMostGuests ||
               std::ssize(clients) - channels >= 2 * kMostGuests;
    }

    /// Drops guests that have been silent for a while; it takes longer during an answer, because slow connections receive that with pauses.
    /// The oldest of the others must leave after its next answer, so that everybody gets a turn. Meanwhile, new clients wait at the socket.
    void makeRoom()
    {
        const auto now = std::chrono::steady_clock::now();
        const auto before = now - kPatience;
        for (const Client& client : clients) {
            const bool isSlow = client.connection->isAnswered();
            if (!isKept(client) && client.connection->heardAt() < (isSlow ? now - kPatienceWithSlow : before)) client.connection->drop();
        }
        const auto first = std::ranges::find_if(clients, isGuest);
        if (first != clients.end() && first->cameAt < before) first->connection->leave();

        const auto silence = [](const Client& client) { return std::pair(!isKept(client), client.connection->heardAt()); };
        if (std::ranges::count_if(clients, isKept) > kMostChannels) std::ranges::min_element(clients, {}, silence)->connection->drop();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    static constexpr std::ptrdiff_t kMostGuests = 256, kMostChannels = 1000;
    static constexpr std::chrono::seconds kPatience{3}, kPatienceWithSlow{30};

    Service& service;
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int port = 0;
    SSL_CTX* encryption = nullptr;
    std::atomic<int> connections = 0;
    std::atomic<bool> isClosing = false;
    std::list<Client> clients;  // only for the acceptor while it runs
    std::thread acceptor;
};

std::unique_ptr<Listener> Listener::open(Service& service, const Options& options)
{
    auto state = std::make_unique<State>(service);
    if (!options.certificate.empty() && !state->useCertificate(options)) {
        std::fprintf(stderr, "server: %s or its key can't be used\n", options.certificate.c_str());
        return nullptr;
    }
    if (!state->listenAt(options.port)) {
        std::fprintf(stderr, "server: port %d can't be used\n", options.port);
        return nullptr;
    }
    state->acceptor = std::thread(&State::acceptClients, state.get());
    return std::unique_ptr<Listener>(new Listener(std::move(state)));
}

Listener::Listener(std::unique_ptr<State> state) : state_(std::move(state)) {}
Listener::~Listener() = default;

std::string Listener::address() const
{
    return (state_->encryption ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(state_->port);
}
int Listener::connectionsSoFar() const { return state_->connections; }

}  // namespace server
