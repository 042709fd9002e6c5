/*
 * Declares a popup that listens on two sides: to the popups it opens, through updateUI, and to the
 * player's resources, through update.
 */
#pragma once

#include "hero/model/HeroData.h"
#include "items/data/UserResDelegate.h"
#include "ui/popups/ReportingPopup.h"

class ItemGrid;

/// The stones of all heroes: a tap extracts one hero's, the button those of all common heroes. It reports UpType::Remove.
class PopupHeroExtractList : public ReportingPopup, public UpdateUIDelegate, public UserResDelegate {
public:
    PopupHeroExtractList();

    void updateUI(UpType kind, const engine::Payload& data) override;
    void update(int itemId, int subId, int value, int change, bool isGain) override;
    // Changes told as FloatsInteger, and item changes below, are ignored; the int overload above
    // refreshes the owned amount.
    void update(int, int, FloatsInteger, FloatsInteger, bool) override {}
    void updateItem(int, int) override {}
    using ReportingPopup::update;

    void onExit() override;

protected:
    void createUI() override;
    // The list covers all heroes, so the payload isn't read; its arrival starts the first fill.
    void setData(const engine::Payload&) override { reloadUI(); }

private:
    using Record = DB::Struct::Hero::UserData;

    void reloadUI();
    void setUserRes();
    engine::Node* createListSlot(const Record& hero);
    void extractAll();

    ItemGrid* grid_ = nullptr;
    CustomButton* owned_ = nullptr;
    CustomButton* yield_ = nullptr;
    CustomButton* extractAllButton_ = nullptr;
};
