#pragma once

#include "items/screens/ItemTile.h"

namespace DB::Struct::Hero {
struct UserData;
}

/// The tile of a piece of equipment or an artifact in a list to choose from. Its owner decides what a touch does.
class ItemListSlot : public ItemTile {
public:
    /// As material, pieces that are worn or built up are gray. An artifact has only one look.
    enum class Look { Equipment, Material };

    static constexpr engine::Size kSize{110, 110};
    static constexpr engine::Size kSizeWithPower{110, 153};

    static ItemListSlot* create() { return engine::make<ItemListSlot>(); }
    bool init() override;

    void setData(const Item* item, Look look = Look::Equipment);
    void setHeroStones(const DB::Struct::Hero::UserData& hero);
    void setEquipmentBP();  ///< below the tile
    void setEquipmentGradeupNotice();
    void showArtifactInfo();                                 ///< its tooltip
    static std::string artifactFrame(const Item& artifact);  ///< in the colour of its rarity

    bool getEnabledSelected() const { return selected_; }
    void setEnabledSelected(bool selected) { selected_ = selected; }

private:
    const Item* getItem() const;
    void showMaterial(const Item& piece);
    void showArtifact(const Item& artifact);

    ItemType type_ = ItemType::Equipment;
    int id_ = 0;
    bool selected_ = false;
};
