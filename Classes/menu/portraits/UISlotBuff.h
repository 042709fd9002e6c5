#pragma once

#include "engine/ui/Layout.h"
#include "stats/BTSContainer.h"

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// Shows how much of a buff's time has passed.
class ProgressDelegate : public Delegate {
public:
    virtual ~ProgressDelegate() = default;
    virtual void updateProgress(int percent) = 0;
};

/// The icon of a buffed stat: with a sweep while its time runs out, or with the number of permanent buffs that raise it.
class UISlotBuff : public engine::Layout, public ProgressDelegate {
public:
    static UISlotBuff* create(int statType, float side, bool timed) { return engine::make<UISlotBuff>(statType, side, timed); }
    bool init(int statType, float side, bool timed);
    using Layout::init;

    int getStatType() const { return statType_; }
    int getStatCount() const { return count_; }
    void setStatCount(int count);  ///< shown from 2 on
    void updateProgress(int percent) override;

private:
    int statType_ = 0;
    int count_ = 0;
    engine::LoadingBar* timer_ = nullptr;
    engine::Text* countText_ = nullptr;
};

/// One buff of one hero: the stats that it raises, and the connection from its clock to their slots. Either may be destroyed first.
class UIClassBuff : public BTSProgressDelegate {
public:
    explicit UIClassBuff(BTSContainer& container);

    bool isOf(const BTSContainer& container) const { return container.getCategory() == category_ && container.getContainerID() == id_; }
    bool isTimed() const { return timed_; }
    const std::vector<int>& getStatTypes() const { return statTypes_; }  ///< each only once, without its hundreds

    void addProgressDelegate(ProgressDelegate* slot) { slots_.add(slot); }
    void timeUpdate(float percent) override;

private:
    STAT::Category category_;
    int id_;
    bool timed_;
    int percent_ = 0;
    std::vector<int> statTypes_;
    DelegateList<ProgressDelegate> slots_;
};
