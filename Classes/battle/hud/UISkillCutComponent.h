#pragma once

#include "foundation/UIComponentBase.h"

namespace engine {
class Sprite;
}

/// Slides in a hero's picture from the left for some uses of its skill. One at a time; any others are dropped.
class UISkillCutComponent : public UIComponentBase {
public:
    void show(std::string_view picture);

    void onAdd() override;

protected:
    void createUI() override;

private:
    engine::Hold<engine::Sprite> cut_;
};
