#pragma once

#include <vector>

/// The two-way link between a skill and its button. It ends with either of them.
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

    virtual void timeUpdate(float seconds) = 0;  ///< to a skill since the last frame, to its button since it was last used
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
