#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {
class LocalHost;
}
namespace server {
class Server;
}

namespace desktop {

/// What the game finds around it on a computer: the sample content, a writable folder, a phone, and a server inside the program.
class Surroundings {
public:
    Surroundings(const std::string& dataFolder, bool hasWindow);
    ~Surroundings();
    bool isUsable() const;  ///< false when what is kept of the player is damaged, which the log tells

    engine::LocalHost& getPhone() { return *phone_; }
    server::Server& getServer() { return *server_; }

private:
    engine::LocalHost* phone_ = nullptr;
    std::unique_ptr<server::Server> server_;
};

void useServer(const std::string& address);  ///< over the network, in place of the one inside the program

void useLanguage(std::string_view code);                ///< the game starts in it
std::string languageOfLocale(std::string_view locale);  ///< the game's code for "zh_TW.UTF-8"; English for what it does not speak
std::string computersLanguage();

}  // namespace desktop
