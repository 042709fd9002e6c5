#include "items/screens/SlotReqItem.h"

#include "hero/model/Heroes.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ItemTexts.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr Size kSize{110, 110};
constexpr Size kPlate{kSize.width * 1.3f, 40};

}  // namespace

bool SlotReqItem::init()
{
    if (!ItemTile::init()) return false;
    setButton("res/dev/ui/menu/basic/img/img_gongyong_xingji_bj.png");
    setFitsPicture(false);
    setContentSize(kSize);
    showCount("", 22);
    setTextHorizontalAlign(AlignX::Right);
    setTouchEnabled(true);
    return true;
}

bool SlotReqItem::updateUI(int category, int itemId, int required)
{
    const auto* resources = UserResourceManager::getInstance();
    bool isEnough = false;
    if (category == ItemCategory::HeroStone) {
        const auto* hero = heroes::find(itemId);
        const int owned = hero ? resources->getHeroStoneQuantity(itemId) : 0;
        isEnough = owned >= required;
        setText(std::to_string(owned));
        hero ? setItemPicture(hero->BasicData->StoneIcon) : setIcon(Custom::kEmptyPicture);
    } else {
        isEnough = resources->isUserResCmp(itemId, category, required);
        setText(resources->getUserResCnt(itemId, category, FloatsInteger::ZERO).toString());
        setItemPicture(resources->getItemIconPath(category, itemId));
    }
    setFontColor(isEnough ? Color::white : kAmiss);
    setReqQuantity(UserResourceManager::isLarge(category) ? "x" + FloatsInteger(required).toString() : text("data_0041_02", required));
    return isEnough;
}

void SlotReqItem::setReqQuantity(std::string_view text, std::string_view icon)
{
    if (!plate_) {
        plate_ = ui::addButton(this, {.look = ButtonLook::Blank,
                                      .size = kPlate,
                                      .sort = CustomButton::SortUI::MIDDLE,
                                      .at = ui::at({kSize.width / 2, 2}, {0.5f, 1})});
        plate_->setTouchEnabled(false);
        plate_->setTouchEnabledByNotice(false);
    }
    if (!icon.empty()) plate_->setSpriteFrame(icon);
    plate_->setVisible(Custom::UI::ICON, !icon.empty());
    plate_->setString(text);
}

void SlotReqItem::setReqQuantityVisible(bool visible)
{
    if (plate_) plate_->setVisible(visible);
}
