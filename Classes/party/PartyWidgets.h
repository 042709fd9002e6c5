#pragma once

#include "items/data/Payment.h"
#include "ui/Screen.h"

// What the party's and the artifacts' screens have in common.
namespace party {

inline constexpr engine::Color kGold{255, 214, 110};
inline constexpr engine::Color kCream{255, 232, 196};
inline constexpr engine::Color kFaint{205, 174, 151};

/// Gives the button the price's icon and a caption. It is on when the player can pay.
void showPrice(CustomButton* button, const Cost& price, std::string_view caption);
void showNoPrice(CustomButton* button, std::string_view caption);  ///< and switches it off

template <class Row>
Cost costOf(const Row& row)
{
    return {row.ItemCategory, row.CostItemId, row.Quantity};
}

float percentOf(int level, int maximum);                             ///< from 0 to 100; 0 without a maximum
void bounceIn(engine::Node* panel, engine::Vec2 home);               ///< shows it, with a jolt from below
void centerOn(engine::ScrollView* strip, const engine::Node* item);  ///< as far as its ends allow; null is its left end
engine::ScrollView* addScroll(engine::Node* parent, engine::Size size, bool sideways);

/// Slides the summary of artifacts or formations over a tab; it is made the first time.
enum class Summary { Artifacts, Formations };
void showSummary(engine::Node* area, Summary kind);

}  // namespace party
