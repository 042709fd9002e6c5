#pragma once

#include "foundation/UIComponentBase.h"

namespace engine {
class Sprite;
}

/// Slides a hero's picture in from the left at some of the hero's skills. One at a time; others meanwhile are dropped.
class UISkillCutComponent : public UIComponentBase {
public:
    void show(std::string_view picture);

    void onAdd() override;

protected:
    void createUI() override;

private:
    engine::Hold<engine::Sprite> cut_;
};
