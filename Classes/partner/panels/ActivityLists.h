#pragma once

#include "partner/BreltController.h"
#include "partner/panels/ActivityPanel.h"

/// A panel with a row for each thing to claim.
class ActivityList : public ActivityPanel {
protected:
    enum class State { Claimable, Waiting, Claimed };  ///< in the order in which rows are listed
    using Send = void (*)(int id, BreltController::Done);

    /// A row of the gifts or of the board.
    struct Entry {
        int id;
        std::string title;
        int count, target;
        DB::Struct::ActivityRewards rewards;
        bool isMet, isClaimed;

        State state() const { return isClaimed ? State::Claimed : isMet ? State::Claimable : State::Waiting; }
    };

    using ActivityPanel::ActivityPanel;

    engine::ListView* emptyList();
    void showEntries(std::vector<Entry> entries, std::string_view rowLayout, std::string_view scriptHook, Send claim);
    void setClaimButton(ui::Parts row, State state, std::string_view claimedMark, Send claim, int id);
    static void writeProgress(ui::Parts row, std::string_view label, const std::string& progress, bool isMet);

private:
    std::vector<Entry> shown_;
};

class ContainerBreltSevenDayGift : public ActivityList {
public:
    ContainerBreltSevenDayGift();

private:
    void reloadUI() override;
};

/// The exploration: days, zones and heroes' grades.
class ContainerBreltExplore : public ActivityList {
public:
    ContainerBreltExplore();

private:
    void reloadUI() override;
    static void setProgText(ui::Parts row, const BreltController::ExploreTask& task);
};

/// The task board.
class ContainerBreltTjddd : public ActivityList {
public:
    ContainerBreltTjddd();

private:
    void reloadUI() override;
};
