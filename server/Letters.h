/*
 * Holds the letters' texts as one array per text, with one entry per language, and picks the entry
 * for a player. The number in the player's "Language" member is the position in each array, so all
 * of them must keep the same order: English, Korean, Japanese, German, French, Thai, Vietnamese,
 * Indonesian, simplified and traditional Chinese, Spanish, Portuguese, Italian, Russian. An array
 * with too few texts still compiles, but its last entries are null pointers, from which no string
 * can be made.
 */
#pragma once

#include "server/Player.h"

#include <array>

/// The texts of the server's own letters, in the order of the game's languages.
namespace server::letters {

using Text = std::array<const char*, 14>;

inline constexpr Text kWelcome{"Welcome",
                               "환영해요",
                               "ようこそ",
                               "Willkommen",
                               "Bienvenue",
                               "ยินดีต้อนรับ",
                               "Chào mừng",
                               "Selamat datang",
                               "欢迎",
                               "歡迎",
                               "¡Te damos la bienvenida!",
                               "Boas-vindas",
                               "Ti diamo il benvenuto!",
                               "Привет!"};
inline constexpr Text kForTheRoad{"A small gift for the road ahead.",
                                  "여정에 보탬이 될 작은 선물이에요.",
                                  "旅のはじまりに、ささやかな贈り物です。",
                                  "Ein kleines Geschenk für den Weg.",
                                  "Un petit cadeau pour la route.",
                                  "ของขวัญเล็ก ๆ สำหรับการเดินทาง",
                                  "Một món quà nhỏ cho chặng đường phía trước.",
                                  "Hadiah kecil untuk perjalananmu.",
                                  "一份小礼物，路上用得着。",
                                  "一份小禮物，路上用得著。",
                                  "Un pequeño regalo para el camino.",
                                  "Um presentinho para a estrada.",
                                  "Un piccolo regalo per la strada.",
                                  "Небольшой подарок в дорогу."};
// Six texts share a row here, so the second row starts with language 6.
inline constexpr Text kGiftCode{"Gift code",     "쿠폰",        "ギフトコード", "Geschenkcode", "Code cadeau",      "โค้ดของขวัญ",
                                "Mã quà tặng",   "Kode hadiah", "兑换码",       "兌換碼",       "Código de regalo", "Código de presente",
                                "Codice regalo", "Промокод"};
// Here a row holds four texts, so the rows start with languages 0, 4, 8 and 12.
inline constexpr Text kHereItIs{"Here is your gift.",  "선물이 도착했어요.", "プレゼントをお届けします。", "Hier ist dein Geschenk.",
                                "Voici votre cadeau.", "นี่คือของขวัญของคุณ",     "Quà của bạn đây.",           "Ini hadiahmu.",
                                "这是你的礼物。",      "這是你的禮物。",     "Aquí tienes tu regalo.",     "Aqui está o seu presente.",
                                "Ecco il tuo regalo.", "Ваш подарок."};

inline std::string to(const Json& player, const Text& text)
{
    // A missing language reads as 0, and a negative one becomes a huge unsigned number, so the
    // single comparison below covers both ends. With kWelcome, 3 gives "Willkommen", while 14 and
    // -1 give "Welcome".
    const auto language = std::size_t(player.numberAt("Language"));
    return text[language < text.size() ? language : 0];
}

}  // namespace server::letters
