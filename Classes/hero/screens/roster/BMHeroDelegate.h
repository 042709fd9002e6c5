#pragma once

/// Receives the hero picked from a list. Must be an engine object: keep it as an engine::Weak.
class BMHeroDelegate {
public:
    virtual ~BMHeroDelegate() = default;
    virtual void updateHeroUI(int heroId) = 0;
};
