#include "items/screens/ItemTile.h"

#include "app/GameController.h"
#include "battle/characters/AtlasManager.h"
#include "battle/characters/CharElementType.h"
#include "hero/model/Heroes.h"
#include "items/screens/GradeStars.h"
#include "ui/Screen.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr std::string_view kEquipmentFrame = "res/dev/ui/menu/basic/img/img_slot_equipment_%02d.png";
constexpr int kFrameOfGradeZero = 10;
constexpr float kPictureShare = 0.76f;
constexpr Size kWearer{40, 40};

// A piece's frame, picture and marks come from one sheet. If the text comes after them in the order, they are drawn in one call.
constexpr int kMarkOrder = int(UI::TEXT) - 1;

}  // namespace

std::string ItemTile::frameOfGrade(int grade) { return format(kEquipmentFrame, kFrameOfGradeZero + grade); }

void ItemTile::setItemPicture(std::string_view picture, Custom::Source source)
{
    setIcon(picture, source);
    if (getIcon()) ui::scaleToFit(getIcon(), getContentSize() * kPictureShare);
}

void ItemTile::showEquipment(const Item& piece)
{
    setButton(frameOfGrade(piece.Grade));
    setItemPicture(piece.BasicData->Icon, Custom::Source::Frame);
    showStars(piece.Grade, 0.55f, 10);

    const bool isNewBadge = !badge_;
    showBadge(piece.BasicData->ELType, piece.BasicData->ReqClass);
    if (isNewBadge) GameController::callLuaGlobalFunc("ItemListSlot_setItemElType", this);

    setFontSize(20);
    setText(text("data_0001", piece.BuildUp));
    ignoreTextContentAreaSize(true);
    setTextContentAreaSize({getContentSize().width * 0.62f - 8, 30});
    setTextHorizontalAlign(AlignX::Right);
    setTextVerticalAlign(AlignY::Center);
    setPoint(UI::TEXT, UIPoint::Left, {0.38f, 0.34f});
}

void ItemTile::showStars(int grade, float scale, float y)
{
    if (!stars_) addChild(stars_ = GradeStars::create(), kMarkOrder, "gradeContainer");
    stars_->setGrade(grade);
    stars_->setScale(scale);
    stars_->setPosition(getContentSize().width / 2, y);
    stars_->setVisible(true);
}

void ItemTile::showBadge(int element, int heroClass)
{
    if (badge_) badge_->remove();
    if (element > 0) {
        auto* plate = CharElementType::create();
        plate->setElementType(element, heroClass);
        badge_ = plate;
    } else {
        auto* classAlone = Sprite::create();
        classAlone->setPicture(AtlasManager::getCharClassType(heroClass));
        badge_ = classAlone;
    }
    ui::add(this, badge_, ui::atShare(UIPoint::Center, {-0.33f, 0.33f}), kMarkOrder)->setScale(0.8f);
}

void ItemTile::showWearer(int heroId, std::string_view scriptHook)
{
    setItemLinkedHeroVisible(heroId != 0);
    if (heroId == 0) return;
    if (!wearer_) {
        wearer_ =
            ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_slot_element.png",
                           {.size = kWearer * 1.1f, .at = ui::at(UIPoint::Left, {-4, -12}), .order = UIOrder::Topmost, .name = "wearer"});
        ui::addPicture(wearer_, Custom::kBlankPicture, {.name = "icon"});
        GameController::callLuaGlobalFunc(scriptHook, wearer_);
    }
    if (const auto* hero = heroes::find(heroId)) {
        auto* face = wearer_->getChild<Sprite>("icon");
        face->setPicture(Custom::resolvePicture(this, hero->BasicData->Icon, Custom::Source::File));
        ui::scaleToFit(face, kWearer * 0.9f);
    }
}

void ItemTile::showGradeUpSign(bool shown)
{
    if (shown && !gradeUpSign_) {
        gradeUpSign_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_sign_buildup.png",
                                      {.at = ui::at(UIPoint::BottomRight, {5, -5}), .order = kMarkOrder, .name = "gradeUpSign"});
    }
    if (gradeUpSign_) gradeUpSign_->setVisible(shown);
}

void ItemTile::showCount(std::string_view count, int fontSize)
{
    setFontSize(fontSize);
    setText(count);
    ignoreTextContentAreaSize(true);
    setTextContentAreaSize({getContentSize().width - 12, float(fontSize) * 1.5f});
    setTextHorizontalAlign(AlignX::Center);
    setTextVerticalAlign(AlignY::Bottom);
    setPoint(UI::TEXT, UIPoint::BottomCenter, {0, 0.03f});
}

void ItemTile::setELTypeVisible(bool visible)
{
    if (badge_) badge_->setVisible(visible);
}

void ItemTile::setItemLinkedHeroVisible(bool visible)
{
    if (wearer_) wearer_->setVisible(visible);
}

void ItemTile::hideMarks()
{
    if (stars_) stars_->setVisible(false);
    setELTypeVisible(false);
    setItemLinkedHeroVisible(false);
    showGradeUpSign(false);
}
