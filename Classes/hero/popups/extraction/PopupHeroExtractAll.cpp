/*
 * Asks for a confirmation, with a preview of the total yield, before the stones of many heroes are
 * extracted at once. The opener first opens the popup, which builds the texts, and then hands over
 * the heroes for the preview. Confirming sends a request without that list; the reply leads to a
 * report and closes the popup.
 */
#include "hero/popups/extraction/PopupHeroExtractAll.h"

#include "hero/model/KorvoHeroClassManager.h"
#include "hero/popups/extraction/HeroStones.h"
#include "party/FormationData.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/FirstTouches.h"

using namespace engine;

namespace {

const PopupClass<PopupHeroExtractAll> popupClass("PopupHeroExtractAll");

constexpr Size kBox{520, 590};

}  // namespace

PopupHeroExtractAll::PopupHeroExtractAll() : ReportingPopup({.dimming = 0.75f, .box = kBox}) {}

void PopupHeroExtractAll::createUI()
{
    reloadBasicPopupUI(text("ui_0013_48"));
    question_ = ui::addText(getBox(), "",
                            {.size = 28,
                             .area = {kBox.width * 0.86f, 200},
                             .align = AlignX::Center,
                             .alignY = AlignY::Center,
                             .at = ui::at(UIPoint::TopCenter, {0, -92}),
                             .name = "lbl_question"});
    heroStones::addGradeHint(getBox(), 300);
    yield_ = heroStones::addLevelStoneLabel(getBox(), ui::at(UIPoint::BottomCenter, {0, 150}), "lbl_yield");
    ui::addButton(
        getBox(),
        {.sign = ui::Sign::Cancel, .caption = text("ui_0037"), .at = ui::at(UIPoint::BottomCenter, {-120, 36}), .name = "btn_cancel"},
        [this] { closePopup(); });
    ui::addButton(getBox(),
                  {.sign = ui::Sign::Confirm,
                   .caption = text("ui_0013_24"),
                   .tap = {.sound = ui::Sound::GradeUp, .pays = true},
                   .at = ui::at(UIPoint::BottomCenter, {120, 36}),
                   .name = "btn_confirm"},
                  [this] { extractAll(); });
    ui::ignoreDoubleTap(getOrder());  // on the bag's button, which partly stands where this one confirms
}

void PopupHeroExtractAll::setExtracatAry(const std::vector<DB::Struct::Hero::UserData*>& heroes)
{
    // The text exists once createUI has run, so a call before that changes nothing.
    if (!question_) return;
    const std::int64_t total = heroStones::yieldOfAll(heroes);
    // A fighting hero below the top grade adds a second line to the question. One that fights at
    // the top grade does not, nor does one of lower grade that isn't fighting.
    const bool takesFromParty = std::ranges::any_of(
        heroes, [](const auto* hero) { return hero->ActiveState == HeroState::Fighting && hero->Grade < DB::Struct::Hero::kTopGrade; });
    question_->setString(text("data_0088_04", total) + (takesFromParty ? "\n" + text("ui_hero_extract_party") : ""));
    yield_->setString(text("data_0088_03", total));
}

void PopupHeroExtractAll::extractAll()
{
    // The number in the reply is not used. The report comes before closeNow, so the opener is told
    // before this popup goes.
    KorvoHeroClassManager::getInstance()->heroesExtract(ui::waitFor(this, [this](int) {
        report(UpType::Remove);
        closeNow();
    }));
}
