#include "items/screens/BonusBadges.h"

#include "stats/CollectStatDB.h"
#include "stats/CollectStatManager.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;

namespace {

constexpr Vec2 kFirstBadge{5, -10};
constexpr float kBadgeGap = 2;
constexpr int kBadgeTag = 701;

struct Badge {
    std::string nodeName;
    std::string icon;
    std::string nameKey;
    std::string detailsKey;
    std::string caption = {};
};

CustomUI* makeBadge(std::string_view icon)
{
    auto* badge = CustomUI::create();
    badge->setButton("res/dev/ui/common/base/img/img_bg_slot_function_buff_small.png");
    badge->setClipping("res/dev/ui/common/clipping/img/img_clipping_slot_function_buff_small.png");
    badge->setShadow("res/dev/ui/common/clipping/img/img_bg_clipping_shadow_slot_function_buff_small.png");
    badge->setIcon(icon);
    return badge;
}

void addBadge(Node* box, const Badge& badge)
{
    if (box->getDirectChild(badge.nodeName)) return;
    auto* widget = makeBadge(badge.icon);
    const auto before = std::ranges::count(box->getChildren(), kBadgeTag, &Node::getTag);
    ui::add(box, widget, ui::at(kFirstBadge + Vec2{float(before) * (widget->getContentSize().width + kBadgeGap), 0}, {0, 1}));
    widget->setName(badge.nodeName);
    widget->setTag(kBadgeTag);
    widget->setFontSize(18);
    widget->setText(badge.caption);
    widget->setTextHorizontalAlign(AlignX::Center);
    widget->setTextVerticalAlign(AlignY::Center);
    widget->setPoint(Custom::UI::TEXT, UIPoint::Center, {0, -0.4f});
    ui::onTap(widget, [badge] {
        auto* title = makeBadge(badge.icon);
        title->setText(dbText(badge.nameKey));
        UIController::getInstance()->createTooltip(title, descriptText(badge.detailsKey));
    });
}

}  // namespace

void addFunctionBuffBadge(Node* box, int functionType)
{
    if (const auto* buff = FunctionBuffController::getInstance()->getActiveData(functionType))
        addBadge(box, {format("functionBuff.%d", functionType), buff->FunctionIcon, buff->FunctionName, buff->DetailsText});
}

void addCollectBadge(Node* box, int collectType)
{
    const auto* bonuses = CollectStatManager::getInstance();
    const auto* type = bonuses->getCollectStatTypeData(collectType);
    const int rate = bonuses->getStatRate(collectType);
    if (type && rate != 0)
        addBadge(box, {format("collectStat.%d", collectType), type->Icon, type->Name, type->DetailsText, format("%d%%", rate / 100)});
}
