#include "tools/picturec/Sheet.h"

#include "tools/picturec/Brush.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kGap = 2;  // filled with the edges of the pictures beside it

/// Rows of pictures, the highest first. Gives the sheet's size.
std::pair<int, int> arrange(std::vector<Place>& places)
{
    std::ranges::stable_sort(places, [](const Place& a, const Place& b) { return a.picture->height > b.picture->height; });
    double area = 0;
    int width = 64;
    for (const Place& place : places) {
        area += double(place.picture->width + kGap) * (place.picture->height + kGap);
        while (width < place.picture->width + kGap) width *= 2;
    }
    while (width < std::sqrt(area)) width *= 2;
    int x = 0, y = 0, row = 0;
    for (Place& place : places) {
        if (x + place.picture->width + kGap > width) {
            y += row;
            x = row = 0;
        }
        place.x = x + kGap / 2;
        place.y = y + kGap / 2;
        x += place.picture->width + kGap;
        row = std::max(row, place.picture->height + kGap);
    }
    return {width, y + row};
}

void drawAt(cairo_t* cairo, cairo_surface_t* picture, const Place& place)
{
    cairo_save(cairo);
    cairo_rectangle(cairo, place.x - kGap / 2, place.y - kGap / 2, place.picture->width + kGap, place.picture->height + kGap);
    cairo_set_source_surface(cairo, picture, place.x, place.y);
    cairo_pattern_set_extend(cairo_get_source(cairo), CAIRO_EXTEND_PAD);
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_NEAREST);
    cairo_set_operator(cairo, CAIRO_OPERATOR_SOURCE);
    cairo_fill(cairo);
    cairo_restore(cairo);
}

std::string entry(const char* name, int value)
{
    return std::string("<key>") + name + "</key><integer>" + std::to_string(value) + "</integer>";
}

}  // namespace

Surface pack(std::vector<Place>& places, const std::function<Surface(const Recipe&)>& pictureOf)
{
    const auto [width, height] = arrange(places);
    Surface sheet = makeSurface(width, height);
    Brush brush(sheet.get());
    for (const Place& place : places) drawAt(brush, pictureOf(*place.picture).get(), place);
    return sheet;
}

void writeSheet(tools::Output& output, const std::filesystem::path& folder, const std::string& name, std::vector<const Recipe*> pictures)
{
    std::uint64_t source = 0;
    std::vector<Place> places;
    for (const Recipe* picture : pictures) {
        source = tools::fingerprint(picture->name, source * 31 + picture->fingerprint);
        places.push_back({picture});
    }
    const std::string image = std::filesystem::path(name).replace_extension("png").generic_string();
    const bool listed = output.isCurrent(name, source);
    if (output.isCurrent(image, source) && listed) return;

    const Surface sheet = pack(places, [&](const Recipe& picture) { return readPng(folder / picture.name); });
    std::string list = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n<key>frames</key>\n<dict>\n";
    for (const Place& place : places) {
        list += "<key>" + place.picture->name + "</key><dict>" + entry("x", place.x) + entry("y", place.y) +
                entry("w", place.picture->width) + entry("h", place.picture->height) + "</dict>\n";
    }
    writePng(sheet.get(), output.place(image, source));
    output.write(name, list + "</dict>\n</dict>\n</plist>\n", source);
}
