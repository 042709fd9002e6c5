#include "artifact/screens/BMPartyArtifact.h"

#include "app/GameController.h"
#include "artifact/ArtifactDB.h"
#include "artifact/screens/ArtifactPopups.h"
#include "data/DataHelper.h"
#include "engine/graphics/Shapes.h"
#include "party/PartyWidgets.h"
#include "ui/CustomActionManager.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;
using DB::ArtifactDB;

namespace {

ArtifactDB& artifacts() { return DB::table<ArtifactDB>(); }

void closePopups()
{
    for (const auto* name : {"PopupArtifactBuy", "PopupArtifactMake", "PopupArtifactChange", "PopupArtifactUpgrade"}) {
        if (auto* popup = UIController::getInstance()->findPopup(name)) popup->closeNow();
    }
}

}  // namespace

void BMPartyArtifact::onEnter()
{
    loadCsb("res/dev/csb/menu/party/artifact/content_party_artifact.csb");
    ui::addButton(part("btn"), {.caption = text("ui_party_summary"), .fontSize = 22, .size = {240, 60}, .name = "btn_summary"},
                  [this] { party::showSummary(getArea(), party::Summary::Artifacts); });

    const auto deselect = [this] {
        if (getItemID() == 0) return;
        ui::play(ui::Sound::Tap);
        select(0);
    };
    onTap("container_info", deselect, {.sound = ui::Sound::None});
    buildPanel_ = ui::add(part("bg"), make<ContainerArtifactBuild>(this));
    makePanel_ = ui::add(part("bg"), make<ContainerArtifactMake>());

    linkRing_ = ui::add(part("bg_progressbar"), Ring::create("res/dev/ui/menu/party/img/img_circle_link_01.png"));
    linkRingFlash_ = ui::add(part("bg_progressbar"), Ring::create("res/dev/ui/menu/party/img/img_circle_link_02.png"));
    linkRingFlash_->setVisible(false);

    for (int listNo = 1; listNo <= ArtifactDB::kSlots; ++listNo)
        slots_.push_back(ui::add(part(format("slot_%02d", listNo)), make<PartyArtifactSlot>(listNo, this, this)));
    reloadContentUI();
    GameController::callLuaGlobalFunc("BMPartyArtifact_setup", getRoot(), "");
}

// Otherwise its popups would wait for it forever.
void BMPartyArtifact::onExit()
{
    closePopups();
    MenuContentInterface::onExit();
}

void BMPartyArtifact::reloadContentUI()
{
    reloadArtifactSlots();
    select(getItemID());
}

void BMPartyArtifact::reloadArtifactSlots()
{
    const int bought = artifacts().getUserArtifactCount();
    const auto owned = artifacts().owned();
    for (std::size_t i = 0; i < slots_.size(); ++i) slots_[i]->setData(i < owned.size() ? owned[i] : nullptr, bought);

    // The ring runs from the first slot to the last one bought, and closes with the ninth.
    const float percent = bought >= ArtifactDB::kSlots ? 100 : 100.f * float(std::max(bought - 1, 0)) / ArtifactDB::kSlots;
    for (Ring* ring : {linkRing_, linkRingFlash_}) ring->setPercent(percent);
}

void BMPartyArtifact::select(int artifactId)
{
    const Artifact* artifact = artifacts().find(artifactId);
    const bool isOwned = artifact && artifact->IsOwned;
    setItemID(isOwned ? artifactId : 0);
    for (auto* slot : slots_) slot->setSelectedArtifactSlot(getItemID());
    makePanel_->setVisible(!isOwned);
    buildPanel_->setVisible(isOwned);
    buildPanel_->setData(getItemID());
    buildPanel_->setArtifactBuildUI(false);
}

void BMPartyArtifact::updateUI(UpType kind, const Payload& data)
{
    const int number = int(data.number());
    switch (kind) {
        case UpType::BuySlot:
            return buyArtifact(number);
        case UpType::Make:
            return makeArtifact();
        case UpType::Change:
            return void(ReportingPopup::open("PopupArtifactChange", getItemID(), this));
        case kChangeAgreed:
            return changeArtifact(number);
        case UpType::BuildUp:
            return buildupArtifact();
        case UpType::GradeUp:
            return void(ReportingPopup::open("PopupArtifactUpgrade", getItemID(), this));
        case kGradeUpAgreed:
            return gradeupArtifact(number);
        default:
            reloadArtifactSlots();
            select(number);
    }
}

// ---- Requests

/// Waits under the overlay. If no answer comes, the waiting popup is closed.
template <class F>
auto BMPartyArtifact::answer(F done)
{
    return ui::waitFor(this, std::move(done), ifAlive(this, [this] {
                           if (!isOnScene()) return;
                           closePopups();
                           reloadContentUI();
                       }));
}

void BMPartyArtifact::initArtifactListBuy()
{
    if (artifacts().getUserArtifactCount() == 0) artifacts().itemBuy(1, answer([this](const Artifact*) { reloadContentUI(); }));
}

void BMPartyArtifact::buyArtifact(int listNo)
{
    artifacts().itemBuy(listNo, answer([this, listNo](const Artifact*) {
                            closePopups();
                            reloadContentUI();
                            if (artifacts().getUserArtifactCount() < listNo) return select(0);
                            linkRingFlash_->runAction(CustomActionManager::createBuilupBarAction(0.15f));
                            ReportingPopup::open("PopupArtifactMake", listNo, this);
                        }));
}

void BMPartyArtifact::makeArtifact()
{
    artifacts().itemCreate(answer([this](const Artifact* made) {
        if (!made) SimpleNotification::showNoti(text("ui_0015_11"));
        showDrawn(made, 0);
    }));
}

void BMPartyArtifact::changeArtifact(int artifactId)
{
    const Artifact* old = artifacts().find(artifactId);
    ArtifactDrawPopup* popup = ArtifactDrawPopup::find();
    if (!old || !popup) return;
    popup->actionMake();
    artifacts().itemChange(artifactId, answer([this, listNo = old->ListNo](const Artifact* drawn) { showDrawn(drawn, listNo); }));
}

/// The tab doesn't give away what the popup is about to reveal. After a failure, the artifact in that slot is selected.
void BMPartyArtifact::showDrawn(const Artifact* drawn, int listNo)
{
    ArtifactDrawPopup* popup = ArtifactDrawPopup::find();
    if (drawn && popup) return popup->completeMake(*drawn);
    const Artifact* shown = drawn ? drawn : artifacts().findByListNo(listNo);
    updateUI(UpType::Select, shown ? shown->Id : 0);
    closePopups();
}

void BMPartyArtifact::buildupArtifact()
{
    artifacts().itemBuildUp(getItemID(), answer([this](const Artifact* raised) {
                                buildPanel_->setArtifactBuildUI(raised != nullptr);
                                if (!raised) SimpleNotification::showNoti(text("ui_0039_02"));
                            }));
}

void BMPartyArtifact::gradeupArtifact(int artifactId)
{
    artifacts().itemUpgrade(artifactId, answer([this](const Artifact* raised) {
                                closePopups();
                                reloadContentUI();
                                if (!raised) return SimpleNotification::showNoti(text("ui_0039_03"));
                                buildPanel_->setArtifactBuildUI(true);
                                PopupCreator::createPopup("PopupItemUpgrade", raised);
                            }));
}
