/*
 * Lets the player pick an amount of one hero's stones with a slider or two step buttons, and sends
 * it for extraction. Each change of the amount goes through choose, which limits it and brings
 * both slots, the slider, its label and the button into line. A hero that isn't common needs a
 * confirmation first. After an extraction or a stone event, stonesChanged reports what is left and
 * chooses all of it. createUI must come before setData, as choose uses the nodes without checking
 * them.
 */
#include "hero/popups/extraction/PopupHeroExtractDetail.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "engine/ui/Slider.h"
#include "foundation/VMHelper.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/popups/extraction/HeroStones.h"
#include "hero/screens/HeroViews.h"
#include "items/screens/PriceButton.h"
#include "items/screens/SlotReqItem.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

#include <algorithm>

using namespace engine;

namespace {

const PopupClass<PopupHeroExtractDetail> popupClass("PopupHeroExtractDetail");

constexpr Size kBox{570, 646};
constexpr Size kSlots{340, 110};
constexpr Size kSliderRow{490, 56};

}  // namespace

PopupHeroExtractDetail::PopupHeroExtractDetail() : ReportingPopup({.dimming = 0.75f, .box = kBox}) {}

void PopupHeroExtractDetail::createUI()
{
    reloadBasicPopupUI(text("ui_0013_46"));
    createCloseButton2();
    heroLine_ = ui::addText(getBox(), "",
                            {.size = 28,
                             .area = {500, 60},
                             .align = AlignX::Center,
                             .alignY = AlignY::Center,
                             .at = ui::at(UIPoint::TopCenter, {0, -92}),
                             .name = "lbHeroInfo"});

    auto* panel = ui::addPicture(getBox(), "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png",
                                 {.size = {490, 150}, .border = 20, .at = ui::at(UIPoint::TopCenter, {0, -160}), .name = "bgExtractQnty"});
    auto* slots = ui::addBox(panel, kSlots, {.name = "layoutSlots"});
    stones_ = ui::add(slots, SlotReqItem::create(), UIPoint::Left);
    yield_ = ui::add(slots, SlotReqItem::create(), UIPoint::Right);
    ui::addPicture(slots, "res/dev/ui/common/icon/img/icon_arrow_right_01.png", {.scale = 1.3f});
    heroStones::addGradeHint(getBox(), 318);
    createSlider();

    extractButton_ = ui::addButton(getBox(),
                                   {.picture = heroStones::kBlueButton,
                                    .caption = text("ui_0013_24"),
                                    .fontSize = 26,
                                    .size = {272, 73},
                                    .sort = CustomButton::SortUI::MIDDLE,
                                    .at = ui::at(UIPoint::BottomCenter, {0, 34}),
                                    .name = "btn_extract"},
                                   [this] { askToExtract(); });
    listen(event::kHeroStoneUpdated, [this](const Payload&) { stonesChanged(); });
    // The Lua function gets the box last, when all its nodes are in place.
    GameController::callLuaGlobalFunc("PopupHeroExtractDetail_createUI", getBox());
}

void PopupHeroExtractDetail::createSlider()
{
    auto* row = ui::addBox(getBox(), kSliderRow, {.at = ui::at(UIPoint::BottomCenter, {0, 140}), .name = "layoutSlider"});
    slider_ = Slider::create();
    slider_->setPictures("res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu_bj.png",
                         "res/dev/ui/menu/basic/img/img_loading_zhuangbeijindu.png", "res/dev/ui/menu/craft/img/img_slider_knob.png");
    slider_->setName("quantityBar");
    slider_->setTouchEnabled(true);
    slider_->onChange([this](Slider* slider, Slider::Event) { choose(slider->getValue()); });
    ui::add(row, slider_);
    quantityLabel_ = ui::addText(slider_, "", {.size = 28, .name = "lbQuantity"});

    // The buttons ask for one more or one less and leave the limits to choose: at 0 the minus
    // button asks for -1 and gets 0. The handler copies step, which is gone once addStep returns.
    const auto addStep = [&](std::string_view picture, UIPoint::ePoint side, std::string_view name, int step) {
        ui::addButton(row, {.picture = picture, .tap = {.sound = ui::Sound::None}, .at = side, .name = name},
                      [this, step] { choose(quantity_ + step); });
    };
    addStep("res/dev/ui/menu/basic/img/but_gongyong_shuliangzhenjian01.png", UIPoint::Right, "btn_plus", 1);
    addStep("res/dev/ui/menu/basic/img/but_gongyong_shuliangzhenjian02.png", UIPoint::Left, "btn_minus", -1);
}

