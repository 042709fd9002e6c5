#include "tools/textc/ThaiWords.h"

#include <unicode/brkiter.h>
#include <unicode/unistr.h>

#include <memory>
#include <stdexcept>

std::string markThaiWords(const std::string& text)
{
    static const std::unique_ptr<icu::BreakIterator> words = [] {
        UErrorCode error = U_ZERO_ERROR;
        std::unique_ptr<icu::BreakIterator> made(icu::BreakIterator::createLineInstance(icu::Locale("th"), error));
        if (U_FAILURE(error)) throw std::runtime_error(std::string("Thai words can't be told apart: ") + u_errorName(error));
        return made;
    }();
    constexpr char16_t kFirst = 0xE01, kLast = 0xE5B, kUnseenBlank = 0x200B;
    const auto isThai = [](char16_t code) { return code >= kFirst && code <= kLast; };

    const icu::UnicodeString source = icu::UnicodeString::fromUTF8(text);
    icu::UnicodeString marked;
    words->setText(source);
    int begin = 0;
    for (int end = words->next(); end != icu::BreakIterator::DONE; begin = end, end = words->next()) {
        if (begin > 0 && isThai(source[begin - 1]) && isThai(source[begin])) marked += kUnseenBlank;
        marked.append(source, begin, end - begin);
    }
    std::string result;
    return marked.toUTF8String(result);
}
