#pragma once

/// Hears which hero of a list was picked. An engine object; keep it as an engine::Weak.
class BMHeroDelegate {
public:
    virtual ~BMHeroDelegate() = default;
    virtual void updateHeroUI(int heroId) = 0;
};
