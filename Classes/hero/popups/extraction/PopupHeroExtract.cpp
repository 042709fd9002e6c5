/*
 * Shows one hero's stock of stones and what the whole of it would yield, and leads to the popup
 * where an amount is chosen. createUI builds the nodes with empty texts, setData finds the hero
 * and adds its icon and name, and reloadUI fills in the numbers. reloadUI runs again on the stone
 * event and on a report from the detail popup, and reads the stock afresh each time.
 */
#include "hero/popups/extraction/PopupHeroExtract.h"

#include "app/GameEvents.h"
#include "foundation/VMHelper.h"
#include "hero/popups/extraction/HeroStones.h"
#include "hero/screens/HeroViews.h"
#include "items/screens/PriceButton.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupHeroExtract> popupClass("PopupHeroExtract");

constexpr Size kBox{685, 580};
constexpr Size kPanel{620, 220};

}  // namespace

void PopupHeroExtract::createUI()
{
    auto* box = ui::addBox(getArea(), kBox);
    setBox(box);
    ui::addPicture(box, "res/dev/ui/common/base/img/img_bg_popup_box_01.png", {.size = kBox, .border = 60});
    createCloseButton2();
    ui::addText(box, text("ui_0013_36"),
                {.size = 24,
                 .area = {kPanel.width, 100},
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::TopCenter, {0, -146})});

    auto* panel = ui::addPicture(box, "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png",
                                 {.size = kPanel, .border = 20, .at = ui::at(UIPoint::BottomCenter, {0, 104})});
    extractLine_ = ui::addText(panel, "",
                               {.size = 25,
                                .area = {kPanel.width - 40, 80},
                                .align = AlignX::Center,
                                .alignY = AlignY::Center,
                                .at = ui::at(UIPoint::TopCenter, {0, -12}),
                                .name = "lbl_extract"});
    extractButton_ = ui::addButton(panel,
                                   {.look = ButtonLook::Yellow + ButtonLook::Long,
                                    .icon = "res/dev/ui/common/icon/img/icon_recycle.png",
                                    .fontSize = 26,
                                    .sort = CustomButton::SortUI::MIDDLE,
                                    .at = ui::at(UIPoint::BottomCenter, {0, 22}),
                                    .name = "btn_extract"},
                                   [this] { ReportingPopup::open("PopupHeroExtractDetail", {{"Id", heroId_}}, this); });
    // No hero is known yet, and a tap would open the detail popup with the "Id" 0. The button also
    // stays off if setData finds no hero and returns early.
    extractButton_->setTouchEnabled(false);

    owned_ = ui::addText(box, "", {.size = 25, .at = ui::at({40, 62}, {0, 0.5f}), .name = "lbl_owned"});
    yield_ = heroStones::addLevelStoneLabel(box, ui::at(UIPoint::BottomRight, {-34, 35}), "lbl_yield");
    // The event may come before a hero is set; reloadUI checks for that itself.
    listen(event::kHeroStoneUpdated, [this](const Payload&) { reloadUI(); });
}

void PopupHeroExtract::setData(const Payload& data)
{
    const auto* hero = heroes::find(VMHelper::getInt(data.as<ValueMap>(), "Id"));
    if (!hero) return;
    // From here on reloadUI works, as a heroId_ of 0 stands for no hero.
    heroId_ = hero->HeroId;
    // Icon and name depend on the hero, so they are made here and not in createUI. Both sit at the
    // height 580 - 86 = 494 of the box.
    ui::addPicture(getBox(), Custom::resolvePicture(this, hero->BasicData->StoneIcon, Custom::Source::File),
                   {.fit = {104, 104}, .at = ui::at({88, kBox.height - 86})});
    ui::addText(getBox(), dbText(hero->BasicData->StoneName),
                {.size = 36,
                 .area = {430, 100},
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at({156, kBox.height - 86}, {0, 0.5f})});
    extractButton_->setString(text("data_0088_02", dbText(hero->BasicData->HeroName)));
    reloadUI();
}

void PopupHeroExtract::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(ui::Sound::ItemOpen);
}

void PopupHeroExtract::reloadUI()
{
    if (heroId_ == 0) return;
    const int stones = heroStones::owned(heroId_), yield = heroStones::yieldOf(heroId_, stones);
    // An empty text means that nothing stands in the way; without stones the button gets the
    // reason instead.
    PriceButton::setObstacle(extractButton_, stones > 0 ? "" : text("ui_0013_36_01"));
    extractLine_->setString(text("data_0088", stones, yield));
    owned_->setString(text("data_0048", stones));
    yield_->setString(text("data_0088_03", yield));
}

// Called by the detail popup, which got this popup as its listener when it was opened. The data
// goes on unchanged, so the opener sees the same "Id" and "Quantity", but the kind is
// UpType::Remove whatever came in.
void PopupHeroExtract::updateUI(UpType, const Payload& data)
{
    if (!isOnScene()) return;
    report(UpType::Remove, data);
    reloadUI();
}
