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

/// Everything that the game needs around it: the sample content, a writable folder, a phone, and a server inside the program.
class Surroundings {
public:
    Surroundings(const std::string& dataFolder, bool hasWindow);
    ~Surroundings();
    bool isUsable() const;  ///< false if the player's saved data is damaged, which is logged

    engine::LocalHost& getPhone() { return *phone_; }
    server::Server& getServer() { return *server_; }

private:
    engine::LocalHost* phone_ = nullptr;
    std::unique_ptr<server::Server> server_;
};

void useServer(const std::string& address);  ///< over the network, instead of the one inside the program

void useLanguage(std::string_view code);                ///< for the start of the game
std::string languageOfLocale(std::string_view locale);  ///< the game's code for "zh_TW.UTF-8"; English for unknown languages
std::string computersLanguage();

}  // namespace desktop
