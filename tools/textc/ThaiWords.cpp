/*
 * Puts zero-width spaces between the Thai words of a UTF-8 text. ICU's line breaker for Thai first
 * proposes the places, then the word list corrects them: each listed word loses the breaks inside
 * it and gets one at either end. A last pass copies the text and adds a mark only where the
 * characters on both sides are Thai. The breaker is made once and shared by all calls, so calls
 * must not overlap.
 */
#include "tools/textc/ThaiWords.h"

#include <unicode/brkiter.h>
#include <unicode/unistr.h>

#include <memory>
#include <set>
#include <stdexcept>

namespace {

/// Names, loanwords and seasons that the library would cut in two because its dictionary lacks them, and plain words that it cuts next to
/// them. None of these may be part of a longer word in the texts.
constexpr const char16_t* kWholeWords[] = {
    u"ดันเจี้ยน", u"ดาเมจ",    u"คริ",    u"แทงก์",   u"อาร์ติแฟกต์", u"ไอเทม",  u"ซีซัน",   u"โคลเวอร์", u"โอกาส",  u"นิรันดร์",  u"คาเงะ", u"ซินเดอร์",
    u"ดอร์น",   u"มารีนา",    u"อัลดริก", u"อิโซลเด", u"โซเลนน์",   u"โรวัน",   u"คริสตัล", u"ฤดูร้อน",   u"ฤดูหนาว", u"เกรด",   u"เลเวล", u"บอส",
    u"สกิล",    u"มอนสเตอร์", u"คราฟต์", u"แพลตินัม", u"ลิมิเต็ด",    u"คูลดาวน์", u"เกจ",   u"ดรอป",    u"ดีล",     u"พาลาดิน", u"ก็อบลิน", u"แท็บ",
    u"มินิเกม",  u"คายา",     u"พิป",    u"บราม",   u"ลูมิ",       u"กรับบ์",   u"บัฟ",    u"รูน",      u"เรต",    u"เมเปิล",  u"ลุค",    u"ของ",
    u"ต้านทาน", u"น้อยลง",    u"รายวัน", u"เฉพาะ",  u"อุปกรณ์",    u"อยู่",     u"อีก",    u"เหรอ",    u"อาจ",    u"จาก",    u"มอง",   u"วาง",
    u"อายุ",    u"สิบ",       u"ทุกร้อย", u"หลับใหล", u"โดน",      u"ธาตุ",    u"เสริม",
};

}  // namespace

std::string markThaiWords(const std::string& text)
{
    static const std::unique_ptr<icu::BreakIterator> words = [] {
        UErrorCode error = U_ZERO_ERROR;
        std::unique_ptr<icu::BreakIterator> made(icu::BreakIterator::createLineInstance(icu::Locale("th"), error));
        if (U_FAILURE(error)) throw std::runtime_error(std::string("can't find the words in Thai texts: ") + u_errorName(error));
        return made;
    }();
    constexpr char16_t kFirst = 0xE01, kLast = 0xE5B, kUnseenBlank = 0x200B;
    const auto isThai = [](char16_t code) { return code >= kFirst && code <= kLast; };

    const icu::UnicodeString source = icu::UnicodeString::fromUTF8(text);
    std::set<int> ends;
    words->setText(source);
    for (int end = words->next(); end != icu::BreakIterator::DONE; end = words->next()) ends.insert(end);
    // The order of the list matters where one word begins another. คริ puts an end at 3, and
    // คริสตัล, which comes later and is 7 long, takes it away again. The shorter word must stay
    // first.
    for (const icu::UnicodeString word : kWholeWords) {
        for (int at = source.indexOf(word); at >= 0; at = source.indexOf(word, at + word.length())) {
            // Takes away only the ends strictly inside the word. For a word of length 4 at 3, that
            // is 4, 5 and 6, while 3 and 7 stay or are added next.
            ends.erase(ends.upper_bound(at), ends.lower_bound(at + word.length()));
            ends.insert({at, at + word.length()});
        }
    }

    icu::UnicodeString marked;
    for (int i = 0; i < source.length(); ++i) {
        // The ends count UTF-16 units, as this loop does. Breaks beside spaces, Latin letters or
        // the edges of the text get no mark, and surrogate pairs are never split.
        if (i > 0 && ends.contains(i) && isThai(source[i - 1]) && isThai(source[i])) marked += kUnseenBlank;
        marked += source[i];
    }
    std::string result;
    return marked.toUTF8String(result);
}
