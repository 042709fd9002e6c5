#pragma once

#include "engine/scene/Node.h"

#include <vector>

class UISubMenuBase;

/// A menu body with tabs; it is an engine object.
class BMSubContentDelegate {
public:
    virtual ~BMSubContentDelegate() = default;
    virtual void setSubMenu(int subMenu) = 0;
    virtual void reloadUI(const engine::Payload& data) = 0;
};

/// The three tabs of a menu body. A tab whose content is still locked says so instead of opening.
/// The owner adds it, puts each tab on a node of its layout, and opens the first with initSubMenu().
class SubContents : public engine::Node {
public:
    static SubContents* create() { return engine::make<SubContents>(); }

    void setSubContentDelegate(BMSubContentDelegate* delegate) { delegate_ = delegate; }
    void setButton(int index, int subMenu, engine::Node* holder);
    UISubMenuBase* getButton(int index) const;
    void initSubMenu(int subMenu);  ///< opens it, locked or not
    void setUI(int selected);

    bool init() override;
    void onExit() override;

private:
    void choose(UISubMenuBase* tab, int subMenu);

    engine::Weak<BMSubContentDelegate> delegate_;
    std::vector<engine::Hold<UISubMenuBase>> tabs_;
};