void PopupHeroExtractDetail::setData(const Payload& data)
{
    if (const auto* hero = heroes::find(VMHelper::getInt(data.as<ValueMap>(), "Id"))) {
        heroId_ = hero->HeroId;
        heroLine_->setString(text("data_0088_02", dbText(hero->BasicData->HeroName)));
        stones_->setItemPicture(hero->BasicData->StoneIcon);
        yield_->setItemPicture(heroStones::levelStoneIcon());
    }
    // The popup starts with the full stock selected.
    choose(heroStones::owned(heroId_));
}

void PopupHeroExtractDetail::choose(int stones)
{
    // std::clamp needs an upper limit that isn't below the lower one, so a negative stock counts
    // as 0.
    const int owned = std::max(heroStones::owned(heroId_), 0);
    // With 30 stones owned, a wish for 31 becomes 30 and one for 12 stays 12.
    quantity_ = std::clamp(stones, 0, owned);
    stones_->setText(std::to_string(quantity_));
    yield_->setText(std::to_string(heroStones::yieldOf(heroId_, quantity_)));

    // The maximum goes first, so that the value is set against the present stock and not an
    // earlier one.
    slider_->setMaximum(owned);
    slider_->setValue(quantity_);
    quantityLabel_->setString(std::to_string(quantity_));
    // The label moves along the slider with the chosen share: 12 of 30 stones put it at 0.4.
    // Without stones the share is 0, which avoids a division by zero.
    ui::place(quantityLabel_, ui::atShare({owned > 0 ? float(quantity_) / float(owned) : 0, 2.1f}));

    PriceButton::setObstacle(extractButton_, quantity_ > 0 ? "" : text("ui_0014_41"));
    extractButton_->setGray(quantity_ == 0);
}

// Runs for the stone event as well as for a successful extraction. It reports the remaining stock
// and not the difference, so a second run for the same extraction repeats the same number and does
// no harm to a sum.
void PopupHeroExtractDetail::stonesChanged()
{
    if (heroId_ == 0) return;
    const int left = heroStones::owned(heroId_);
    // The map is a local passed by pointer, so a receiver must read it during the report and not
    // keep it.
    const ValueMap change{{"Id", heroId_}, {"Quantity", left}};
    report(UpType::Remove, &change);
    choose(left);
}

void PopupHeroExtractDetail::askToExtract()
{
    // The record is looked up again by its id, as the popup keeps no pointer to it.
    const auto* hero = heroes::find(heroId_);
    if (!hero) return;
    if (heroes::isCommon(*hero)) return extractHero();

    auto* question = PopupCreator::createBasicNoticePopup(2, text("ui_0013_46"), text("ui_0013_50"));
    question->enabledBackgroundEvent(true);
    // The question is a popup of its own; ifAlive drops the answer if this one is gone by then.
    question->onAnswer(ButtonPoint::Right, ifAlive(this, [this] { extractHero(); }));
}

void PopupHeroExtractDetail::extractHero()
{
    KorvoHeroClassManager::getInstance()->heroExtract(heroId_, quantity_, ui::waitFor(this, [this](heroes::Record* hero) {
                                                          // Without a hero in the reply nothing is reported,
                                                          // and the chosen amount stays as it was.
                                                          if (hero) stonesChanged();
                                                      }));
}
