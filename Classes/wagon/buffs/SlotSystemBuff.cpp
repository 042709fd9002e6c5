/*
 * Shows one buff's icon and the time left, and answers a tap. The slot points at a row it doesn't
 * own and reads RemainTime from it, which FunctionBuffController recalculates. The text changes
 * just when the owner of the slot calls showTime().
 */
#include "wagon/buffs/SlotSystemBuff.h"

#include "app/TimeManager.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;

bool SlotSystemBuff::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/common/base/img/img_bg_slot_function_buff_small.png");
    time_ = ui::addText(this, "", {.size = 18, .at = ui::atShare(UIPoint::Center, {0, -0.36f}), .order = int(Custom::UI::TEXT)});
    ui::onTap(this, [this] { tapped(); });
    return true;
}

void SlotSystemBuff::setData(const DB::Struct::FunctionBuffData* buff)
{
    if (!buff) return;
    buff_ = buff;
    setName(format("buff_%d_%d", buff->FunctionType, buff->FunctionLevel));
    setIcon(buff->FunctionIcon);
}

void SlotSystemBuff::showTime()
{
    // An ended level, or a rule icon without time, shows an empty text.
    if (buff_) time_->setString(buff_->RemainTime > 0 ? TimeManager::getInstance()->getStrTime(buff_->RemainTime) : "");
}

void SlotSystemBuff::tapped()
{
    if (!buff_) return;
    auto* root = UIController::getInstance();
    const bool onStage = KorvoSceneController::getInstance()->getPlaySceneType() == KorvoSceneController::Stage;
    const bool hasMoreLevels = FunctionBuffController::getInstance()->getActiveTypeList(buff_->FunctionType).size() > 1;
    // The popup's own slots are of this class too; while it is open a tap explains the buff
    // instead of opening a second list.
    if (!onStage || !hasMoreLevels || root->findPopup("PopupSystemBuff")) {
        root->createTooltip(buff_->FunctionIcon, Custom::Source::Frame, dbText(buff_->FunctionName), descriptText(buff_->DetailsText));
        return;
    }
    // The position is the one within the row; the popup adds the row's own.
    const ValueMap list{{"positionX", getPositionX()}, {"positionY", getPositionY()}, {"Type", buff_->FunctionType}};
    PopupCreator::createPopup("PopupSystemBuff", &list, UIOrder::Stage, UITag::Plain);
}
