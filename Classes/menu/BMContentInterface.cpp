#include "menu/BMContentInterface.h"

#include "battle/characters/AtlasComponent.h"
#include "foundation/FindComponent.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2HttpData.h"
#include "tutorial/ContainerTip.h"
#include "ui/UIController.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

constexpr Vec2 kTipPlace{BMContentInterface::kSize.width - 140, BMContentInterface::kSize.height + 50};

std::map<int, BMContentInterface* (*)()>& screenClasses()
{
    static std::map<int, BMContentInterface* (*)()> classes;
    return classes;
}

auto hasTag(int tag)
{
    return [tag](const Weak<GameServer::V2HttpData>& request) { return request && request->getTag() == tag; };
}

}  // namespace

void BMContentInterface::addClass(int mainMenu, BMContentInterface* (*create)()) { screenClasses()[mainMenu] = create; }

BMContentInterface* BMContentInterface::create(int mainMenu)
{
    const auto known = screenClasses().find(mainMenu);
    return known == screenClasses().end() ? nullptr : known->second();
}

void BMContentInterface::onEnter()
{
    if (mainContent_) return;
    mainContent_ = ui::addBox(this, kSize, {.at = UIPoint::BottomLeft, .name = "mainContent"});
    loadAtlas();
    loadData();
    createContentUI();

    const int menu = BottomMenuController::getInstance()->getBottomMenu();
    if (menu == MainMenu::None) return;
    UIMenuNoticeController::getInstance()->setNotice(menu, false);
    UIMenuNoticeController::getInstance()->setContentNotice(menu, false);
}

void BMContentInterface::onExit() { removeDoHttpAry(); }

void BMContentInterface::loadComplete()
{
    if (frame_) frame_->loadComplete();
}

void BMContentInterface::closeComplete()
{
    if (frame_) frame_->closeComplete();
}

void BMContentInterface::closeBack(bool back)
{
    const auto* menus = BottomMenuController::getInstance();
    if (back && menus->isShown()) Events::send(MenuEvent::Close, menus->getBottomMenu());
}

// Added to the menu layer, so that the sheets stay loaded from one opening to the next.
void BMContentInterface::addAtlas(std::string_view sheet)
{
    if (auto* atlas = FindComponent::find<AtlasComponent>(UIController::getInstance()->getMenuUI(), "AtlasComponent"))
        atlas->addAtlas(sheet);
}

void BMContentInterface::loadTip(int contentId)
{
    if (!tip_) tip_ = ui::add(mainContent_, ContainerTip::create(), ui::at(kTipPlace, {0.5f, 0}), UIOrder::Topmost);
    tip_->setContentID(contentId);
    tip_->setNotice();
}

void BMContentInterface::setVisibleTip(bool visible)
{
    if (tip_) tip_->setVisible(visible);
}

void BMContentInterface::addDoHttpAry(Weak<GameServer::V2HttpData> request)
{
    std::erase(requests_, nullptr);
    requests_.push_back(std::move(request));
}

bool BMContentInterface::isDoHttpAry(int tag) const { return std::ranges::any_of(requests_, hasTag(tag)); }

void BMContentInterface::removeDoHttp(int tag)
{
    const auto request = std::ranges::find_if(requests_, hasTag(tag));
    if (request != requests_.end()) requests_.erase(request);
}

void BMContentInterface::removeDoHttpAry()
{
    for (const auto& request : std::exchange(requests_, {})) {
        if (request) request->setResponseCallback({});
    }
}
