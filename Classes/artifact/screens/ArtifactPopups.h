#pragma once

#include "artifact/screens/ArtifactPanels.h"
#include "shop/screens/PopupShopBase.h"

class ContainerArtifactAction;

// The popups that ask before something is paid for. Each notifies the artifact tab once and waits: the tab sends the request and
// closes the popup. Their data is the number of a slot for the purchase and the make, otherwise an artifact's id.

// The player has confirmed what the tab's buttons only ask for.
inline constexpr UpType kChangeAgreed{12};
inline constexpr UpType kGradeUpAgreed{13};

/// Offers a slot, or says why it can't be bought yet. Reports UpType::BuySlot with its number.
class PopupArtifactBuy : public ReportingPopup {
public:
    PopupArtifactBuy() : ReportingPopup({.dimming = 0.75f, .box = {620, 600}}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& listNo) override;

private:
    CustomButton* addBuyButton(int listNo);

    bool isBuying_ = false;
};

/// The frame of the other three: a picture with its name, the result, two texts and a price.
class ArtifactOfferPopup : public PopupShopBase {
protected:
    void createUI() override;

    void showBody(std::string_view title, std::string_view name, std::string_view description, std::string_view note);
    void showArtifact(const Artifact& artifact, std::string_view title, std::string_view description, std::string_view note);
    void tapped();
    virtual void accept() = 0;  ///< the button was tapped, for the first time

    CustomButton* button_ = nullptr;
};

/// An offer that ends with an artifact chosen by the server. Keeping it reports UpType::Select, changing it again kChangeAgreed.
class ArtifactDrawPopup : public ArtifactOfferPopup {
public:
    static ArtifactDrawPopup* find();  ///< the one that is open

    void actionMake();
    void completeMake(const Artifact& artifact);

    void closeBack(bool back) override;
    void onEnter() override;
    void onExit() override;

protected:
    void createUI() override;
    virtual void revealed(const Artifact&) {}

private:
    void keep(const Artifact& artifact);

    ContainerArtifactAction* action_ = nullptr;
};

/// Fills an empty slot. Reports UpType::Make.
class PopupArtifactMake : public ArtifactDrawPopup {
protected:
    void setData(const engine::Payload& listNo) override;
    void accept() override;
};

/// Trades an artifact for another. Reports kChangeAgreed with its id.
class PopupArtifactChange : public ArtifactDrawPopup {
protected:
    void setData(const engine::Payload& artifactId) override;
    void accept() override { report(kChangeAgreed, artifactId_); }
    void revealed(const Artifact& artifact) override { setData(artifact.Id); }

private:
    int artifactId_ = 0;
};

/// Raises an artifact's grade. Reports kGradeUpAgreed with its id.
class PopupArtifactUpgrade : public ArtifactOfferPopup {
protected:
    void setData(const engine::Payload& artifactId) override;
    void accept() override { report(kGradeUpAgreed, artifactId_); }

private:
    int artifactId_ = 0;
};
