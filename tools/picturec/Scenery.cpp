#include "tools/picturec/Scenery.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {

constexpr double kTurn = 2 * std::numbers::pi;

/// Random numbers that are always the same for the same name.
class Chance {
public:
    explicit Chance(const Recipe& recipe) : engine_(static_cast<unsigned>(recipe.fingerprint)) {}
    double between(double low, double high) { return low + (high - low) * static_cast<double>(engine_()) / 4294967296.0; }

private:
    std::mt19937 engine_;
};

/// A wavy line that ends at the height where it began.
class Ridge {
public:
    Ridge(Chance& chance, int firstWave, int waves, double roughness, bool peaks = false) : peaks_(peaks)
    {
        double total = 0;
        for (int i = 0; i < waves; ++i) {
            const double height = std::pow(roughness, i);
            waves_.push_back({firstWave + i * 2, height, chance.between(0, kTurn)});
            total += height;
        }
        for (Wave& wave : waves_) wave.height /= total;
    }

    double at(double share) const  ///< from −1 to 1
    {
        double sum = 0;
        for (const Wave& wave : waves_) {
            const double height = std::sin(kTurn * wave.count * share + wave.start);
            sum += wave.height * (peaks_ ? 1 - 2 * std::abs(height) : height);
        }
        return sum;
    }

    void path(cairo_t* cairo, const Box& box, double middle, double swing) const
    {
        cairo_move_to(cairo, box.x, box.y + box.height + 1);
        for (double x = 0; x <= box.width; x += 3)
            cairo_line_to(cairo, box.x + x, box.y + box.height * (middle - swing * at(x / box.width)));
        cairo_line_to(cairo, box.x + box.width, box.y + box.height * (middle - swing * at(1)));
        cairo_line_to(cairo, box.x + box.width, box.y + box.height + 1);
        cairo_close_path(cairo);
    }

private:
    struct Wave {
        int count;
        double height, start;
    };
    std::vector<Wave> waves_;
    bool peaks_;
};

/// Draws a thing a second time on the other side if it sticks out on one.
template <class F>
void wrapped(const Box& box, double x, double reach, F draw)
{
    draw(box.x + x);
    if (x < reach) draw(box.x + x + box.width);
    if (x > box.width - reach) draw(box.x + x - box.width);
}

void cloud(Brush& brush, Chance& chance, double x, double y, double size)
{
    for (int i = 0; i < 5; ++i) {
        const double part = size * chance.between(0.3, 0.55), shift = size * (i - 2) * 0.28;
        const Box puff = {x + shift - part / 2, y - part / 2, part, part * 0.62};
        brush.ellipse(puff);
    }
    brush.fill({1, 0.98, 0.94}, 0.5);
}

void firTree(Brush& brush, const Tone& tone, double x, double foot, double height)
{
    cairo_rectangle(brush, x - height * 0.035, foot - height * 0.2, height * 0.07, height * 0.22);
    brush.fill(Tone{0.3, 0.19, 0.11});
    for (int i = 0; i < 4; ++i) {
        const double top = foot - height * (0.42 + 0.2 * i), half = height * (0.25 - 0.045 * i), bottom = top + height * 0.3;
        cairo_move_to(brush, x, top);
        cairo_curve_to(brush, x + half * 0.4, top + height * 0.14, x + half * 0.6, bottom - height * 0.05, x + half, bottom);
        cairo_curve_to(brush, x + half * 0.4, bottom + height * 0.03, x - half * 0.4, bottom + height * 0.03, x - half, bottom);
        cairo_curve_to(brush, x - half * 0.6, bottom - height * 0.05, x - half * 0.4, top + height * 0.14, x, top);
        brush.fillDown(tone.lighter(0.14 + 0.04 * i), tone.darker(0.3), {x, top, 1, bottom - top});
    }
}

void leafTree(Brush& brush, const Tone& tone, double x, double foot, double height)
{
    cairo_move_to(brush, x - height * 0.06, foot);
    cairo_line_to(brush, x - height * 0.03, foot - height * 0.5);
    cairo_line_to(brush, x + height * 0.03, foot - height * 0.5);
    cairo_line_to(brush, x + height * 0.06, foot);
    cairo_close_path(brush);
    brush.fill(Tone{0.36, 0.23, 0.13});
    for (const auto& [dx, dy, size] : {std::tuple{-0.17, 0.5, 0.36}, {0.17, 0.52, 0.36}, {0.0, 0.68, 0.46}}) {
        const Box crown = {x + height * (dx - size / 2), foot - height * (dy + size / 2), height * size, height * size * 0.92};
        brush.ellipse(crown);
        brush.fillDown(tone.lighter(0.28), tone.darker(0.25), crown);
    }
}

}  // namespace

void sky(Brush& brush, const Recipe& recipe, const Box& box)
{
    Chance chance(recipe);
    const Tone high = recipe.tone(0, {0.36, 0.62, 0.84}), low = recipe.tone(1, {0.98, 0.87, 0.68});
    cairo_rectangle(brush, box.x, box.y, box.width, box.height);
    brush.fillDown(high, low, box);
    const double size = box.height * 0.5, sun = box.width * chance.between(0.3, 0.7);
    const Box light = {box.x + sun - size, box.y + box.height * 0.55 - size, 2 * size, 2 * size};
    brush.ellipse(light);
    brush.fillGlow({1, 0.97, 0.85}, low, light, 0.75, 0);
    if (recipe.has("plain")) return;
    for (int i = 0; i < 6; ++i) {
        const double x = chance.between(0, box.width), y = box.y + box.height * chance.between(0.08, 0.5),
                     width = box.height * chance.between(0.14, 0.3);
        const Chance same = chance;
        wrapped(box, x, width, [&](double at) {
            Chance again = same;
            cloud(brush, again, at, y, width);
        });
    }
}

