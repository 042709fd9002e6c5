#pragma once

#include "foundation/DelegateList.h"
#include "foundation/FloatsInteger.h"
#include "stats/Stat.h"

namespace STAT {

class Container;

/// Uses the values of containers: a hero those of StatContainers, a fighting character those of BTSContainers.
class ReloadDelegate : public Delegate {
public:
    virtual ~ReloadDelegate() = default;
    virtual void reloadStat(Container* container) = 0;   ///< its values now count, replacing its previous ones
    virtual void releaseStat(Container* container) = 0;  ///< its values no longer count; it may be destroyed after the call
};

/// Shared by both kinds of containers: the identity and the delegates.
class Container {
public:
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;
    virtual ~Container() = default;

    int getContainerID() const { return id_; }  ///< unique within its category only
    Group getGroup() const { return group_; }
    Category getCategory() const { return category_; }

    void addReloadDelegate(ReloadDelegate* delegate) { delegates_.add(delegate); }
    void removeReloadDelegate(ReloadDelegate* delegate) { delegates_.remove(delegate); }
    void clearReloadDelegate() { delegates_.clear(); }

protected:
    Container(Group group, Category category, int id) : group_(group), category_(category), id_(id) {}

    // A delegate may remove the container, so call these last in an operation.
    void tellReloaded()
    {
        delegates_.tell([this](ReloadDelegate& delegate) { delegate.reloadStat(this); });
    }
    void tellReleased()
    {
        delegates_.tell([this](ReloadDelegate& delegate) { delegate.releaseStat(this); });
    }

    Group group_;
    Category category_;
    int id_;

private:
    DelegateList<ReloadDelegate> delegates_;
};

/// A link in the chain that passes on single values: the hero, a character's layers, the character.
class SetStatDelegate : public Delegate {
public:
    virtual ~SetStatDelegate() = default;
    virtual void changeStat(Group group, int type, FloatsInteger value, bool add) = 0;

    void addSetStatDelegate(SetStatDelegate* delegate) { next_.add(delegate); }
    void removeSetStatDelegate(SetStatDelegate* delegate) { next_.remove(delegate); }
    void clearSetStatDelegate() { next_.clear(); }

protected:
    void passStatOn(Group group, int type, FloatsInteger value, bool add = true) const
    {
        next_.tell([&](SetStatDelegate& delegate) { delegate.changeStat(group, type, value, add); });
    }

private:
    DelegateList<SetStatDelegate> next_;
};

}  // namespace STAT

/// Shows the battle power for which it was added by StatManager::addUICombatDelegate().
class UICombatDelegate : public Delegate {
public:
    virtual ~UICombatDelegate() = default;
    virtual void updateCombatUI(const FloatsInteger& power) = 0;
};
