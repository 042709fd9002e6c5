#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "hero/model/SkinData.h"

namespace DB {

/// The heroes' skins, and which of them the player owns. The skin that a hero wears is in the hero's record.
class SkinDB : public UnitData {
public:
    static constexpr Type kType = Skin;
    using SkinData = Struct::ItemSkinData;

    SkinDB();
    void clear() override;

    // Null if the table lacks it.
    SkinData* find(int id) const { return skins_.find(id); }
    SkinData* getHeroSkinData(int heroId, int skinId) const;
    SkinData* getSkinByNum(int heroId, int number);
    SkinData* getDefaultSkinData(int heroId) { return getSkinByNum(heroId, 0); }
    std::vector<SkinData*> all() { return skins_.all(); }
    std::vector<SkinData*> getHeroSkinList(int heroId);  ///< by id

    // Hero 0 counts the skins of all heroes.
    int getHeroMaxSkinCount(int heroId);
    int getHeroActiveSkinCount(int heroId);

    void addItemSkin(int id, int copies);  ///< all copies but the first are refunded

private:
    void load(const TSqliteConnection& connection) override;
    void syncSkin(const engine::json::Value& record);

    Rows<SkinData> skins_;
};

}  // namespace DB
