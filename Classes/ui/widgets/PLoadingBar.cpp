#include "ui/widgets/PLoadingBar.h"

#include "engine/ui/ImageView.h"
#include "engine/ui/LoadingBar.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"

using engine::PictureWidget;
using engine::Vec2;

namespace {

constexpr std::string_view kBackground = "res/dev/ui/menu/basic/img/img_menu_bar_03_bg.png";
constexpr std::string_view kBar = "res/dev/ui/menu/basic/img/img_menu_bar_03.png";
constexpr std::string_view kEffect = "res/dev/ui/menu/basic/img/img_menu_bar_04.png";

}  // namespace

bool PLoadingBar::init()
{
    background_ = ui::add(this, engine::ImageView::create(kBackground));
    background_->setCascadeOpacity(false);
    setContentSize(background_->getContentSize());

    bar_ = ui::add(background_, engine::LoadingBar::create(kBar));
    bar_->setName("bar");
    effect_ = ui::add(background_, engine::LoadingBar::create(kEffect));
    effect_->setName("effect");
    effect_->setVisible(false);
    title_ = ui::addText(background_, "", {.size = 20, .name = "title"});
    barText_ = ui::addText(background_, "", {.size = 20, .name = "text"});
    return true;
}

void PLoadingBar::setLoadingBar(std::string_view background, std::string_view bar, std::string_view effect)
{
    background_->setOpacity(background.empty() ? 0 : 255);
    if (!background.empty()) {
        background_->setPicture(background);
        setContentSize(background_->getContentSize());
    } else if (!bar.empty()) {
        background_->setPicture(bar);  // invisible, it only gives the texts their frame
    }
    bar_->setVisible(!bar.empty());
    if (!bar.empty()) bar_->setPicture(bar);
    if (!effect.empty()) effect_->setPicture(effect);
    relaodBarPosition();
    setTitleLoadingBarText("");
    setLoadingBarText("");
}

void PLoadingBar::setPercent(float percent)
{
    for (engine::LoadingBar* fill : {bar_, effect_}) {
        fill->clearSlices();
        fill->setPercent(percent);
    }
}

void PLoadingBar::setTitleLoadingBarText(std::string_view text, UIPoint::ePoint point, Vec2 offset)
{
    showText(title_, text, point, offset);
}

void PLoadingBar::setLoadingBarText(std::string_view text, UIPoint::ePoint point, Vec2 offset) { showText(barText_, text, point, offset); }

void PLoadingBar::showText(engine::Text* label, std::string_view text, UIPoint::ePoint point, Vec2 offset)
{
    label->setString(text);
    ui::fitLine(label, background_->getContentSize().width);
    UIPoint::setPoint(background_, label, point, offset);
}

void PLoadingBar::setTextFontSize(float size)
{
    title_->setFontSize(size);
    barText_->setFontSize(size);
}

void PLoadingBar::actionLoadingBar(bool flash, bool tintText)
{
    if (flash) effect_->runAction(CustomActionManager::createBuilupBarAction(0.15f));
    if (tintText) barText_->runAction(CustomActionManager::createTextGrayTintAction(0.2f));
}

void PLoadingBar::loadLoadingBarBGTexture(std::string_view picture)
{
    background_->setPicture(picture);
    relaodBarPosition();
}

void PLoadingBar::loadLoadingBarTexture(std::string_view picture)
{
    bar_->setPicture(picture);
    relaodBarPosition();
}

void PLoadingBar::loadLoadingBarEffectTexture(std::string_view picture)
{
    effect_->setPicture(picture);
    relaodBarPosition();
}

void PLoadingBar::setLoadingBarContentSize(engine::Size size)
{
    for (PictureWidget* part : std::initializer_list<PictureWidget*>{background_, bar_, effect_}) {
        part->setFitsPicture(false);
        part->setContentSize(size);
    }
    setContentSize(size);
    relaodBarPosition();
}

void PLoadingBar::setCapInsets(engine::Rect middle)
{
    background_->setSlices(middle);
    bar_->setSlices(middle);
    effect_->setSlices(middle);
}

void PLoadingBar::setAnchorPoint(Vec2 anchor) { background_->setAnchorPoint(anchor); }

void PLoadingBar::relaodBarPosition()
{
    ui::place(bar_, UIPoint::Center);
    ui::place(effect_, UIPoint::Center);
}