void mountains(Brush& brush, const Recipe& recipe, const Box& box)
{
    Chance chance(recipe);
    const Tone tone = recipe.tone(0, {0.45, 0.55, 0.68});
    for (const double depth : {0.0, 1.0}) {
        const Tone near = tone.mixed({0.93, 0.9, 0.85}, 0.35 - depth * 0.35);
        const Ridge ridge(chance, 2 + static_cast<int>(depth), 6, 0.55, true);
        ridge.path(brush, box, 0.4 + depth * 0.22, 0.34);
        brush.fillDown(near.lighter(0.3), near.darker(0.12), box);
    }
}

void hills(Brush& brush, const Recipe& recipe, const Box& box)
{
    Chance chance(recipe);
    const Tone tone = recipe.tone(0, {0.52, 0.72, 0.29});
    for (const double depth : {0.0, 1.0}) {
        const Ridge ridge(chance, 1 + static_cast<int>(depth), 3, 0.4);
        const Tone near = tone.mixed({0.8, 0.86, 0.74}, 0.25 - depth * 0.25);
        ridge.path(brush, box, 0.36 + depth * 0.26, 0.2);
        brush.fillDown(near.lighter(0.22), near.darker(0.28), box);
    }
}

void trees(Brush& brush, const Recipe& recipe, const Box& box)
{
    Chance chance(recipe);
    const Tone tone = recipe.tone(0, {0.28, 0.5, 0.24});
    const int count = std::max(4, static_cast<int>(box.width / box.height * 4));
    for (int i = 0; i < count; ++i) {
        const double x = box.width * (i + chance.between(0.1, 0.9)) / count, height = box.height * chance.between(0.6, 0.95);
        const Tone own = tone.mixed({0.75, 0.68, 0.25}, chance.between(0, 0.22));
        const bool fir = chance.between(0, 1) < 0.55;
        wrapped(box, x, height / 2, [&](double at) { (fir ? firTree : leafTree)(brush, own, at, box.y + box.height, height); });
    }
}

void ground(Brush& brush, const Recipe& recipe, const Box& box)
{
    Chance chance(recipe);
    const Tone grass = recipe.tone(0, {0.46, 0.66, 0.27}), earth = recipe.tone(1, {0.6, 0.42, 0.26});
    cairo_rectangle(brush, box.x, box.y, box.width, box.height);
    brush.fillDown(earth.lighter(0.12), earth.darker(0.35), box);
    for (int i = 0; i < static_cast<int>(box.width / 22); ++i) {
        const double x = chance.between(0, box.width), y = box.y + box.height * chance.between(0.28, 0.98),
                     size = box.height * chance.between(0.015, 0.05) + 2;
        wrapped(box, x, size * 2, [&](double at) {
            const Box stone = {at - size, y - size / 2, 2 * size, size};
            brush.ellipse(stone);
            brush.fillDown(earth.lighter(0.3), earth.darker(0.15), stone, 0.8);
        });
    }
    const Ridge edge(chance, 9, 3, 0.6);
    const double turf = std::min(0.2, 26 / box.height);
    cairo_move_to(brush, box.x, box.y);
    cairo_line_to(brush, box.x + box.width, box.y);
    for (double x = box.width; x >= 0; x -= 3)
        cairo_line_to(brush, box.x + x, box.y + box.height * turf * (1 + 0.3 * edge.at(x / box.width)));
    cairo_close_path(brush);
    brush.fillDown(grass.lighter(0.25), grass.darker(0.2), {box.x, box.y, box.width, box.height * turf * 1.3});
}

void scene(Brush& brush, const Recipe& recipe, const Box& box)
{
    const auto part = [&](double top, double height) { return Box{box.x, box.y + box.height * top, box.width, box.height * height}; };
    const Tone land = recipe.tone(2, {0.52, 0.72, 0.29});
    Recipe layer = recipe;
    sky(brush, layer, part(0, 0.62));
    layer.tones = {recipe.tone(0, {0.36, 0.62, 0.84}).mixed({0.5, 0.48, 0.56}, 0.5)};
    mountains(brush, layer, part(0.3, 0.36));
    layer.tones = {land};
    hills(brush, layer, part(0.46, 0.4));
    layer.tones = {land.darker(0.35)};
    trees(brush, layer, part(0.5, 0.22));
    layer.tones = {land, recipe.tone(3, {0.6, 0.42, 0.26})};
    ground(brush, layer, part(0.7, 0.3));
}

void backdrop(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, {0.3, 0.19, 0.12});
    cairo_rectangle(brush, box.x, box.y, box.width, box.height);
    brush.fillGlow(tone.lighter(0.16), tone.darker(0.55), box);
    // Stitched diamonds, barely visible.
    const double step = 48;
    for (double x = -box.height; x < box.width + box.height; x += step) {
        cairo_move_to(brush, box.x + x, box.y);
        cairo_line_to(brush, box.x + x + box.height, box.y + box.height);
        cairo_move_to(brush, box.x + x, box.y);
        cairo_line_to(brush, box.x + x - box.height, box.y + box.height);
    }
    brush.stroke(tone.lighter(0.5), 1.2, 0.07);
}
