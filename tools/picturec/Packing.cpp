/*
 * Packs rectangles into one sheet without overlap. arrange() sorts pointers to the cells by their
 * longer side and has fill() lay them out in strips of several widths, where a Strip tracks the
 * free space and picks each place. Every fill() overwrites x and y in the caller's cells, so the
 * best width has to be filled once more at the end.
 */
#include "tools/picturec/Packing.h"

#include <algorithm>
#include <functional>
#include <tuple>

namespace {

constexpr int kSafeSide = 2048;  // every graphics card supports textures of this size
constexpr int kEndless = 1 << 24;
constexpr int kWidthsTried = 24;

int right(const Cell& cell) { return cell.x + cell.width; }
int bottom(const Cell& cell) { return cell.y + cell.height; }
long area(const Cell& cell) { return long(cell.width) * cell.height; }
bool overlap(const Cell& a, const Cell& b) { return a.x < right(b) && b.x < right(a) && a.y < bottom(b) && b.y < bottom(a); }
bool contains(const Cell& a, const Cell& b) { return a.x <= b.x && a.y <= b.y && right(a) >= right(b) && bottom(a) >= bottom(b); }

/// The free space of a strip, as a list of the largest rectangles that fit into it.
class Strip {
public:
    explicit Strip(int width) : free_{{width, kEndless}} {}

    /// Puts the cell as high up as it fits, and there as far left.
    void place(Cell& cell)
    {
        // False sorts before true, so rooms too small for the cell come last. The strip must be at
        // least as wide as the cell, or such a room would win.
        const Cell room = std::ranges::min(
            free_, {}, [&](const Cell& each) { return std::tuple(each.width < cell.width || each.height < cell.height, each.y, each.x); });
        cell.x = room.x;
        cell.y = room.y;
        take(cell);
    }

private:
    void take(const Cell& cell)
    {
        std::vector<Cell> rests;
        std::erase_if(free_, [&](const Cell& room) {
            if (!overlap(room, cell)) return false;
            // Each rest keeps one full side of the room, so the rests overlap one another. Where
            // the cell reaches or passes the room's edge, the rest has no positive area and is
            // dropped below.
            rests.push_back({cell.x - room.x, room.height, room.x, room.y});
            rests.push_back({right(room) - right(cell), room.height, right(cell), room.y});
            rests.push_back({room.width, cell.y - room.y, room.x, room.y});
            rests.push_back({room.width, bottom(room) - bottom(cell), room.x, bottom(cell)});
            return true;
        });
        // With the largest first, a rest inside another one finds it already in free_ and is left
        // out.
        std::ranges::stable_sort(rests, std::greater(), area);
        for (const Cell& rest : rests) {
            const auto covers = [&](const Cell& room) { return contains(room, rest); };
            if (area(rest) > 0 && std::ranges::none_of(free_, covers)) free_.push_back(rest);
        }
    }

    std::vector<Cell> free_;
};

Cell fill(int width, const std::vector<Cell*>& cells)
{
    Strip strip(width);
    Cell whole;
    for (Cell* cell : cells) {
        strip.place(*cell);
        whole = {std::max(whole.width, right(*cell)), std::max(whole.height, bottom(*cell))};
    }
    return whole;
}

}  // namespace

Cell arrange(std::vector<Cell>& cells)
{
    std::vector<Cell*> largestFirst;
    int narrowest = 0;
    for (Cell& cell : cells) {
        largestFirst.push_back(&cell);
        narrowest = std::max(narrowest, cell.width);
    }
    std::ranges::stable_sort(largestFirst, std::greater(), [](const Cell* cell) { return std::max(cell->width, cell->height); });

    const auto waste = [&](int width) {
        const Cell whole = fill(width, largestFirst);
        // Heights up to 2048 count as equal, so the area decides among them.
        return std::pair(std::max(whole.height, kSafeSide), area(whole));
    };
    std::vector<std::pair<decltype(waste(0)), int>> tries;
    for (int i = 0; i <= kWidthsTried; ++i) {
        // A narrowest of 512 gives 512, 576 and so on up to 2048; from 2048 on, every try has the
        // same width.
        const int width = narrowest + std::max(kSafeSide - narrowest, 0) * i / kWidthsTried;
        tries.emplace_back(waste(width), width);
    }
    return fill(std::ranges::min(tries).second, largestFirst);
}
