#pragma once

#include "engine/core/Value.h"
#include "engine/scene/Node.h"
#include "hero/screens/roster/BMHeroDelegate.h"
#include "party/FormationController.h"

#include <optional>

/// The owner of a party's two editors. Makes sure that no hero is in both halves.
class FormationUpdateDelegate {
public:
    virtual ~FormationUpdateDelegate() = default;
    virtual void udpateFormation(FormationType type, int heroId) = 0;  ///< the hero picked for the selected place; 0 empties it
};

/// Base of the editors for the two halves of a mode's party. They keep no copy: every change is saved, then shown as saved.
class FormationEditor : public engine::Node, public BMHeroDelegate {
public:
    using Done = engine::Callback<void()>;

    void setFormationUpdateDelegate(FormationUpdateDelegate* owner) { owner_ = owner; }
    void setData(ModeType mode);  ///< call when it is on the scene
    ModeType getModeType() const { return mode_; }
    FormationController::Lineup getFormatinoMap() const;

    void select(int place);                                   ///< 0 for none
    void updateFormationData(int heroId);                     ///< puts the hero in the selected place, replacing the one there
    virtual void changeFormation(int heroId, Done done) = 0;  ///< gives up the hero to the other half; no callback if it can't

    void updateHeroUI(int picked) override;
    /// The result of picking a hero for the selected place: that hero, 0 if it is already there, or nothing if refused.
    virtual std::optional<int> resolvePick(int heroId) const = 0;

protected:
    explicit FormationEditor(FormationType type) : type_(type) {}

    virtual void reloadSlots() = 0;
    virtual void showSelection(int place) = 0;

    void touchPlace(int place);
    bool takeOff(int heroId);  ///< false if the hero isn't in this half
    int getSelectedHeroId() const;

private:
    void save(const FormationController::Lineup& lineup);

    FormationType type_;
    ModeType mode_ = ModeType::None;
    int selected_ = 0;
    engine::Weak<FormationUpdateDelegate> owner_;
};
