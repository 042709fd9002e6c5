// The game server as a separate program, for ./play --server URL.
#include "server/Listener.h"
#include "server/Server.h"

#include <sys/resource.h>

#include <charconv>
#include <csignal>
#include <cstdio>
#include <ctime>

namespace {

/// Nothing if the text isn't a port.
std::optional<int> portIn(const std::string& text)
{
    int port = 0;
    const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), port);
    // "80x" is read as 80 but ends before the x, empty text and 99999999999 give a fault, and -1
    // fails the range.
    const bool isPort = fault == std::errc() && end == text.data() + text.size() && port >= 0 && port <= 65535;
    return isPort ? std::optional(port) : std::nullopt;
}

/// Every connection needs two of them, and a program starts with only 1024.
void allowManyFileHandles()
{
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // A process may raise its soft limit up to the hard one without special rights.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

constexpr const char* kHelp = R"(  --port N             the port, 9010 by default; 0 means any free one
  --state FILE         saves the players in this file; without it, they are lost when the server ends
  --cdn DIR            offers the packs that packc has published in this folder for download
  --certificate FILE   encrypts the traffic; needs --key, too
  --key FILE           the certificate's private key

Only this computer can reach the server. While it runs, it can be told to misbehave:
  curl -d '{"Path":"Login","Times":2,"Status":500}' URL/local/fail      or "Delay":30, "Cut":true, "Damaged":true
  curl -d '{"Maintenance":true,"StopMessage":"Soon"}' URL/local/service    {} lets the game in again
  curl -d '' URL/local/drop                                             cuts all push channels
  curl -d '{"Player":1001,"Reason":"why"}' URL/local/block              without a reason it lets the player in again
  curl -d '{"Player":1001,"Subject":"Hi","Ruby":50}' URL/local/mail
  curl -d '{"NoticeTitle":"Hi","NoticeText":"..."}' URL/local/notice    an emergency notice for all who play
)";

}  // namespace

// Returns 2 for wrong arguments, 1 if the server or its listener can't start, and 0 after --help
// or an ending signal.
int main(int count, char** arguments)
{
    std::map<std::string, std::string> options = {{"--port", "9010"}, {"--state", ""}, {"--cdn", ""}, {"--certificate", ""}, {"--key", ""}};
    for (int i = 1; i < count; i += 2) {
        // Options come in pairs of name and value, and a repeated one keeps its last value. --help
        // isn't in the map, so it ends here like an unknown name, but with 0.
        if (!options.contains(arguments[i]) || i + 1 == count) {
            std::fputs(kHelp, stdout);
            return std::string_view(arguments[i]) == "--help" ? 0 : 2;
        }
        options[arguments[i]] = arguments[i + 1];
    }
    const auto port = portIn(options["--port"]);
    if (!port) {
        std::fprintf(stderr, "--port needs a number up to 65535\n");
        return 2;
    }
    allowManyFileHandles();

    // Blocked before other threads start, so that these signals arrive here.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    // The clock is passed as a function, so that the time is read anew at each call, in whole
    // seconds since 1970.
    server::Server game(options["--state"], [] { return std::int64_t(std::time(nullptr)); });
    if (!game.isUsable()) return 1;
    game.setPackFolder(options["--cdn"]);
    // Declared after game, so it is destroyed first when main returns.
    const auto listener = server::Listener::open(game, {*port, options["--certificate"], options["--key"]});
    if (!listener) return 1;
    std::printf("./play --server %s\n", listener->address().c_str());
    // Output to a pipe or file is buffered: without this, a program that waits for the address
    // wouldn't see it while the server runs.
    std::fflush(stdout);

    int ending = 0;
    // sigwait() returns 0 once one of the blocked signals arrives. As the signal doesn't kill the
    // process, main returns normally and the destructors of listener and game run.
    return sigwait(&endings, &ending);
}
