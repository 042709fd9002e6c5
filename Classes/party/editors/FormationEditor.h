#pragma once

#include "engine/core/Value.h"
#include "engine/scene/Node.h"
#include "hero/screens/roster/BMHeroDelegate.h"
#include "party/FormationController.h"

#include <optional>

/// The owner of both editors of a party, which sees to it that no hero is in both halves.
class FormationUpdateDelegate {
public:
    virtual ~FormationUpdateDelegate() = default;
    virtual void udpateFormation(FormationType type, int heroId) = 0;  ///< picked for the selected place; 0 empties that
};

/// Base of the editors of the two halves of a mode's party. They keep no copy: every change is saved, and shown as it was saved.
class FormationEditor : public engine::Node, public BMHeroDelegate {
public:
    using Done = engine::Callback<void()>;

    void setFormationUpdateDelegate(FormationUpdateDelegate* owner) { owner_ = owner; }
    void setData(ModeType mode);  ///< once it is on the scene
    ModeType getModeType() const { return mode_; }
    FormationController::Lineup getFormatinoMap() const;

    void select(int place);                                   ///< 0 for none
    void updateFormationData(int heroId);                     ///< at the selected place, whose hero is taken off
    virtual void changeFormation(int heroId, Done done) = 0;  ///< gives the hero up to the other half; no callback when it won't

    void updateHeroUI(int picked) override;
    /// What picking that hero for the selected place comes to: the hero; 0 for the one who is there already; nothing when refused.
    virtual std::optional<int> resolvePick(int heroId) const = 0;

protected:
    explicit FormationEditor(FormationType type) : type_(type) {}

    virtual void reloadSlots() = 0;
    virtual void showSelection(int place) = 0;

    void touchPlace(int place);
    bool takeOff(int heroId);  ///< false when the hero isn't in this half
    int getSelectedHeroId() const;

private:
    void save(const FormationController::Lineup& lineup);

    FormationType type_;
    ModeType mode_ = ModeType::None;
    int selected_ = 0;
    engine::Weak<FormationUpdateDelegate> owner_;
};
