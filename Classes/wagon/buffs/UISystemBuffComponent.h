#pragma once

#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"

class ContainerSystemBuff;

/// The row of buffs above the party's portraits. The bottom menu shows and places it.
class UISystemBuffComponent : public UIComponentBase {
public:
    static UISystemBuffComponent* create() { return engine::make<UISystemBuffComponent>(); }

    void setVisible(bool visible);
    void setPosition(engine::Vec2 bottomLeft);

    void onAdd() override;

protected:
    void createUI() override;

private:
    ContainerSystemBuff* row_ = nullptr;
};
