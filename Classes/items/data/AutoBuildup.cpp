/*
 * Plans in two stages for each kind of piece: fresh pieces first fill up those worn or already
 * raised, and split() then divides the remaining ones into targets and materials. One material
 * stands for one level throughout. A Stock is a view that shrinks as pieces are taken, so no piece
 * is handed out twice, and the vector behind it must outlive it.
 */
#include "items/data/AutoBuildup.h"

#include <algorithm>
#include <functional>
#include <map>
#include <span>

namespace AutoBuildup {

using Piece = DB::Struct::Item::UserData;

namespace {

using Stock = std::span<Piece* const>;

bool isFresh(const Piece& piece) { return piece.BuildUp <= 1 && !piece.isWorn(); }

// Takes at most what is there and moves the caller's view past it.
Stock takeFront(Stock& stock, std::size_t count)
{
    const Stock taken = stock.first(std::min(count, stock.size()));
    stock = stock.subspan(taken.size());
    return taken;
}

Stock takeFor(const Piece& target, Stock& stock)
{
    // A target at level 3 of 5 takes two materials, a full one takes none.
    return takeFront(stock, target.hasLevelsLeft() ? target.BuildMaximum - target.BuildUp : 0);
}

void append(Pieces& pieces, Stock more) { pieces.insert(pieces.end(), more.begin(), more.end()); }

/// One target for each full set, and another if two or more are left over.
void split(Stock fresh, Plan& plan)
{
    // A single piece has nothing to use up, and a maximum of zero would be a divisor below.
    if (fresh.size() < 2 || fresh.front()->BuildMaximum <= 0) return;
    const std::size_t fullSet = fresh.front()->BuildMaximum;
    // With a maximum of 5, 12 fresh pieces make two full sets and a rest of two, so three targets.
    // With 11, the single leftover adds none.
    const std::size_t targets = std::max<std::size_t>(1, fresh.size() / fullSet + (fresh.size() % fullSet >= 2 ? 1 : 0));
    append(plan.targets, takeFront(fresh, targets));
    append(plan.materials, takeFront(fresh, targets * fullSet + 1 - targets));
}

}  // namespace

Plan plan(const Pieces& owned)
{
    Pieces sorted = owned;
    // Highest level first, then the higher LinkHeroId, so materials go to the most advanced pieces
    // first.
    std::ranges::stable_sort(sorted, std::greater(), [](const Piece* piece) { return std::pair(piece->BuildUp, piece->LinkHeroId); });

    std::map<int, Plan> kinds;
    for (Piece* piece : sorted) {
        Plan& candidates = kinds[piece->EquipmentId];
        (isFresh(*piece) ? candidates.materials : candidates.targets).push_back(piece);
    }

    Plan plan;
    for (const auto& [kind, candidates] : kinds) {
        Stock stock = candidates.materials;
        for (Piece* target : candidates.targets) {
            const Stock taken = takeFor(*target, stock);
            // Targets that got no material stay out of the plan.
            if (!taken.empty()) plan.targets.push_back(target);
            append(plan.materials, taken);
        }
        split(stock, plan);
    }
    return plan;
}

std::vector<Step> steps(const Pieces& targets, const Pieces& materials)
{
    std::vector<Step> steps;
    Stock stock = materials;
    for (const Piece* target : targets) {
        // Targets lacking 2 and 3 levels with 4 materials give two steps each. Levels are only
        // read here, so this must run before they are raised.
        for (const Piece* material : takeFor(*target, stock)) steps.push_back({target->Id, material->Id});
    }
    return steps;
}

}  // namespace AutoBuildup
