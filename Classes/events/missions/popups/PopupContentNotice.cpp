#include "events/missions/popups/PopupContentNotice.h"

#include "app/EventLogManager.h"
#include "data/ContentData.h"
#include "engine/action/Actions.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/Backlight.h"
#include "ui/widgets/TapHint.h"

using namespace engine;

namespace {

const PopupClass<PopupContentNotice> popupClass("PopupContentNotice");

constexpr Size kIcon{150, 150};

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

    const auto middle = ui::atShare({0.5f, 0.6f});
    showcase_ = ui::addBacklight(area, middle);

    addLine(text("ui_0006_02"), 50, 80, 0.85f, ui::kGold)->setShadow();
    name_ = addLine("", 42, 70, 0.755f);
    description_ = addLine("", 30, 250, 0.42f);
    ui::addTapHint(area, text("ui_0095_01"), 0.15f);
    auto* sparkle = ui::add(area, UIAnimPanel::create(), middle);
    sparkle->loadAnimation("res/local/spine/reward/sparkle/");
    sparkle->playAnimation("create", false);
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
    ui::play(ui::Sound::Fanfare);
}
