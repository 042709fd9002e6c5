/*
 * Loads the rows that tell how items are shown, and finds them by category and id together. Both
 * lookups are also registered under operation names with their parameter names. A search for a
 * single item that finds nothing ends in a fixed placeholder row.
 */
#include "items/data/ItemResourceDB.h"

namespace DB {

using Struct::ItemResData;

namespace {

constexpr Column<ItemResData> kColumns[] = {
    {"Id", &ItemResData::Id},
    {"ItemCategory", &ItemResData::ItemCategory},
    {"Grade", &ItemResData::Grade},
    {"Name", &ItemResData::Name},
    {"Type", &ItemResData::Type},
    {"Icon", &ItemResData::Icon},
    {"InboxIcon", &ItemResData::InboxIcon},
    {"DetailsText", &ItemResData::DetailsText},
};

const ItemResData& unknownItem()
{
    constexpr char kPicture[] = "res/dev/ui/common/icon/img/qmv_error.png";
    static const ItemResData item{0, -1, -1, "QMV_ERROR", "QMV", kPicture, kPicture, "item_unknown_info"};
    return item;
}

}  // namespace

ItemResourceDB::ItemResourceDB()
{
    add<Op::GetData>("GetItemResData", &ItemResourceDB::find, "ItemId", "ItemCategory");
    add<Op::GetList>("GetItemResList", &ItemResourceDB::getItems, "ItemCategory");
}

void ItemResourceDB::load(const TSqliteConnection& connection)
{
    items_.load(connection, "SELECT * FROM vw_item", kColumns);
    for (ItemResData& item : items_) {
        // Grade 0 becomes 1, the same value that a fresh ItemResData has.
        if (item.Grade == 0) item.Grade = 1;
    }
    // The placeholder joins the loaded rows with id 0 and category -1, so getItems(-1) includes
    // it.
    items_.add(unknownItem());
}

const ItemResData* ItemResourceDB::find(int itemId, int category) const
{
    const ItemResData* item = items_.find(key(itemId, category));
    // A miss returns the shared static row, whose address stays valid.
    return item ? item : &unknownItem();
}

std::vector<ItemResData*> ItemResourceDB::getItems(int category)
{
    return items_.where([category](const ItemResData& item) { return item.ItemCategory == category; });
}

}  // namespace DB
