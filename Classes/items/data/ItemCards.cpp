/*
 * Builds a card's face from a payload holding either a catalogue row or an owned piece, and
 * returns nothing if no kind is found.
 */
#include "items/data/ItemCards.h"

#include "items/data/ItemData.h"

using namespace DB::Struct::Item;

std::optional<CardFace> describeEquipmentCard(const engine::Payload& record, bool isTableRow)
{
    const UserData* piece = isTableRow ? nullptr : record.as<UserData>();
    const BasicData* kind = piece ? piece->BasicData : record.as<BasicData>();
    if (!kind) return {};
    return CardFace{kind->Id, piece ? piece->Grade : kind->BasicGrade, kind->InboxIcon, kind->Name, kind->ELType, kind->ReqClass};
}
