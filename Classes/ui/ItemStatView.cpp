#include "ui/ItemStatView.h"

using STAT::Category;

namespace {

StatContainer* sharedContainer(Category category, const DB::Struct::Item::BasicData* row)
{
    static StatContainer container(STAT::Group::Item);
    container.setCategory(category);
    container.setData(row);
    return &container;
}

}  // namespace

StatContainer* ItemStatView::getStatContainer(const DB::Struct::Item::BasicData* row)
{
    if (!row) return getStatContainer(Category::Equipment, 0, 0, 0, 0);
    StatContainer* container = sharedContainer(row->ItemType == ItemType::Equipment ? Category::Equipment : Category::Artifact, row);
    container->setInterfaceData();
    return container;
}

StatContainer* ItemStatView::getStatContainer(Category category, int id, int statGroup, int grade, int buildUp)
{
    StatContainer* container = sharedContainer(category, nullptr);
    container->setInterfaceData(id, statGroup, grade, buildUp);
    return container;
}
