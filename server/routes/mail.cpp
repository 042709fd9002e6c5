#include "server/Mail.h"

#include <algorithm>

namespace server {
namespace {

constexpr int kUnread = 1, kRead = 2;
constexpr std::size_t kPageSize = 30;

Json* findMail(Call& call)
{
    for (Json& mail : call.player["Mails"].items()) {
        if (mail.numberAt("Id") == call.number("mail")) return &mail;
    }
    call.refuse(NoMatch);
    return nullptr;
}

bool holdsRewards(const Json& mail) { return mail.numberAt("ItemCount") > 0 && mail.numberAt("M_Receive") == 0; }

bool waits(const Json& mail) { return mail.numberAt("M_State") == kUnread || holdsRewards(mail); }

/// The newest messages first. Page 0 has all of them.
Json page(const Json& player, std::int64_t number)
{
    const auto& mails = player.get("Mails").items();
    Json list = Json::list();
    for (std::size_t i = 0; i < mails.size(); ++i) {
        if (number == 0 || std::int64_t(i / kPageSize) + 1 == number) list.add(mails[mails.size() - 1 - i]).erase("Rewards");
    }
    return list;
}

const Route list("GET api/User/Messages/{player}", signedIn, [](Call& call) { call.list = page(call.player, call.number("pageNo")); });
const PlayerData mailbox(10073, [](Call& call) { return page(call.player, 0); });

const Route read("GET api/User/Messages/Read/{player}/{mail}", signedIn, [](Call& call) {
    Json* mail = findMail(call);
    if (!mail) return;
    (*mail)["M_State"] = kRead;
    call.list = Json::list();
    for (Json item : mail->get("Rewards").items()) {
        item["Id"] = call.list.items().size() + 1;
        item["MessageId"] = mail->get("Id");
        item["ItemReceive"] = mail->get("M_Receive");
        item["Quantity"] = std::int64_t(item.get("Quantity").real());
        call.list.add(std::move(item));
    }
});

const Route receive("POST api/User/Messages/Receive/{player}/{mail}", signedIn, [](Call& call) {
    Json* mail = findMail(call);
    if (!mail) return;
    if (!holdsRewards(*mail)) return call.refuse(AlreadyUsed);
    (*mail)["M_Receive"] = 1;
    (*mail)["M_State"] = kRead;
    for (const Json& item : mail->get("Rewards").items()) give(call, item);
});

const Route remove("POST api/User/Messages/Delete/{player}/{mail}", signedIn, [](Call& call) {
    const Json* mail = findMail(call);
    if (!mail) return;
    if (holdsRewards(*mail)) return call.refuse(NotFinished);
    std::erase_if(call.player["Mails"].items(), [&](const Json& each) { return each.numberAt("Id") == call.number("mail"); });
});

/// Keeps messages that are unread or still have rewards.
const Route removeAll("POST api/User/Messages/Delete/All/{player}", signedIn,
                      [](Call& call) { std::erase_if(call.player["Mails"].items(), [](const Json& mail) { return !waits(mail); }); });

}  // namespace

bool mailWaits(const Json& player) { return std::ranges::any_of(player.get("Mails").items(), waits); }

void sendMail(Server& server, std::int64_t playerId, std::string subject, std::string body, std::vector<Json> rewards)
{
    constexpr int kNoticeMarks = 10077, kMailbox = 3, kOn = 2;
    Json& player = server.player(playerId);
    Json& last = player["LastMail"];
    last = last.number() + 1;
    player["Mails"].add({{"Id", last},
                         {"ItemCount", rewards.size()},
                         {"M_State", kUnread},
                         {"M_Receive", 0},
                         {"M_Subject", std::move(subject)},
                         {"M_Body", std::move(body)},
                         {"CreatedAt", timeText(server.now())},
                         {"Rewards", Json::list(std::move(rewards))}});
    server.push(playerId, kNoticeMarks, {{"List", Json::list({Json{{"Id", kMailbox}, {"State", kOn}}})}});
}

}  // namespace server
