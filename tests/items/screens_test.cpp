#include "app/power_save/EcoDropList.h"
#include "app/power_save/EcoModeController.h"
#include "engine/graphics/Renderer.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "items/screens/ItemGrid.h"
#include "items/screens/PopupItemList.h"
#include "items/screens/PopupRewardItem.h"
#include "items/screens/SlotUserInventory.h"
#include "items/screens/extraction/PopupEquipmentExtract.h"
#include "items/screens/inventory/PopupUserInventory.h"
#include "tests/items/ItemsTest.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

class ItemScreens : public ItemPopupsTest {
public:
    static PopupRewardItem* reward(std::string_view list) { return PopupCreator::createRewardPopup(json::parse(list)); }
    static Vec2 middleOf(std::string_view name) { return shown(name)->toWorld({55, 55}); }
};

TEST_F(ItemScreens, RewardsThatArriveTogetherAreAllShownAndGrantedOnce)
{
    give("set_res,Ruby,0");
    int closings = 0;
    reward(R"([{"ItemCategory":3993,"Quantity":"30"},{"ItemCategory":1011,"ItemId":10100505,"Quantity":"1"}])")->onExitEvent([&] {
        ++closings;
    });
    reward(R"([{"ItemCategory":3993,"Quantity":"5"},{"ItemCategory":3021,"ItemId":30311207,"Id":7,"Quantity":"1"}])")->onExitEvent([&] {
        ++closings;
    });
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 35);
    play(1);
    EXPECT_TRUE(shown("newMark"));
    shot("rewards");

    press("reward_30311207");
    EXPECT_TRUE(isOpen("PopupItemBasicInfo"));
    EXPECT_TRUE(isOpen("PopupRewardItem")) << "a tap that asks about an item doesn't close the list";
    shot("basic_info");
    press(Vec2{360, 100});
    play(0.5);
    press(Vec2{360, 100});
    EXPECT_EQ(closings, 2);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 35);
    play(1);
    reward(R"([{"ItemCategory":3993,"Quantity":"1"},{"ItemCategory":3992,"Quantity":"1"}])");
    play(1);
    press(shown("lbl_title")->toWorld({}));
    EXPECT_FALSE(isOpen("PopupRewardItem")) << "a caption is no obstacle";
    ValueList stones;
    for (const int id : {30410101, 30410102, 30410103, 30410104, 30410201, 30410301})
        stones.push_back(ValueMap{{"ItemCategory", ItemCategory::Stone}, {"ItemId", id}, {"Quantity", "1"}});
    PopupCreator::createRewardPopup(stones);
    play(1);
    press(Vec2{360, 650});
    EXPECT_FALSE(isOpen("PopupRewardItem")) << "nor is a row that scrolls";
    EXPECT_EQ(KorvoHeroClassManager::getInstance()->getHeroData(10100505)->DuplicateCount, 0);
}

TEST_F(ItemScreens, TheDoubleTapThatOpensRewardsDoesNotCloseThem)
{
    constexpr const char* kRuby = R"([{"ItemCategory":3993,"Quantity":"1"}])";
    reward(kRuby);
    play(1);
    const Vec2 finger = middleOf("reward_30100003");
    UIController::getInstance()->backPopup();
    play(1);

    tap(finger);
    reward(kRuby);
    play(0.2);
    tap(finger);
    EXPECT_TRUE(isOpen("PopupRewardItem"));
    play(0.3);
    tap(finger);
    EXPECT_FALSE(isOpen("PopupRewardItem"));
}

TEST_F(ItemScreens, RewardsNeedNoPopupAndLeaveTheWaitingOverlayAlone)
{
    give("set_res,Ruby,0");
    int lowered = 0;
    const Subscription listener = Events::listen("hide.ingame.loading", [&](const Payload&) { ++lowered; });
    EXPECT_EQ(reward(R"([{"ItemCategory":3993,"Quantity":"0"}])"), nullptr);
    UIController::getInstance()->removeAll();
    reward(R"([{"ItemCategory":3993,"Quantity":"30"}])");
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 30);
    EXPECT_EQ(lowered, 0);
}

TEST_F(ItemScreens, TheBagShowsNewPiecesFirstAndMakesOnlyTheTilesInView)
{
    give(*server::savedPlayer("late"));
    DB::table<DB::EquipmentDB>().itemAdd(7, kSword);
    PopupUserInventory::open(1);
    play(0.4);
    EXPECT_EQ(shown<SlotUserInventory>("slot_0")->getId(), 7);
    EXPECT_FALSE(shown("slot_40"));
    shot("bag_late");

    startDrawing();
    drag({360, 500}, {360, 1000}, 1);
    drag({360, 500}, {360, 1000}, 1);
    EXPECT_TRUE(shown("slot_40"));
    EXPECT_LT(Renderer::getDrawCalls(), 100);

    UIController::getInstance()->backPopup();
    PopupUserInventory::open(1);
    play(0.4);
    EXPECT_EQ(piece(shown<SlotUserInventory>("slot_0")->getId())->Grade, 7);
}

TEST_F(ItemScreens, ThePowerSaveScreenListsNewPieces)
{
    auto* powerSave = EcoModeController::getInstance();
    powerSave->setEcoModeData({{"On", true}});
    reward(
        R"([{"ItemCategory":3021,"ItemId":30311207,"Id":7,"Quantity":"1"},{"ItemCategory":3021,"ItemId":30312101,"Id":8,"Quantity":"1"}])")
        ->closeNow();
    auto* drops = ui::add(scene(), EcoDropList::create({400, 80}));
    drops->show(powerSave->getStageEquipmentRewardDataArray());
    powerSave->resetEcoModeData();

    ASSERT_EQ(drops->getChildren().size(), 2u);
    EXPECT_EQ(drops->getChildren()[0]->getChild("gradeContainer")->getChildren().size(), 7u);
    shot("power_save");
}

