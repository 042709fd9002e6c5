#pragma once

#include <cstdint>
#include <string>
#include <utility>

namespace GameServer {

/// The player who is logged in: the id and the key that every request carries, and the data from the login.
class V2HttpSession {
public:
    static V2HttpSession* getInstance();

    std::int64_t getPID() const { return player_.id; }
    void setPID(std::int64_t id) { player_.id = id; }
    std::string getSession() const { return player_.session; }  ///< secret: never log it
    void setSession(std::string key) { player_.session = std::move(key); }

    std::string getKeyID() const { return player_.keyId; }  ///< the account number that players see
    void setKeyID(std::string id) { player_.keyId = std::move(id); }
    std::string getWebToken() const { return player_.webToken; }
    void setWebToken(std::string token) { player_.webToken = std::move(token); }
    std::string getNickname() const { return player_.nickname; }
    void setNickname(std::string name) { player_.nickname = std::move(name); }

    std::string getUserCreateAt() const { return player_.createdAt; }  ///< "2021-03-04T05:06:07", like all times here
    void setUserCreateAt(std::string time) { player_.createdAt = std::move(time); }
    std::string getLogin() const { return player_.login; }
    void setLogin(std::string time) { player_.login = std::move(time); }
    std::string getLogoff() const { return player_.logoff; }
    void setLogoff(std::string time) { player_.logoff = std::move(time); }
    int getLoginCount() const { return player_.loginCount; }
    void setLoginCount(int count) { player_.loginCount = count; }

    int getUserType() const { return player_.type; }  ///< 0 to 4, by the number of logins
    void setUserType(int type) { player_.type = type; }
    bool getTermsAgreed() const { return player_.termsAgreed; }
    void setTermsAgreed(bool agreed) { player_.termsAgreed = agreed; }
    bool getWalletSet() const { return player_.walletSet; }
    void setWalletSet(bool set) { player_.walletSet = set; }

    std::int64_t getReference() const { return account_.reference; }
    void setReference(std::int64_t reference) { account_.reference = reference; }
    int getGroupId() const { return account_.groupId; }  ///< tells staff from players
    void setGroupId(int id) { account_.groupId = id; }
    int getMoney() const { return account_.money; }
    void setMoney(int money) { account_.money = money; }
    int getUserState() const { return account_.state; }
    void setUserState(int state) { account_.state = state; }
    int getUserBlock() const { return account_.block; }
    void setUserBlock(int block) { account_.block = block; }
    int getUserStaff() const { return account_.staff; }
    void setUserStaff(int staff) { account_.staff = staff; }

    bool setEmergency(bool reported) { return !std::exchange(player_.emergency, reported) && reported; }  ///< whether it is a new one

    void setRequestDataSize(std::uint64_t bytes) { player_.sentBytes += bytes; }       ///< adds up
    void setResponseDataSize(std::uint64_t bytes) { player_.receivedBytes += bytes; }  ///< adds up
    std::uint64_t getHttpDataSize() const { return player_.sentBytes + player_.receivedBytes; }

    bool hasEnded() const { return player_.hasEnded; }
    void end() { player_.hasEnded = true; }  ///< the account was deleted: the server refuses further requests, which isn't reported

    void init() { player_ = {}; }
    void dailyReset() { init(); }  ///< the staff group and the other account values stay until the next login

private:
    struct Player {
        std::int64_t id = 0;
        std::string session;
        std::string keyId = "0";
        std::string webToken = "0";
        std::string nickname = "NONE";
        std::string createdAt = "0000-00-00T00:00:00";
        std::string login = "0000-00-00T00:00:00";
        std::string logoff = "0000-00-00T00:00:00";
        int loginCount = 0;
        int type = 0;
        bool termsAgreed = false;
        bool walletSet = false;
        bool emergency = false;
        bool hasEnded = false;
        std::uint64_t sentBytes = 0;
        std::uint64_t receivedBytes = 0;
    };
    struct Account {
        std::int64_t reference = 0;
        int groupId = 0;
        int money = 0;
        int state = 0;
        int block = 0;
        int staff = 0;
    };

    Player player_;
    Account account_;
};

}  // namespace GameServer
