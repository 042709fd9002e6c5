#pragma once

#include "foundation/DelegateList.h"

enum class UINoticeState : int { Show = 0, Confirm = 1 };

/// Shows the marks of one content id, as reported by the UIMenuNoticeController. Its destruction ends its registration.
class UINoticeDelegate : public Delegate {
public:
    virtual void onState(UINoticeState state) = 0;  ///< the red dot
    virtual void onContentState(UINoticeState) {}   ///< the arrow to a new feature

    int getNoticeContentId() const { return contentId_; }
    UINoticeState getNoticeState() const { return state_; }

protected:
    ~UINoticeDelegate() = default;
    void setNoticeContentId(int id) { contentId_ = id; }
    void setNoticeState(UINoticeState state) { state_ = state; }

private:
    UINoticeState state_ = UINoticeState::Show;
    int contentId_ = 0;
};
