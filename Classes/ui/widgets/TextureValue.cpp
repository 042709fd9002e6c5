/*
 * Turns the ID of a button look into picture paths for its three states and a caption size. find()
 * answers the two plain looks directly, searches a constant table for the others, and falls back
 * to a blank picture. The table holds only the distinctive part of each picture's name;
 * buttonPicture() adds the folder, prefix and extension. Nothing is cached or shared, so each call
 * builds its strings anew.
 */
#include "ui/widgets/TextureValue.h"

#include "engine/core/Format.h"

#include <algorithm>

namespace {

// One row of the table. For yellow, green, gray and brown the ID is the colour's base plus a
// shape's offset: Green 201 + Big 4 = 205, the row of big_green_01. The evolve and upgrade rows
// don't follow those offsets: LongEvolve is 504, while Evolve + Long would be 508, which has no
// row. Use their own constants instead.
struct Look {
    // Must be unique, since the search stops at the first match and a second row with the same ID
    // would never be reached.
    int id;
    // Without folder or extension: "green_01" becomes
    // res/dev/ui/common/button/img/img_btn_green_01.png. The spelling "bigest" belongs to the file
    // names, so correcting it here alone would change the path.
    const char* normal;
    // May equal the normal picture, as in the gray rows, where a press then changes nothing in the
    // picture. The ToggleDown rows use the pressed picture of Toggle as their normal one, so the
    // button looks held down.
    const char* pressed;
    // Yellow, green and brown rows borrow the gray picture of the same shape.
    const char* disabled;
    int fontSize;
};

// clang-format off
constexpr Look kLooks[] = {
    // id normal                   pressed                  disabled                     font size
    {101, "yellow_01",             "yellow_03",             "gray_01",                   22},
    {102, "small_yellow_01",       "small_yellow_03",       "small_gray_01",             23},
    {103, "toggle_yellow_01",      "toggle_yellow_02",      "toggle_gray_01",            24},
    {104, "toggle_yellow_02",      "toggle_yellow_02",      "toggle_gray_01",            24},
    {105, "big_yellow_01",         "big_yellow_03",         "big_gray_01",               22},
    {106, "bigger_yellow_01",      "bigger_yellow_02",      "bigger_gray_01",            22},
    {107, "bigest_yellow_01",      "bigest_yellow_02",      "bigest_gray_01",            38},
    {108, "long_yellow_01",        "long_yellow_03",        "long_gray_01",              42},
    {109, "wide_yellow_01",        "wide_yellow_03",        "wide_gray_01",              34},
    {110, "bigest_long_yellow_01", "bigest_long_yellow_02", "bigest_long_gray_01",       42},
    {111, "bigwide_yellow_01",     "bigwide_yellow_03",     "bigwide_gray_01",           24},
    {201, "green_01",              "green_03",              "gray_01",                   22},
    {202, "small_green_01",        "small_green_03",        "small_gray_01",             23},
    {203, "toggle_green_01",       "toggle_green_02",       "toggle_gray_01",            24},
    {204, "toggle_green_02",       "toggle_green_02",       "toggle_gray_01",            24},
    {205, "big_green_01",          "big_green_03",          "big_gray_01",               22},
    {206, "bigger_green_01",       "bigger_green_02",       "bigger_gray_01",            22},
    {207, "bigest_green_01",       "bigest_green_02",       "bigest_gray_01",            38},
    {208, "long_green_01",         "long_green_03",         "long_gray_01",              42},
    {209, "wide_green_01",         "wide_green_02",         "wide_gray_01",              34},
    {210, "bigest_long_green_01",  "bigest_long_green_02",  "bigest_long_gray_01",       42},
    {211, "bigwide_green_01",      "bigwide_green_03",      "bigwide_gray_01",           24},
    {301, "gray_01",               "gray_01",               "gray_01",                   22},
    {302, "small_gray_01",         "small_gray_01",         "small_gray_01",             23},
    {303, "toggle_gray_01",        "toggle_gray_01",        "toggle_gray_01",            24},
    {304, "toggle_gray_01",        "toggle_gray_01",        "toggle_gray_01",            24},
    {305, "big_gray_01",           "big_gray_01",           "big_gray_01",               22},
    {306, "bigger_gray_01",        "bigger_gray_01",        "bigger_gray_01",            22},
    {307, "bigest_gray_01",        "bigest_gray_01",        "bigest_gray_01",            38},
    {308, "long_gray_01",          "long_gray_01",          "long_gray_01",              42},
    {309, "wide_gray_01",          "wide_gray_01",          "wide_gray_01",              34},
    {310, "bigest_long_gray_01",   "bigest_long_gray_01",   "bigest_long_gray_01",       42},
    {311, "bigwide_gray_01",       "bigwide_gray_01",       "bigwide_gray_01",           24},
    {401, "brown_01",              "brown_03",              "gray_01",                   22},
    {402, "small_brown_01",        "small_brown_03",        "small_gray_01",             23},
    {405, "big_brown_01",          "big_brown_03",          "big_gray_01",               22},
    {406, "bigger_brown_01",       "bigger_brown_03",       "bigger_gray_01",            22},
    {407, "bigest_brown_01",       "bigest_brown_01",       "bigest_gray_01",            24},
    {408, "long_brown_01",         "long_brown_03",         "long_gray_01",              42},
    {501, "evolve_01",             "evolve_02",             "evolve_disable_01",         26},
    {503, "evolve_disable_01",     "evolve_disable_01",     "evolve_disable_01",         24},
    {504, "long_evolve_01",        "long_evolve_02",        "long_evolve_disable_01",    42},
    {505, "wide_evolve_01",        "wide_evolve_02",        "wide_evolve_disable_01",    34},
    {507, "bigest_evolve_01",      "bigest_evolve_01",      "bigest_evolve_disable_01",  38},
    {601, "upgrade_01",            "upgrade_02",            "upgrade_03",                20},
    {603, "upgrade_03",            "upgrade_03",            "upgrade_03",                24},
    {605, "wide_upgrade_01",       "wide_upgrade_02",       "wide_upgrade_03",           34},
    {609, "wide_extract_01",       "wide_extract_02",       "wide_extract_03",           24},
};
// clang-format on

std::string buttonPicture(const char* name) { return engine::format("res/dev/ui/common/button/img/img_btn_%s.png", name); }

// Unlike the names in the table, this one includes its extension. All three states get the same
// picture, and the caption size, not given here, keeps its default of 24.
TextureValue plainLook(const char* name)
{
    const std::string picture = engine::format("res/dev/ui/common/base/img/%s", name);
    return {picture, picture, picture};
}

}  // namespace

TextureValue TextureValue::find(int id)
{
    // These two IDs have no row, so they must be answered before the search, which would give them
    // the fallback picture.
    if (id == ButtonLook::Empty) return plainLook("img_empty_100.png");
    if (id == ButtonLook::Blank) return plainLook("img_blank_100.png");

    const auto* look = std::ranges::find(kLooks, id, &Look::id);
    // Not every sum of colour and shape exists: Brown 401 + Toggle 2 = 403 has no row and ends
    // here. The caller gets a usable value and no sign that the ID was unknown.
    if (look == std::end(kLooks)) return plainLook("img_blank.png");
    // For 402 this gives small_brown_01, small_brown_03 and small_gray_01 as full paths, with
    // caption size 23.
    return {buttonPicture(look->normal), buttonPicture(look->pressed), buttonPicture(look->disabled), look->fontSize};
}