TEST_F(ItemScreens, APieceIsChosenAndPutOnUnlessTheServerRefuses)
{
    give("add_equipment,30311206,1,2; add_equipment,30311201,5,1,10100501; add_equipment,30311101,1");
    open("PopupItemList", {{"UIDispType", 2}, {"HeroId", kAldric}, {"EquipmentType", 1}});
    EXPECT_FALSE(shown("slot_6"));
    shot("list");
    press("slot_0");
    shot("equipment");

    wiretap.answerNextWith(envelope(2002));
    press("btn_puton");
    EXPECT_TRUE(isOpen("PopupEquipmentInfo"));
    EXPECT_FALSE(piece(kFirst)->isWorn());
    press("btn_puton");
    EXPECT_FALSE(isOpen("PopupEquipmentInfo"));
    expectAgreed();

    play(3);
    open("PopupEquipmentInfo", {{"ItemId", kFirst}, {"HeroId", kAldric}});
    shot("equipment_worn");
    press("btn_putoff_change");
    EXPECT_EQ(textOf("lbl_on_equip"), "Not equipped");
    EXPECT_EQ(opener->reports.size(), 1u);
    expectAgreed();

    UIController::getInstance()->backPopup();
    PopupCreator::createPopup("PopupItemUpgrade", piece(kFirst));
    play(1);
    EXPECT_TRUE(shown("statslot"));
    shot("upgrade");
}

TEST_F(ItemScreens, AWornCopyIsNoMaterial)
{
    give("add_equipment,30311201,3,1,10100501");
    open("PopupItemList", {{"UIDispType", 3}, {"RecordId", kFirst}});
    shot("material");
    press("slot_0");
    EXPECT_TRUE(opener->reports.empty());
    press("slot_1");
    EXPECT_EQ(opener->reports, (Reports{{UpType::BuildUp, kFirst + 1}}));
}

TEST_F(ItemScreens, TheListAlsoOffersRareHeroesAndExplainsArtifacts)
{
    give("set_hero_stones,10100501,5; set_hero_stones,10100502,7; set_hero_stones,10100301,9");
    open("PopupItemList", {{"UIDispType", 1}, {"HeroId", kAldric}});
    EXPECT_FALSE(shown("slot_1"));
    press("slot_0");
    EXPECT_EQ(opener->reports, (Reports{{UpType::Refresh, 10100502}}));

    open("PopupItemList", {{"UIDispType", 4}});
    shot("artifacts");
    press("slot_1");
    EXPECT_TRUE(isOpen("ToolTip"));
    shot("artifact_tooltip");
}

TEST_F(ItemScreens, OnlyVisiblePiecesAreSelected)
{
    give("add_equipment,30311101,40; add_equipment,30311102,2,3,10100301");
    PopupEquipmentExtract::open();
    play(0.4);

    const Vec2 first = middleOf("slot_0");
    drag(first, middleOf("slot_2"), 3);
    EXPECT_EQ(textOf("m_lbExtractInfo"), "3 selected");
    press("slot_1");
    EXPECT_EQ(textOf("m_lbExtractInfo"), "2 selected");
    shot("extraction");

    drag(first - Vec2{0, 350}, first, 0.1);
    play(2);
    const Rect view = shown("scrollView")->getWorldBox();
    for (const float above : {1.f, 28.f}) press(Vec2{first.x, view.maxY() + above});
    EXPECT_EQ(textOf("m_lbExtractInfo"), "2 selected");

    press("btn_select_all");
    EXPECT_EQ(textOf("m_lbExtractInfo"), "41 selected");
    press("btn_grade_2");
    EXPECT_EQ(textOf("m_lbExtractInfo"), "40 selected");
}

TEST_F(ItemScreens, AnAutomaticBuildUpOutOfStepReadsThePiecesAgainAndClosesTheBag)
{
    give("add_equipment,30311201,3");
    PopupUserInventory::open(1);
    play(0.4);
    player()["Equipment"].erase("1000003");
    press("btn_auto_buildup");
    press("btn_notice_right");
    settle();
    play(0.4);
    EXPECT_FALSE(isOpen("PopupUserInventory"));
    EXPECT_EQ(piece(kFirst)->BuildUp, 1);
    expectAgreed();
}

TEST_F(ItemScreens, EquipmentOfAHeroWhoIsGoneCanBeExtracted)
{
    constexpr int kGoneHero = 77;
    give("add_equipment,30311101,1");
    player()["Equipment"]["1000001"]["LinkHeroId"] = kGoneHero;
    give("add_equipment,30311101,1");
    PopupEquipmentExtract::open();
    press("btn_select_all");
    EXPECT_EQ(textOf("m_lbExtractInfo"), "2 selected");
    press("btn_extract");
    EXPECT_TRUE(isOpen("PopupRewardItem"));
    expectAgreed();
}

TEST_F(ItemScreens, AnExtractionOutOfStepGoesOnWithTheServersPieces)
{
    give("add_equipment,30311101,3");
    PopupEquipmentExtract::open();
    press("btn_select_all");
    player()["Equipment"].erase("1000002");
    press("btn_extract");
    settle();
    EXPECT_EQ(textOf("m_lbExtractInfo"), "2 selected");
    press("btn_extract");
    EXPECT_TRUE(isOpen("PopupRewardItem"));
    expectAgreed();
}

}  // namespace
