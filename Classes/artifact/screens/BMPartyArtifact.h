#pragma once

#include "artifact/screens/ArtifactPanels.h"
#include "menu/MenuContentInterface.h"

namespace engine {
class Ring;
}

/// The party screen's tab of artifacts: nine slots on a ring, and the selected artifact beside them. Artifact ids are item ids.
/// Sends the requests for its slots, panels and popups.
class BMPartyArtifact : public MenuContentInterface, public UpdateUIDelegate, public SelectDelegate {
public:
    void onEnter() override;
    void onExit() override;
    void setData(const engine::Payload&) override {}

    void updateUI(UpType kind, const engine::Payload& number) override;
    void setSelectedUI(const engine::Payload& artifactId) override { select(int(artifactId.number())); }

    void initArtifactListBuy();  ///< the first slot, after the tutorial
    void reloadContentUI();      ///< after the table has fetched everything again

private:
    void reloadArtifactSlots();
    void select(int artifactId);  ///< 0 for none

    template <class F>
    auto answer(F done);
    void buyArtifact(int listNo);
    void makeArtifact();
    void changeArtifact(int artifactId);
    void buildupArtifact();
    void gradeupArtifact(int artifactId);
    void showDrawn(const Artifact* artifact, int listNo);

    std::vector<PartyArtifactSlot*> slots_;
    engine::Ring* linkRing_ = nullptr;
    engine::Ring* linkRingFlash_ = nullptr;
    ContainerArtifactBuild* buildPanel_ = nullptr;
    ContainerArtifactMake* makePanel_ = nullptr;
};
