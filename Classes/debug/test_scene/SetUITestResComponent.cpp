#include "battle/stage/SetUIBase.h"
#include "debug/test_scene/TestKit.h"
#include "engine/ui/ListView.h"
#include "foundation/FindComponent.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIResourceComponent.h"
#include "ui/SimpleNotification.h"
#include "ui/widgets/PCheckBox.h"

#include <set>

using namespace engine;

/// Chooses the four resources that the bar at the top shows.
class SetUITestResComponent : public SetUIBase, public PCheckBoxDelegate {
public:
    void selected(int itemId) override;

protected:
    void setContentUI() override;

private:
    void showTicks();
    void changeSelectedResAry();

    std::vector<PCheckBoxLayout*> rows_;
    std::set<int> chosen_;
};

namespace {

const ComponentClass<SetUITestResComponent> componentClass("SetUITestResComponent");

constexpr std::size_t kChosen = 4;
constexpr Size kPanel{468, 896};
constexpr Size kList{420, 780};

std::set<int> heldItemIds()
{
    std::set<int> ids;
    for (const auto& [category, records] : UserResourceManager::getInstance()->getAllUserResDataMap()) {
        for (const auto* record : records) ids.insert(UserResourceManager::getUserResItemId(category, record));
    }
    std::erase_if(ids,
                  [](int id) { return UserResourceManager::getBasicItemCategory(id) == ItemCategory::None; });  // the bar knows only ids
    return ids;
}

}  // namespace

void SetUITestResComponent::setContentUI()
{
    addToMenu("UIResourceComponent");
    auto* panel = ui::addBox(testkit::layer(), kPanel, {.color = testkit::kGray});
    testkit::Buttons(panel, 1).add("change", [this] { changeSelectedResAry(); });

    auto* list = ui::addList(panel, kList, {.gap = 20, .bounce = false, .at = ui::at(UIPoint::BottomCenter, {0, 30})});
    for (const int id : heldItemIds()) {
        auto* row = rows_.emplace_back(PCheckBoxLayout::create());
        row->setName(format("item_%d", id));
        row->setTag(id);
        row->setPCheckBoxDelegate(this);
        row->setBoxSize({kList.width, 100});
        list->addChild(row);
    }

    for (const int id : UserResourceManager::getInstance()->getLocalUserUIResourceList()) chosen_.insert(id);
    showTicks();
}

void SetUITestResComponent::showTicks()
{
    for (auto* row : rows_) {
        row->setSelectedBox(chosen_.contains(row->getTag()));
        row->selectedCheckBox();
    }
}

void SetUITestResComponent::selected(int itemId)
{
    if (chosen_.erase(itemId) == 0) {
        if (chosen_.size() >= kChosen) return SimpleNotification::showNoti("MAX 더이상 선택할 수 없습니다");  // no more can be chosen
        chosen_.insert(itemId);
    }
    showTicks();
}

void SetUITestResComponent::changeSelectedResAry()
{
    if (chosen_.size() != kChosen) return SimpleNotification::showNoti("저장할 수 없습니다.");  // it can't be saved
    UserResourceManager::getInstance()->saveLocalUserUIResourceList({chosen_.begin(), chosen_.end()});
    if (auto* bar = FindComponent::find<UIResourceComponent>(testkit::layer(), "UIResourceComponent", true)) bar->updateContainerUserRes();
}
