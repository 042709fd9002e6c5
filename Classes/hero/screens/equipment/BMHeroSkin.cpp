#include "hero/screens/equipment/BMHeroSkin.h"

#include "app/GameController.h"
#include "data/DataHelper.h"
#include "engine/action/Actions.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/HeroDB.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/SkinDB.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/detail/BMHeroTop.h"
#include "hero/screens/equipment/BMHeroItems.h"
#include "hero/screens/equipment/HeroSkinSlot.h"
#include "items/data/KorvoItemController.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "ui/CustomActionManager.h"

using namespace engine;
using DB::Struct::ItemSkinData;

namespace {

constexpr Vec2 kShown{0, 70};  // over the tab buttons
constexpr Vec2 kHidden{770, 70};
constexpr float kGap = 6;

}  // namespace

bool BMHeroSkin::init()
{
    loadCsb();
    createUI();
    setVisible(false);
    return true;
}

void BMHeroSkin::createUI()
{
    ui::onTap(heroes::addCloseCatcher(getRoot(), -1), [this] { closeBack(true); }, {.sound = ui::Sound::None});
    loadLayout("res/dev/csb/popup/hero/HeroSkin.csb", getArea());
    GameController::callLuaGlobalFunc("BMHeroSkin_createUI", getArea(), "");
    onTap("btnClose", [this] { closeBack(true); });
    writeText("lbl_owned_effect", text("ui_hero_owned_effect"));

    effect_ = ui::add(part("bgStat"), StatSlot::create());
    effect_->setContentSize(part("bgStat")->getContentSize());
    effect_->setStatSlotType(StatSlotType::Skin);
    effect_->setIconScale(0.82f);
    listen(HeroEvent::SkinChanged, [this](const Payload&) { showWorn(); });
}

void BMHeroSkin::onExit() { Events::send(HeroEvent::SkinPanelClosed); }

void BMHeroSkin::setData(const Payload&)
{
    auto* list = part<ScrollView>("scorllView");
    const auto skins = DB::table<DB::SkinDB>().getHeroSkinList(getHeroID());
    const float step = HeroSkinSlot::kSize.width + kGap;
    const float width = step * float(skins.size());
    const float left = std::max(list->getContentSize().width - width, 0.f) / 2;
    slots_.clear();
    list->removeAll();
    list->setInnerSize({width, list->getContentSize().height});
    list->jumpToLeft();
    for (const ItemSkinData* skin : skins) {
        const Vec2 place{left + step * (float(slots_.size()) + 0.5f), list->getContentSize().height / 2};
        slots_.push_back(ui::add(list, HeroSkinSlot::create(*skin, this), ui::at(place)));
    }

    // An unknown skin is replaced by the hero's default one.
    const ItemSkinData* worn = DB::table<DB::HeroDB>().getHeroSkinData(getHeroID());
    setSelectedUI(worn ? worn : KorvoItemController::getInstance()->getDefaultSkinData(getHeroID()));
}

void BMHeroSkin::showWorn()
{
    if (isOpen_) setSelectedUI(DB::table<DB::HeroDB>().getHeroSkinData(getHeroID()));
}

void BMHeroSkin::setSelectedUI(const Payload& record)
{
    const auto* skin = record.as<const ItemSkinData>();
    const auto* hero = heroes::find(getHeroID());
    if (!skin || !hero) return;
    auto& skins = DB::table<DB::SkinDB>();
    heroes::showFigure(part("hero_avatar"), *hero, skin, 0.8f);
    writeText("lblSkinName", dbText(skin->SkinName), {.bold = true});
    writeText("lblSkinNum", text("data_0045_02", skins.getHeroActiveSkinCount(hero->HeroId), skins.getHeroMaxSkinCount(hero->HeroId)));
    showOwnedEffect(*skin);
    for (HeroSkinSlot* slot : slots_) slot->selectHeroSkinSlot(skin->Id);
    if (getDelegate()) getDelegate()->updateUI(UpType::Skin, skin);
}

void BMHeroSkin::showOwnedEffect(const ItemSkinData& skin)
{
    const StatContainer* container = StatManager::getInstance()->findStatContainer(STAT::Category::Owned, skin.Id);
    const auto stats = container ? container->getStatList() : StatContainer::Stats();
    showPart("bgStat", !stats.empty());
    if (!stats.empty())
        effect_->setData(stats.front()->getStatData()->TypeData, stats.front()->getStatType(), stats.front()->getStatValue());
}

void BMHeroSkin::showUI()
{
    isOpen_ = true;
    stopActions();
    runAction(CustomActionManager::createShowHAction(kShown, kHidden, 0.1f, true));
}

void BMHeroSkin::closeBack(bool)
{
    if (!std::exchange(isOpen_, false)) return;
    if (auto* top = BMHeroTop::find()) top->showHeroAnimation();
    if (getDelegate()) getDelegate()->updateUI(UpType::Skin, {});
    stopActions();
    runAction(
        sequence({ease(backIn(), moveTo(0.25f, kHidden)), hide(), call([this] { getParent()->setOrder(BMHeroItems::kContentOrder); })}));
}
