#include "menu/BMContentInterface.h"
#include "menu/BottomMenuController.h"
#include "shop/data/ShopData.h"
#include "shop/screens/pages/BMShopTop.h"
#include "shop/screens/pages/ContainerShopMileage.h"
#include "shop/screens/pages/LNShopMenuContainer.h"
#include "tutorial/TutorialManager.h"

using namespace engine;

namespace {

/// The panel with the ring of pages.
class BMShopBody : public Layout {
public:
    void createUI(BMContentDelegate* screen, int page)
    {
        constexpr Size kPanel{670, 148};
        setContentSize(kPanel);
        ui::addPicture(this, "res/dev/ui/menu/basic/img/img_gongyong_di_ui_04.png", {.size = kPanel, .border = 35});
        auto* strip = ui::add(this, LNShopMenuContainer::create());
        strip->setBMContentDelegate(screen);
        strip->menuSelect(page);
        listen(MenuEvent::MoveShop, [strip](const Payload& wanted) { strip->menuSelect(int(wanted.number())); });
    }
};

/// The shop: the ring of its pages, the chosen page, and the mileage.
class BMContentShop : public BMContentInterface, public BMContentDelegate {
public:
    void reloadUI(const Payload& page) override
    {
        pages_->setData(int(page.number()));
        BottomMenuController::getInstance()->setMenuIcon();
    }

    void showTip(int contentId) override { loadTip(contentId); }

private:
    void loadAtlas() override { addAtlas("res/dev/ui/menu/sheet_menu_shop.plist"); }

    void createContentUI() override
    {
        Node* content = getMainContent();
        ui::addPicture(content, "res/dev/ui/menu/basic/img/img_gongyong_di_ui_02.png",
                       {.size = {700, 992}, .border = 20, .at = ui::at(UIPoint::TopCenter, {0, 13})});
        pages_ = ui::add(content, BMShopTop::create(), ui::at(UIPoint::TopCenter, {0, -156}));
        auto* body = make<BMShopBody>();
        body->createUI(this, firstPage());
        ui::add(content, body, ui::at(UIPoint::TopCenter, {0, -8}));
        ui::add(content, ContainerShopMileage::create(), ui::at({kSize.width / 2, 70}));
        loadTip(MainMenu::Shop);
        loadComplete();
    }

    /// The page for heroes while the shop's tutorial, which is about them, is due.
    int firstPage() const
    {
        return TutorialManager::getInstance()->isTutorial(MainMenu::Shop) ? Shop::ContentType::Box : int(getUserData().number());
    }

    BMShopTop* pages_ = nullptr;
};

const ContentScreenClass<BMContentShop> screenClass({MainMenu::Shop});

}  // namespace
