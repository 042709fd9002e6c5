#include "hero/screens/HeroViews.h"
#include "hero/screens/detail/BMHeroBody.h"
#include "hero/screens/detail/BMHeroTop.h"
#include "menu/BMContentInterface.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuNoticeController.h"

using namespace engine;

/// The screen of one owned hero, opened with its record: the hero at the top, and below it the tabs for raising it.
class BMContentHero : public BMContentInterface, public BMContentDelegate {
public:
    /// The data may be a map with the "HeroId" to show from now on.
    void reloadUI(const Payload& data) override
    {
        if (const int heroId = BMHeroBody::numberIn(data, "HeroId")) {
            top_->setHeroID(heroId);
            body_->setHeroID(heroId);
        }
        body_->setData(data);
    }

    void showTip(int contentId) override { loadTip(contentId); }

    void closeBack(bool) override
    {
        auto* menus = BottomMenuController::getInstance();
        if (menus->isShown()) menus->change(MainMenu::HeroList);
    }

protected:
    void loadAtlas() override
    {
        addAtlas(heroes::kHeroSheet);
        addAtlas(heroes::kPartySheet);
    }

    void createContentUI() override
    {
        if (const auto* hero = getUserData().as<const heroes::Record>()) createHero(hero->HeroId);
        UIMenuNoticeController::getInstance()->setNotice(MainMenu::HeroList, false);
        loadComplete();
    }

private:
    void createHero(int heroId)
    {
        ui::addPicture(getMainContent(), "res/dev/ui/menu/basic/img/img_gongyong_di_ui_02.png",
                       {.size = {698, 792}, .border = 20, .at = ui::at(UIPoint::TopCenter, {0, -34})});

        top_ = ui::add(getMainContent(), BMHeroTop::create(), ui::at({0, BMHeroBody::kSize.height}, {}));
        top_->setDelegate(this);
        top_->setHeroID(heroId);

        body_ = BMHeroBody::create();
        body_->setHeroID(heroId);
        body_->setDelegate(this);
        getMainContent()->addChild(body_);
    }

    BMHeroTop* top_ = nullptr;
    BMHeroBody* body_ = nullptr;
};

namespace {

const ContentScreenClass<BMContentHero> screenClass({MainMenu::Hero});

}  // namespace
