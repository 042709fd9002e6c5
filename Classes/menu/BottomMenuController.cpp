#include "menu/BottomMenuController.h"

#include "app/Reset.h"
#include "engine/scene/Director.h"
#include "menu/bottom/BottomMenuBase.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { BottomMenuController::getInstance()->dailyReset(); });

constexpr double kMenuFrameInterval = 1.0 / 30;
constexpr double kPlayFrameInterval = 1.0 / 60;

}  // namespace

bool BottomMenuController::show(int menu, const Payload& data)
{
    if (busy_ || !UIController::getInstance()->getMenuUI()) return false;
    busy_ = true;
    setBottomMenu(menu);
    contentId_ = menu;
    menuData_ = data;

    auto* frame = BottomMenuBase::create();
    frame_ = frame;
    UIController::getInstance()->addMenuUI(frame, UIOrder::BottomMenu, UITag::Pausing);
    frame->setControllerDelegate(this);
    Director::setFrameInterval(kMenuFrameInterval);
    frame->setMainMenu(menu, data);
    return true;
}

bool BottomMenuController::change(int menu, const Payload& data)
{
    if (busy_) return false;
    if (auto* frame = std::exchange(frame_, nullptr).get()) {
        frame->setControllerDelegate(nullptr);
        frame->closeContent();
    }
    return show(menu, data);
}

bool BottomMenuController::close()
{
    if (busy_ || !frame_) return false;
    busy_ = true;
    frame_->closeContent();
    menuData_ = {};
    setBottomMenu(kNone);
    Director::setFrameInterval(kPlayFrameInterval);
    return true;
}

void BottomMenuController::reload()
{
    if (frame_) frame_->reloadMenuUI();
}

void BottomMenuController::setMenuIcon()
{
    if (frame_) frame_->setMenuUI(contentId_);
}

void BottomMenuController::showComplete()
{
    busy_ = false;
    shown_ = true;
    if (frame_) frame_->completeShowContentUI();
    if (std::exchange(closesAfterSlide_, false)) Events::send(MenuEvent::Close, getBottomMenu());
}

void BottomMenuController::closeComplete()
{
    busy_ = closesAfterSlide_ = false;
    frame_ = nullptr;
}

void BottomMenuController::clear()
{
    if (Director::getFrameInterval() == kMenuFrameInterval) Director::setFrameInterval(kPlayFrameInterval);
    frame_ = nullptr;
    busy_ = shown_ = closesAfterSlide_ = false;
}

void BottomMenuController::dailyReset()
{
    forget();
    menuData_ = {};
    contentId_ = 0;
    clear();
}
