#include "foundation/FindComponent.h"

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "foundation/ComponentDelegates.h"

#include <algorithm>
#include <array>

using namespace engine;

struct ComponentClass {
    std::uint32_t hash = 0;
    Component* (*create)() = nullptr;  // null as long as the class is not built

    consteval ComponentClass(std::string_view name, Component* (*create)() = nullptr)
        : hash(FindComponent::hashClassName(name)), create(create)
    {
    }
};

// A class that gets built adds what creates it:
//     {"UIWagonComponent", createComponent<class UIWagonComponent>},
constexpr ComponentClass kClasses[] = {
    {"AnimComponent", createComponent<class AnimComponent>},
    {"AtlasComponent", createComponent<class AtlasComponent>},
    {"BattleStageBossComponent"},
    {"BattleStageComponent"},
    {"CharAction"},
    {"CharBaseStat"},
    {"CharBattleStat"},
    {"CharDPS"},
    {"CharMotion"},
    {"CharPlay"},
    {"CharResultStat"},
    {"InfinityScroll", createComponent<class InfinityScroll>},
    {"KorvoMaintenanceComponent", createComponent<class KorvoMaintenanceComponent>},
    {"KorvoNetworkErrorComponent", createComponent<class KorvoNetworkErrorComponent>},
    {"KorvoScreenFrameComponent", createComponent<class KorvoScreenFrameComponent>},
    {"PvPAllyFormation"},
    {"PvPBattleScore"},
    {"PvPBattleTime"},
    {"PvPEnemyFormation"},
    {"RenewUIBattleStageComponent"},
    {"SceneLoadingComponent", createComponent<class SceneLoadingComponent>},
    {"SetUIBattleLeagueComponent"},
    {"SetUIBossComponent"},
    {"SetUIDailyComponent"},
    {"SetUIStageComponent", createComponent<class SetUIStageComponent>},
    {"SetUITestAdComponent"},
    {"SetUITestComponent"},
    {"SetUITestFloatsIntegerComponent"},
    {"SetUITestResComponent"},
    {"SetUITestStageComponent"},
    {"SetUITestTutorialComponent"},
    {"SetUITestUIComponent"},
    {"SetUITowerComponent"},
    {"SetUITreasureComponent"},
    {"SetUITutorialComponent"},
    {"SetUIWorldBossComponent"},
    {"TimeEventComponent", createComponent<class TimeEventComponent>},
    {"UIBackgroundComponent"},
    {"UIBattleDPSComponent"},
    {"UIBattleDungeonComponent"},
    {"UIBattleLeagueComponent"},
    {"UIBossComponent"},
    {"UIBottomMenuComponent", createComponent<class UIBottomMenuComponent>},
    {"UIContentNoticeComponent"},
    {"UIDungeonBackgroundComponent"},
    {"UIEcoModeComponent", createComponent<class UIEcoModeComponent>},
    {"UIFeverComponent"},
    {"UIHeroFormationComponent"},
    {"UIInGameLoadingComponent", createComponent<class UIInGameLoadingComponent>},
    {"UIMissionComponent"},
    {"UIMobFormationComponent"},
    {"UIModeStartComponent"},
    {"UINextContentNoticeComponent"},
    {"UIPvPBackgroundComponent"},
    {"UIResourceComponent"},
    {"UIScoreComponent"},
    {"UIScreenTouch", createComponent<class UIScreenTouch>},
    {"UISideMenuComponent"},
    {"UISkillCutComponent"},
    {"UIStageComponent"},
    {"UISystemBuffComponent"},
    {"UITalkBoxComponent"},
    {"UITGoldDungeonComponent"},
    {"UITimeRewardComponent"},
    {"UITKCoinDungeonComponent"},
    {"UITKeyDungeonComponent"},
    {"UITowerComponent"},
    {"UITRubyDungeonComponent"},
    {"UITutorialComponent"},
    {"UITutorialTapComponent"},
    {"UIWagonComponent"},
    {"UIWispComponent"},
    {"UIWorldBossComponent"},
    {"UIZoneEnterComponent"},
    {"WBMobFormationComponent"},
};

constexpr auto kByHash = [] {
    auto classes = std::to_array(kClasses);
    std::ranges::sort(classes, {}, &ComponentClass::hash);
    return classes;
}();
static_assert(std::ranges::adjacent_find(kByHash, {}, &ComponentClass::hash) == kByHash.end(), "two class names have the same hash");

Component* FindComponent::find(Node* node, std::string_view name, bool findOnly, const Payload& creator)
{
    if (!node) return nullptr;
    if (auto* component = node->getComponent(name)) return component;
    return findOnly ? nullptr : create(node, name, creator);
}

Component* FindComponent::create(Node* node, std::string_view name, const Payload& creator)
{
    const auto hash = hashClassName(name);
    const auto known = std::ranges::lower_bound(kByHash, hash, {}, &ComponentClass::hash);
    if (!node || known == kByHash.end() || known->hash != hash || !known->create) return nullptr;

    auto* component = known->create();
    if (!component) return nullptr;
    if (auto* reporting = dynamic_cast<ReportsToCreator*>(component)) reporting->setCreator(creator);
    component->setName(name);
    return node->addComponent(component) ? component : nullptr;
}
