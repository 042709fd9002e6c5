#include "battle/hud/UIBattleDPS.h"

#include "battle/characters/DamageController.h"
#include "engine/ui/LoadingBar.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr Size kIcon{40, 40};
constexpr Vec2 kIconCentre{20, 22};
constexpr Vec2 kBarCorner{42, 8};

}  // namespace

bool UIBattleDPS::init()
{
    if (!Layout::init()) return false;
    ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiemjueseshuchuxinxi_di.png",
                   {.at = ui::at(kIconCentre), .name = "UIDPSIconBG"});
    ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiemjueseshuchuxinxi_loading01.png",
                   {.at = ui::at(kBarCorner, {0, 0}), .name = "UIBackground"});
    bar_ = ui::add(this, LoadingBar::create("res/dev/ui/common/base/img/img_zhujiemjueseshuchuxinxi_loading02.png", 0),
                   ui::at(kBarCorner, {0, 0}));
    bar_->setName("UIForeground");
    text_ = ui::addText(this, "0", {.size = 16, .at = ui::at({152, 22}, {1, 0.5f}), .name = "UITextCharDPS"});
    icon_ = ui::add(this, Sprite::create(), ui::at(kIconCentre));
    icon_->setName("UIDPSIcon");
    resetBattleDPS();
    return true;
}

void UIBattleDPS::setFighter(int heroId, std::string_view icon)
{
    setTag(heroId);
    iconName_ = icon;
    icon_->setVisible(!icon.empty());
    if (!icon.empty()) {
        icon_->setPicture(Custom::resolvePicture(this, icon, Custom::Source::File));
        ui::scaleToFit(icon_, kIcon);
    }
    updateBattleDPS(0, 0);
}

void UIBattleDPS::updateBattleDPS(FloatsInteger value, FloatsInteger total)
{
    bar_->setPercent(float(percentOf(value, total)));
    if (std::exchange(damage_, value) != value) text_->setString(value.isZero() ? "0" : value.toString());
}

void UIBattleDPS::resetBattleDPS() { setFighter(0, {}); }
