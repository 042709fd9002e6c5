#include "engine/net/Http.h"

#include "engine/core/Log.h"
#include "engine/net/Settings.h"
#include "engine/net/Transport.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

template <class Keeps>
std::string escaped(std::string_view text, Keeps keeps)
{
    constexpr std::string_view kDigits = "0123456789ABCDEF";
    std::string result;
    result.reserve(text.size());
    for (const unsigned char byte : text) {
        if (keeps(byte)) {
            result += char(byte);
        } else {
            result += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
        }
    }
    return result;
}

void start(HttpRequest request, bool inTurn, Callback<void(const HttpAnswer&)> done)
{
    request.address = net::addressOnTheWire(request.address);
    // This logs the tag instead of the address, which may contain the session's key.
    Transport::current().send(request, inTurn, [tag = request.tag, done = std::move(done)](const HttpAnswer& answer) {
        if (!answer.succeeded) log::info("request %s failed: %s", tag, answer.error);
        done(answer);
    });
}

}  // namespace

net::Settings& net::settings()
{
    static auto* settings = new Settings;
    return *settings;
}

std::string net::addressOnTheWire(std::string_view address)
{
    return escaped(address, [](unsigned char byte) { return byte > ' ' && byte <= '~' && byte != '#'; });
}

std::string urlEncode(std::string_view text)
{
    return escaped(text, [](unsigned char byte) {
        const bool isLetter = (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z');
        return isLetter || (byte >= '0' && byte <= '9') || byte == '-' || byte == '.' || byte == '_' || byte == '~';
    });
}

void HttpClient::send(const HttpRequest& request, Callback<void(const HttpAnswer&)> done) { start(request, false, std::move(done)); }
void HttpClient::sendInTurn(const HttpRequest& request, Callback<void(const HttpAnswer&)> done) { start(request, true, std::move(done)); }
int HttpClient::pending() { return Transport::current().pending(); }

void HttpClient::setTimeouts(double connectSeconds, double readSeconds)
{
    net::settings().connectSeconds = connectSeconds;
    net::settings().readSeconds = readSeconds;
}

void HttpClient::setCertificates(std::string_view asset)
{
    std::string bundle = Files::readText(asset);
    if (bundle.empty() && !asset.empty()) log::info("no certificates in %s: using those of the system", asset);
    net::settings().certificates = bundle.empty() ? nullptr : std::make_shared<const std::string>(std::move(bundle));
}

}  // namespace engine
