#pragma once

#include "artifact/screens/ArtifactPanels.h"
#include "shop/screens/draw/RevealPanel.h"

/// Covers a popup while an artifact is made or changed: a glow until the server has answered, then the forging, then the new
/// artifact, which the player keeps or changes again. A tap skips to the result.
class ContainerArtifactAction : public RevealPanel {
public:
    struct Owner {
        engine::Callback<void(const Artifact&)> revealed;
        engine::Callback<void(const Artifact&)> changeAsked;
        engine::Callback<void(const Artifact&)> kept;
    };

    bool init(engine::Size size, Owner owner);

    void actionMake();
    void completeMake(const Artifact& artifact);
    void skipArtifactAction();  ///< the back key: skips, or keeps what is revealed

private:
    void createResult();
    void animationEnded(const std::string& animation);
    void skipAction();
    void reveal();

    Owner owner_;
    const Artifact* artifact_ = nullptr;  // null until the answer arrives
    bool isMaking_ = false;
    bool isSkip_ = false;

    CustomUI* slot_ = nullptr;
    engine::Node* result_ = nullptr;
    engine::Text* name_ = nullptr;
    ContainerArtifactStat* stats_ = nullptr;
    CustomButton* change_ = nullptr;
};
