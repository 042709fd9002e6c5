#include "app/AudioManager.h"
#include "data/DataHelper.h"
#include "items/data/Items.h"
#include "shop/data/ShopDB.h"
#include "shop/screens/draw/ContainerShopCardDraw.h"
#include "tests/PlayerTest.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

namespace {

constexpr int kHeroBox = 31420001, kPickUpBox = 31420011, kRareBox = 31420021;
constexpr int kHeroTicket = 33310101;
constexpr DrawnItem kCommon{10100301, ItemCategory::Hero, 3}, kRare{10100502, ItemCategory::Hero, 5, true},
    kUnknown{7, ItemCategory::Hero, 5};

class Draws : public PlayerTest {
public:
    static void openBox(int id) { PopupCreator::createPopup("PopupShopCard", DB::table<DB::ShopDB>().getBoxData(id)); }
    static bool isRevealing() { return shown("PopupHighGradeCardAction"); }
    static float music() { return AudioManager::getInstance()->getVolume(AudioManager::SoundType::Music); }

    void layOut(const std::vector<DrawnItem>& items)
    {
        board = ContainerShopCardDraw::create({720, 1280});
        UIController::getInstance()->addMenuUI(board, UIOrder::Popup);
        board->onComplete = [this] { ++completions; };
        board->start(items);
        board->playAction();
    }

    ContainerShopCardDraw* board = nullptr;
    int completions = 0;
};

TEST_F(Draws, EachRareHeroStopsTheTurningUntilItsRevealIsClosed)
{
    startAs("new");
    layOut({kCommon, kRare, kRare, kUnknown, kCommon});
    walk("tap btn_turn");
    for (int rare = 0; rare < 2; ++rare) {
        ASSERT_TRUE(playUntil(isRevealing, 1)) << rare;
        EXPECT_EQ(music(), 0);
        walk("wait 1\ntap 360 640\nwait 2.5");
        ASSERT_TRUE(isRevealing()) << "a tap during the entrance does nothing";
        EXPECT_EQ(completions, 0);
        shot("reveal");
        tap({360, 640});
    }
    play(1);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(music(), 1);
}

TEST_F(Draws, ASkipGathersTheRareHeroesIntoOneReveal)
{
    startAs("new");
    layOut({kRare, kCommon, kRare});
    walk("tap btn_skip");
    board->skipCardSlots();
    EXPECT_EQ(completions, 1);
    walk("wait 3.5\ntap 360 640\nwait 3.5");
    EXPECT_TRUE(isRevealing());
    walk("tap 360 640");
    EXPECT_FALSE(isRevealing());
}

TEST_F(Draws, TicketsPayBeforeRubiesAndTenAreNeededForTen)
{
    startAs("new", "\nset_res,Ruby,950;set_item,33310101,9");
    openBox(kHeroBox);
    walk("tap btn_draw_2\ntap btn_skip\nwait 1\ndismiss");
    EXPECT_EQ(server::owned(stored(), server::Ruby), 50);

    openBox(kHeroBox);
    walk("wait \"10/100\"\ntap btn_draw_1\ntap btn_skip\nwait 1\ndismiss\nexpect agreed");
    EXPECT_EQ(server::owned(stored(), server::Ticket, kHeroTicket), 8);

    openBox(kPickUpBox);
    walk("wait btn_draw_1\nwait 0.5");
    tap("btn_draw_1");
    walk("expect \"Not enough rubies\"\ndismiss");
    openBox(kRareBox);
    walk("wait btn_draw_1\nwait 2");
    shot("rare_box");
    tap("btn_draw_1");
    walk("expect \"Not enough tickets\"");
}

TEST_F(Draws, ADrawIsRepeatedOnItsBoardAndAnAdPaysForOne)
{
    startAs("mid", "\nset_item,33310101,0");
    const double rubies = server::owned(stored(), server::Ruby);
    const auto finish = [this] {
        walk("tap btn_skip");
        if (isRevealing()) back();
        walk("wait btn_close\nwait 1.2");
    };
    openBox(kHeroBox);
    walk("tap btn_draw_2");
    finish();
    shot("drawn");
    walk("tap btnRetry");
    finish();
    walk("tap PopupShopCardDraw/btn_close\nwait \"20/100\"\ntap btn_draw_3");
    finish();
    EXPECT_FALSE(shown("btnRetry"));
    walk("tap PopupShopCardDraw/btn_close\nwait \"21/100\"\ndismiss\nexpect agreed");
    EXPECT_EQ(server::owned(stored(), server::Ruby), rubies - 1800);
}

}  // namespace
