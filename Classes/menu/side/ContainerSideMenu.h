#pragma once

#include "engine/ui/Layout.h"
#include "menu/MenuIds.h"
#include "menu/UISideMenuComponent.h"

#include <vector>

class UINotice;
class UISideMenuBase;

/// A column of side buttons. The seldom used ones are folded away at first; its arrow shows them, and carries their dot while they are
/// hidden.
/// Buttons that would make it too long stand beside its lower end.
class ContainerSideMenu : public engine::Layout {
public:
    using SideType = UISideMenuComponent::SideType;

    static ContainerSideMenu* create(SideType side) { return engine::make<ContainerSideMenu>(side); }
    bool init(SideType side);

    void setSideMenu(const std::vector<SideMenu>& ids);  ///< from the top; buttons that it has already stay as they are
    void removeMenu(SideMenu id);
    void setSideMenuOpen(bool open);  ///< outlasts the scene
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
