#pragma once

#include "app/TimeEventDelegate.h"
#include "engine/core/Value.h"
#include "stats/StatDB.h"
#include "stats/StatDelegates.h"

/// One stat of a buff.
class BTSClass {
public:
    BTSClass(const DB::Struct::StatData* row, FloatsInteger value) : row_(row), value_(value) {}

    int getStatType() const { return row_->StatType; }  ///< including the hundreds
    const DB::Struct::StatData* getStatData() const { return row_; }
    FloatsInteger getStatValue() const { return value_; }

private:
    const DB::Struct::StatData* row_;
    FloatsInteger value_;
};

/// Shows how much of a buff's time has passed, as the icons above a hero's portrait do.
class BTSProgressDelegate : public Delegate {
public:
    virtual ~BTSProgressDelegate() = default;
    virtual void timeUpdate(float percent) = 0;
};

/// One buff in battle, shared by all characters that it affects. If it has a duration, it ends by itself, in play time.
class BTSContainer final : public STAT::Container, public TimeEventDelegate {
public:
    BTSContainer(STAT::Category category, engine::ValueMap parameters);  ///< as BTSManager::getParam() gives them

    std::vector<const BTSClass*> getStatList() const;  ///< by sort number; valid until the next rebuild
    bool getIsDurationTime() const { return duration_ > 0; }

    // These take effect with the next call to one of the three below.
    const engine::ValueMap& getParam() const { return parameters_; }
    void setParam(engine::ValueMap parameters);  ///< keeps the id; an empty map changes nothing
    void setBuild(int level) { parameters_["Build"] = level; }
    void setGrade(int grade) { parameters_["Grade"] = grade; }

    void buildup();  ///< notifies the delegates of the new values; its time keeps running
    void gradeup() { buildup(); }
    void reload();  ///< the same for a buff that is cast again: its time starts over

    void addClassBuff(BTSProgressDelegate* icon) { icons_.add(icon); }
    void removeClassBuff(BTSProgressDelegate* icon) { icons_.remove(icon); }

private:
    friend class BTSManager;

    void timeUpdate(float seconds) override;
    void rebuild();
    int parameter(std::string_view key) const;
    FloatsInteger valueOf(const DB::Struct::StatData& row) const;

    engine::ValueMap parameters_;
    std::vector<BTSClass> stats_;
    double duration_ = 0;
    double elapsed_ = 0;
    DelegateList<BTSProgressDelegate> icons_;
};
