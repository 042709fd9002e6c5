#pragma once

#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"
#include "menu/UINoticeDelegate.h"

class ContainerMission;

/// Puts the mission strip on the stage, keeps it up to date, and removes it during a boss fight.
class UIMissionComponent : public UIComponentBase, public UINoticeDelegate {
public:
    static UIMissionComponent* create() { return engine::make<UIMissionComponent>(); }
    UIMissionComponent();

    void setVisible(bool visible);  ///< it stays hidden while there is no mission
    void setDebugVisible(bool visible);
    void setPosition(engine::Vec2 topLeft);

    void onAdd() override;
    void onRemove() override;
    void onState(UINoticeState state) override;

protected:
    void createUI() override;

private:
    bool mayShow() const;
    void slide(bool in);

    engine::Hold<ContainerMission> strip_;
};
