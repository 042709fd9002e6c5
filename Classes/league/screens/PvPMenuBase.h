#pragma once

#include "league/screens/LeagueViews.h"
#include "league/screens/PvPMenuButtons.h"

/// Base of the lobby's ranking, log, party and shop tabs: a box with the buttons of the tab's views below it.
class PvPMenuBase : public engine::Layout {
public:
    bool init() override;
    void setData(const league::Record* record);  ///< each time the tab is shown; null if the player hasn't joined

protected:
    virtual void createUI() = 0;
    virtual void reloadUI() = 0;

    void createFrame(float height);
    engine::Node* createContainer(float height);  ///< a box at the top of the frame
    static constexpr engine::Size kListMargin{20, 20};
    /// `reachedEnd` is called when scrolling ends at the bottom.
    static engine::ListView* createListView(engine::Node* container, float gap, engine::Callback<void()> reachedEnd = {});
    void createSubButton(PvPMenu first, PvPMenu last, engine::Callback<void()> changed);

    const league::Record* record_ = nullptr;
    engine::Node* background_ = nullptr;
    PvPMenu view_ = {};

private:
    void setSubMenuButton();

    std::vector<PvPMenuButton*> subButtons_;
};
