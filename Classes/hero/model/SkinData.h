#pragma once

#include <string>

namespace DB::Struct {

/// Another look of a hero.
struct ItemSkinData {
    int Id = 0;
    int Grade = 1;
    int HeroId = 0;
    int HeroSorting = 0;
    int SkinNum = 0;  ///< 0 is the hero's default skin
    int RefundCategory = 0;
    int RefundItemId = 0;
    int RefundQuantity = 0;  ///< for each further copy
    int ReqGrade = 0;
    int ELType = 0;
    int OwnedStatId = 0;
    std::string SkinName = {};
    std::string Skin = {};  ///< its name in the hero's skeleton
    std::string Icon = {};
    std::string InboxIcon = {};
    std::string DetailsText = {};
    int Quantity = 0;  ///< 1 if owned

    bool isOwned() const { return Quantity > 0; }
};

}  // namespace DB::Struct
