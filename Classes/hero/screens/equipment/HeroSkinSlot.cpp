#include "hero/screens/equipment/HeroSkinSlot.h"

#include "app/GameController.h"
#include "data/DataHelper.h"
#include "hero/model/HeroDB.h"
#include "items/data/KorvoItemController.h"
#include "items/screens/PriceButton.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr std::string_view kHanger = "res/dev/ui/common/icon/img/icon_hanger.png";
constexpr ui::TapOptions kWearTap{.sound = ui::Sound{1203}, .inList = true};

}  // namespace

HeroSkinSlot* HeroSkinSlot::create(const DB::Struct::ItemSkinData& skin, SelectDelegate* wardrobe)
{
    auto* slot = make<HeroSkinSlot>();
    slot->skin_ = &skin;
    slot->wardrobe_ = wardrobe;
    slot->createUI();
    return slot;
}

void HeroSkinSlot::createUI()
{
    setName(format("skin_%d", skin_->SkinNum));
    setButton("res/dev/ui/menu/hero/img/img_bg_slot_skin_01.png");
    ui::onTap(this, [this] { choose(); }, {.inList = true});
    setSwallowTouches(false);

    ui::setGray(ui::addPicture(this, Custom::resolvePicture(this, skin_->Icon, Custom::Source::File), {.fit = kSize * 0.88f}),
                !skin_->isOwned());
    chosenMark_ = ui::addPicture(this, "res/dev/ui/common/base/img/img_guide_frame.png", {.size = kSize, .border = 0});
    wornMark_ = ui::addPicture(this, kHanger, {.fit = {44, 44}, .at = ui::at(UIPoint::TopRight, {-8, -8}), .name = "iconEquip"});
    GameController::callLuaGlobalFunc("HeroSkinSlot_createUI", wornMark_, "");
    createEquipButton();
    selectHeroSkinSlot(0);
}

void HeroSkinSlot::createEquipButton()
{
    const auto wear = [this] { KorvoItemController::getInstance()->changeHeroSkin(skin_->HeroId, skin_->Id); };
    wear_ = ui::addButton(this,
                          {.picture = "res/dev/ui/common/button/img/but_gongyong_changyonganniu_huang.png",
                           .icon = kHanger,
                           .caption = text("ui_hero_wear"),
                           .fontSize = 26,
                           .size = {150, 60},
                           .sort = CustomButton::SortUI::MIDDLE,
                           .tap = kWearTap,
                           .at = ui::at({kSize.width / 2, 42}),
                           .order = UIOrder::Topmost,
                           .name = "btn_wear"},
                          wear);
    wear_->setHeightPercent(0.55f);  // a small hanger leaves room for the text
    const int grade = skin_->ReqGrade;
    PriceButton::setObstacle(wear_, skin_->isOwned() ? "" : grade != 0 ? text("data_0084", grade) : text("ui_0127"));
    wear_->setGray(!skin_->isOwned());
    GameController::callLuaGlobalFunc("HeroSkinSlot_createEquipButton", wear_, "");
}

void HeroSkinSlot::choose()
{
    if (wardrobe_) wardrobe_->setSelectedUI(skin_);
}

void HeroSkinSlot::selectHeroSkinSlot(int chosenSkinId)
{
    const bool isChosen = chosenSkinId == skin_->Id;
    const bool isWorn = DB::table<DB::HeroDB>().getHeroSkinData(skin_->HeroId) == skin_;
    setTouchEnabled(!isChosen);
    chosenMark_->setVisible(isChosen);
    wornMark_->setVisible(isWorn);
    wear_->setVisible(isChosen && !isWorn);
}
