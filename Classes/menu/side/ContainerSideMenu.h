#pragma once

#include "engine/ui/Layout.h"
#include "menu/MenuIds.h"
#include "menu/UISideMenuComponent.h"

#include <vector>

class UINotice;
class UISideMenuBase;

/// A column of side buttons. Rarely used ones are folded away at first; the arrow unfolds them, and shows their dot while they are hidden.
/// Buttons that would make the column too long are placed beside its lower end.
class ContainerSideMenu : public engine::Layout {
public:
    using SideType = UISideMenuComponent::SideType;

    static ContainerSideMenu* create(SideType side) { return engine::make<ContainerSideMenu>(side); }
    bool init(SideType side);

    void setSideMenu(const std::vector<SideMenu>& ids);  ///< from top to bottom; buttons that are already there stay as they are
    void removeMenu(SideMenu id);
    void setSideMenuOpen(bool open);  ///< remembered in the next scenes
    void setSideMenuNotice();

private:
    using Layout::init;
    bool isOpen() const;
    void reloadUI();

    SideType side_ = SideType::Left;
    engine::Sprite* background_ = nullptr;
    engine::Node* annex_ = nullptr;
    engine::Sprite* annexBackground_ = nullptr;
    engine::Widget* arrow_ = nullptr;
    engine::Node* arrowSign_ = nullptr;
    UINotice* arrowNotice_ = nullptr;
    std::vector<UISideMenuBase*> buttons_;
};
