#pragma once

#include "ui/widgets/CustomUI.h"

class OptionUIUpdateDelegate {
public:
    virtual void updateOptionUI() = 0;

protected:
    ~OptionUIUpdateDelegate() = default;
};

/// A button of the option menu: an icon with a caption below. The buttons themselves are in OptionSlots.cpp.
class BMOptionSlotBase : public CustomUI {
public:
    bool init() override;

    virtual void reloadUI() = 0;  ///< icon and caption, through setSlotUI()
    virtual void slotTouchEvent() = 0;

    engine::Size getOptionSlotSize() const;  ///< including the caption
    void setOptionUIUpdateDelegate(OptionUIUpdateDelegate* delegate) { delegate_ = delegate; }

protected:
    void setSlotUI(std::string_view icon, std::string_view caption);
    OptionUIUpdateDelegate* getDelegate() const { return delegate_.get(); }

private:
    void tapped();

    engine::Weak<OptionUIUpdateDelegate> delegate_;
    bool busy_ = false;
};
