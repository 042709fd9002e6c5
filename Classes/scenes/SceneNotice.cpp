#include "scenes/SceneNotice.h"

#include "app/FinderLocaleManager.h"
#include "engine/skeleton/Skeleton.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/SceneOrder.h"
#include "ui/Screen.h"
#include "ui/widgets/AnswerLook.h"

using namespace engine;

namespace {

constexpr float kButtonSpacing = 250;
constexpr int kCaptionSize = 28;

}  // namespace

std::string bootText(std::string_view key) { return FinderLocaleManager::getInstance()->getStringCDN(key); }

SceneNotice::Choice SceneNotice::quit() { return {"btn_quit", bootText("boot_quit"), KorvoSceneController::closeApp, AnswerLook::Leave}; }

SceneNotice* SceneNotice::show(Node* scene, std::string_view title, std::string_view body, const std::vector<Choice>& choices)
{
    auto* notice = make<SceneNotice>();
    notice->setName("SceneNotice");
    notice->setContentSize(scene->getContentSize());
    notice->setBackground(Color::black, 150);
    ui::onTap(notice, {}, {.sound = ui::Sound::None});
    ui::add(scene, notice, UIPoint::Center, SceneOrder::Notice);
    notice->createUI(title, body, choices);
    return notice;
}

void SceneNotice::createUI(std::string_view title, std::string_view body, const std::vector<Choice>& choices)
{
    ui::Parts parts;
    ui::place(parts.loadLayout("res/dev/csb/scene/notice.csb", this), UIPoint::Center);
    parts.writeText("lbl_title", title);
    parts.writeText("lbl_body", body);
    parts.bind("buttons", buttons_);

    float x = -kButtonSpacing * (float(choices.size()) - 1) / 2;
    for (const Choice& choice : choices) {
        const auto chosen = [this, choice] {
            if (choice.closes) remove();
            choice.action();
        };
        const ui::ButtonOptions button{.look = choice.look + ButtonLook::Big,
                                       .caption = choice.caption,
                                       .fontSize = kCaptionSize,
                                       .at = ui::at(UIPoint::Center, {x, 0}),
                                       .name = choice.name};
        ui::addButton(buttons_, button, chosen);
        x += kButtonSpacing;
    }
}

void SceneNotice::setBusy(bool busy)
{
    buttons_->setVisible(!busy);
    if (busy && !spinner_) addSpinner();
    if (spinner_) spinner_->setVisible(busy);
}

void SceneNotice::addSpinner()
{
    auto* spinner = Skeleton::create("res/local/spine/loading/basic/");
    if (!spinner) return;
    spinner->setPosition(buttons_->getPosition());
    spinner->play("loading", true);
    buttons_->getParent()->addChild(spinner);
    spinner_ = spinner;
}
