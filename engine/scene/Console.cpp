#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

// A console for developers. It answers text lines from this computer, between two frames.
namespace engine {

namespace {

constexpr std::size_t kLongestLine = 256;

struct Client {
    int socket = -1;
    std::string received;
    std::string unsent;
};

int door = -1;

std::vector<Client>& clients()
{
    static auto& all = *new std::vector<Client>;
    return all;
}

void describe(const Node* node, std::size_t depth, std::string& text)
{
    if (!node) return;
    const Size size = node->getContentSize();
    text += std::string(depth * 2, ' ');
    text += format("%s \"%s\" at %.0f, %.0f size %.0f x %.0f%s\n", node->typeName(), node->getName(), node->getPositionX(),
                   node->getPositionY(), size.width, size.height, node->isVisible() ? "" : " hidden");
    for (const Node* child : node->getDrawnChildren()) describe(child, depth + 1, text);
}

std::string answer(std::string_view command)
{
    if (command == "tree") {
        std::string text;
        describe(Director::getScene(), 0, text);
        describe(Director::getOverlay(), 0, text);
        return text;
    }
    if (command == "stats") {
        const Director::Stats stats = Director::getStats();
        return format("%.1f fps, %.2f ms, %d objects\n", stats.framesPerSecond, stats.frameMilliseconds, Object::living());
    }
    if (command == "end") {
        Director::end();
        return "ending\n";
    }
    return "commands: tree, stats, end\n";
}

/// False if the client has gone.
bool serve(Client& client)
{
    char bytes[kLongestLine];
    const ssize_t count = recv(client.socket, bytes, sizeof bytes, 0);
    if (count < 0 && errno != EAGAIN && errno != EINTR) return false;
    if (count > 0) client.received.append(bytes, std::size_t(count));

    for (std::size_t end; (end = client.received.find('\n')) != std::string::npos; client.received.erase(0, end + 1)) {
        const auto words = split(std::string_view(client.received).substr(0, end), " \r\t");
        if (!words.empty()) client.unsent += answer(words[0]);
    }
    if (client.unsent.empty()) return count != 0 && client.received.size() <= kLongestLine;

    const ssize_t sent = send(client.socket, client.unsent.data(), client.unsent.size(), MSG_NOSIGNAL);
    if (sent > 0) client.unsent.erase(0, std::size_t(sent));
    return sent >= 0 || errno == EAGAIN;
}

}  // namespace

void frame::openConsole(int port)
{
    closeConsole();
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(std::uint16_t(port));
    const int on = 1;
    door = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    setsockopt(door, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    if (bind(door, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 && listen(door, 4) == 0) return;
    log::warn("no console on port %d", port);
    closeConsole();
}

int frame::getConsolePort()
{
    sockaddr_in address{};
    socklen_t size = sizeof address;
    return door >= 0 && getsockname(door, reinterpret_cast<sockaddr*>(&address), &size) == 0 ? ntohs(address.sin_port) : 0;
}

void frame::readConsole()
{
    if (door < 0) return;
    const int newcomer = accept4(door, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (newcomer >= 0) clients().push_back({newcomer, {}, {}});
    for (Client& client : clients()) {
        if (!serve(client)) close(std::exchange(client.socket, -1));
    }
    std::erase_if(clients(), [](const Client& client) { return client.socket < 0; });
}

void frame::closeConsole()
{
    for (const Client& client : std::exchange(clients(), {})) close(client.socket);
    if (door >= 0) close(std::exchange(door, -1));
}

}  // namespace engine
