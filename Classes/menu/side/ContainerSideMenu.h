#pragma once

#include "engine/ui/Layout.h"
#include "menu/MenuIds.h"
#include "menu/UISideMenuComponent.h"

#include <vector>

class UINotice;
class UISideMenuBase;

/// A column of side buttons. Its arrow folds it to one button, and then carries the dot of those that are hidden.
/// Buttons that would make it too long stand beside its lower end.
class ContainerSideMenu : public engine::Layout {
public:
    using SideType = UISideMenuComponent::SideType;

    static ContainerSideMenu* create(SideType side, SideMenu alwaysShown) { return engine::make<ContainerSideMenu>(side, alwaysShown); }
    bool init(SideType side, SideMenu alwaysShown);

    void setSideMenu(const std::vector<SideMenu>& ids);  ///< from the top; buttons that it has already stay as they are
    void removeMenu(SideMenu id);
    void setSideMenuOpen(bool open);  ///< outlasts the scene
    void setSideMenuNotice();

private:
    using Layout::init;
    bool isOpen() const;
    void reloadUI();

    SideType side_ = SideType::Left;
    SideMenu alwaysShown_ = {};
    engine::Sprite* background_ = nullptr;
    engine::Node* annex_ = nullptr;
    engine::Sprite* annexBackground_ = nullptr;
    engine::Widget* arrow_ = nullptr;
    engine::Node* arrowSign_ = nullptr;
    UINotice* arrowNotice_ = nullptr;
    std::vector<UISideMenuBase*> buttons_;
};
