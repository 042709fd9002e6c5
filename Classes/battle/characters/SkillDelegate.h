#pragma once

#include <vector>

/// The two-way link between a skill and its button. It ends when either is destroyed.
class SkillDelegate {
public:
    SkillDelegate() = default;
    SkillDelegate(const SkillDelegate&) = delete;
    SkillDelegate& operator=(const SkillDelegate&) = delete;
    virtual ~SkillDelegate() { clearDelegate(); }

    void setSkillDelegate(SkillDelegate* peer);  ///< links both ways
    void removeSkillDelegate(SkillDelegate* peer);
    void clearDelegate();
    const std::vector<SkillDelegate*>& getSkillDelegates() const { return peers_; }

    virtual void timeUpdate(float seconds) = 0;  ///< a skill gets the time since the last frame, its button the time since its last use
    virtual void changeState(bool /*ready*/) {}
    virtual void directUseSkill() {}

protected:
    // Call the three above on every peer.
    void onTimeDelegate(float elapsed);
    void onState(bool ready);
    void onDirectUseSkill();

private:
    std::vector<SkillDelegate*> peers_;
};
