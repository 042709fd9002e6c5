/*
 * Shortens an amount by cutting its text, without arithmetic, so its length is not bound by a
 * number type.
 */
#include "foundation/ShortAmount.h"

std::string shortAmount(std::string_view digits)
{
    if (digits.size() <= 3) return std::string(digits);

    const auto groups = (digits.size() - 1) / 3;
    const auto whole = digits.size() - groups * 3;
    std::string text(digits.substr(0, whole));
    text += '.';
    text += digits.substr(whole, 2);
    if (groups < 5) return text + "KMBT"[groups - 1];
    // Sixteen digits make five groups, hence "aa"; 31 groups give "ba".
    text += char('a' + (groups - 5) / 26);
    text += char('a' + (groups - 5) % 26);
    return text;
}
