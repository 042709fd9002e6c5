#pragma once

#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"
#include "menu/MenuIds.h"

class ContainerSideMenu;
class UISideMenuBase;
class UISideMenuStageAuto;

/// The columns of buttons on both sides of the stage, the smithy's button, and the switch for challenging bosses automatically.
class UISideMenuComponent : public UIComponentBase {
public:
    enum class SideType : std::int16_t { Left = 0, Right = 1 };

    static UISideMenuComponent* create() { return engine::make<UISideMenuComponent>(); }
    static UISideMenuComponent* find();  ///< the one on the running screen; may be null

    void setAutoMode();  ///< updates the switch for challenging bosses automatically

    // The smithy's button.
    void setMenuVisible(bool visible);  ///< does nothing while it is locked
    void setMenuPosition(engine::Vec2 bottomRight);

    // Called by the buttons of a column.
    void setMenuNotice(SideType side);
    void setMenuOpen(SideType side, bool open);

    void onAdd() override;

protected:
    void createUI() override;

private:
    ContainerSideMenu* createColumn(SideType side, std::string_view name);
    void createStageAutoMode();
    void fillColumns();
    void slide(bool in);
    ContainerSideMenu* column(SideType side) const { return side == SideType::Left ? left_ : right_; }

    ContainerSideMenu* left_ = nullptr;
    ContainerSideMenu* right_ = nullptr;
    UISideMenuBase* blackSmith_ = nullptr;
    UISideMenuStageAuto* stageAuto_ = nullptr;
    engine::Vec2 stageAutoPlace_;
    bool inBoss_ = false;
};
