#pragma once

#include "engine/ui/Layout.h"
#include "items/data/ItemData.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

class GradeStars;
class PLoadingBar;
class SelectDelegate;
class StatSlot;

// The parts of the artifact tab. They send no requests themselves, but notify the tab.

using Artifact = DB::Struct::Item::UserData;

std::string artifactPicture(const Artifact& artifact);  ///< the file for its grade
void showArtifactInfo(const Artifact& artifact);        ///< its tooltip

/// One of the nine slots: locked, empty, or with its artifact.
class PartyArtifactSlot : public CustomUI {
public:
    bool init(int listNo, SelectDelegate* selector, UpdateUIDelegate* tab);

    void setData(const Artifact* artifact, int slotsBought);
    void setSelectedArtifactSlot(int artifactId);

private:
    void artifactTouchEvent();

    int listNo_ = 0;
    engine::Weak<SelectDelegate> selector_;
    engine::Weak<UpdateUIDelegate> tab_;
    const Artifact* artifact_ = nullptr;
    bool isSelected_ = false;
    engine::Sprite* lock_ = nullptr;
    engine::Sprite* vacancy_ = nullptr;
    GradeStars* stars_ = nullptr;
};

/// The first four stats of an artifact in two columns; a single stat is centred above its name.
class ContainerArtifactStat : public engine::Layout {
public:
    enum class Look { Compact = 1, Large = 2 };  ///< the large one hides the cells of locked stats

    bool init(engine::Size size, Look look);

    void setData(const Artifact& artifact);
    void playAction();

private:
    Look look_ = {};
    ui::Grid grid_;
    std::vector<StatSlot*> cells_;
    std::vector<engine::Text*> names_;  // in the compact rows
    engine::Text* name_ = nullptr;      // of a single stat in the large look
};

/// The selected artifact. Its buttons report UpType::BuildUp, GradeUp and Change.
class ContainerArtifactBuild : public engine::Node, private ui::Parts {
public:
    bool init(UpdateUIDelegate* tab);

    void setData(int artifactId) { artifactId_ = artifactId; }
    void setArtifactBuildUI(bool flash);

private:
    void createButtons();
    void setBuildupBtn(const Artifact& artifact);
    void report(UpType kind);

    engine::Weak<UpdateUIDelegate> tab_;
    int artifactId_ = 0;
    CustomUI* picture_ = nullptr;
    PLoadingBar* gauge_ = nullptr;
    ContainerArtifactStat* stats_ = nullptr;
    CustomButton* buildup_ = nullptr;
    CustomButton* gradeup_ = nullptr;
};

/// Shown while none is selected: explains artifacts and opens the list of all.
class ContainerArtifactMake : public engine::Node, private ui::Parts {
public:
    bool init() override;
};
