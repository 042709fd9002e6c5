#include "events/missions/popups/PopupContentNotice.h"

#include "app/EventLogManager.h"
#include "data/ContentData.h"
#include "engine/action/Actions.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/TapHint.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

const PopupClass<PopupContentNotice> popupClass("PopupContentNotice");

constexpr Size kShowcase{300, 300};
constexpr Size kIcon{150, 150};
constexpr ui::Sound kUnlockSound{2004};

UIAnimPanel* addEffect(Node* parent, std::string_view folder)
{
    auto* panel = UIAnimPanel::create();
    panel->setContentSize(kShowcase);
    ui::add(parent, panel, ui::atShare({0.5f, 0.6f}));
    panel->loadAnimation(folder);
    panel->playAnimation("create", false);
    return panel;
}

}  // namespace

void PopupContentNotice::createUI()
{
    Node* area = getArea();
    const float width = area->getContentSize().width;
    const auto addLine = [&](std::string_view words, float size, float height, float y, engine::Color color = engine::Color::white) {
        return ui::addText(
            area, words,
            {.size = size, .color = color, .area = {width * 0.85f, height}, .align = AlignX::Center, .at = ui::atShare({0.5f, y})});
    };

    auto* light = addEffect(area, "res/local/spine/reward/backlight/");
    light->animCompleteCallback([light](const std::string& animation, const Playback&) {
        if (animation == "create") light->playAnimation("idle", true);
    });
    showcase_ = light;

    addLine(text("ui_0006_02"), 50, 80, 0.85f, ui::kGold)->setShadow();
    name_ = addLine("", 42, 70, 0.755f);
    description_ = addLine("", 30, 250, 0.42f);
    ui::addTapHint(area, text("ui_0095_01"), 0.15f);
    addEffect(area, "res/local/spine/reward/sparkle/");
}

void PopupContentNotice::setData(const Payload& data)
{
    const auto* content = data.as<DB::Struct::ContentData>();
    if (!content) return;
    name_->setString(dbText(content->ContentName));
    description_->setString(descriptText(content->DetailsText));
    ui::addPicture(showcase_, content->Icon, {.fit = kIcon, .order = UIOrder::Topmost});
    logDeed("act_unlock", {{"unlock", content->ContentId}});
}

void PopupContentNotice::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(kUnlockSound);
}
