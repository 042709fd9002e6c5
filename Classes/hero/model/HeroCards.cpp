/*
 * Reduces a hero or skin payload to what a card shows, or to nothing if the payload yields no row.
 */
#include "hero/model/HeroCards.h"

#include "hero/model/HeroData.h"
#include "hero/model/SkinData.h"

using namespace DB::Struct;

std::optional<CardFace> describeHeroCard(const engine::Payload& record, bool isTableRow)
{
    const auto* hero = isTableRow ? nullptr : record.as<const Hero::UserData>();
    // A hero's own grade wins over the table's. If no hero was read, the payload is tried as a
    // table row.
    const auto* row = hero ? hero->BasicData : record.as<const Hero::BasicData>();
    if (!row) return {};
    return CardFace{row->Id, hero ? hero->Grade : row->BasicGrade, row->HeroImage, row->HeroName, row->ELType, row->HeroClass};
}

std::optional<CardFace> describeSkinCard(const engine::Payload& row)
{
    const auto* skin = row.as<const ItemSkinData>();
    if (!skin) return {};
    return CardFace{skin->Id, skin->Grade, skin->Icon, skin->SkinName};
}
