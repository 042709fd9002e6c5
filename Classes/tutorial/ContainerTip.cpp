/*
 * Builds a help button with a notice dot and opens the tips of the content id it holds. The id is
 * read at the moment of the tap, so it can be set after creation, but the dot follows a new id
 * only after another setNotice().
 */
#include "tutorial/ContainerTip.h"

#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "tutorial/guide/UserTipsController.h"
#include "ui/Screen.h"
#include "ui/widgets/UINotice.h"

bool ContainerTip::init()
{
    if (!Layout::init()) return false;
    setName("btn_tip");
    setContentSize({46, 46});
    setTouchMargin({12, 15});
    auto* sign = ui::addPicture(this, "res/dev/ui/common/button/img/img_btn_help.png");

    notice_ = ui::add(sign, UINotice::create());
    notice_->setContainerSize(sign->getContentSize());
    notice_->setNoticePoint(UIPoint::OnTopRight, {-0.15f, -0.15f});
    notice_->setNoticeScale(0.7f);

    ui::onTap(this, [this] {
        UserTipsController::getInstance()->showTips(contentId_);
        notice_->confirm();
    });
    return true;
}

void ContainerTip::setNotice()
{
    const auto* tip = DB::table<DB::GameContentDB>().getTip(contentId_);
    // A content without a tip is treated like a completed one, so it gets no dot.
    tip && !tip->isComplete ? notice_->show() : notice_->confirm();
}
