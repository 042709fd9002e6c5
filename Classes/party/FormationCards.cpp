/*
 * Turns a formation group into a card for lists and opens the info popup for one group, both from
 * FormationStatManager's groups.
 */
#include "party/FormationCards.h"

#include "items/screens/PopupItemBasicInfo.h"
#include "party/FormationStatManager.h"
#include "ui/UIController.h"

std::optional<CardFace> describeFormationCard(const engine::Payload& group)
{
    const auto* row = group.as<const FormationStatManager::Group>();
    if (!row) return {};
    return CardFace{.id = row->Id, .picture = row->Icon, .nameKey = row->FormationGroupName};
}

void showFormationInfo(int groupId)
{
    const auto* group = FormationStatManager::getInstance()->getGroupData(groupId);
    if (!group) return;
    auto* popup = PopupItemBasicInfo::create();
    popup->setName("PopupItemBasicInfo");
    // The popup gets its data only if addPopup() accepts it.
    if (UIController::getInstance()->addPopup(popup, UIOrder::Reward, UITag::Pausing)) popup->setBasicData(group);
}
