#pragma once

#include "battle/characters/CharSkills.h"
#include "foundation/GameComponent.h"

/// What a character does in every frame: finds a target, walks, attacks.
class CharPlay : public GameComponent {
public:
    CharSkills* getClassSkills() { return &skills_; }

private:
    CharSkills skills_;
};
