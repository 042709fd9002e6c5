#include "engine/ui/ScrollView.h"
#include "items/data/Items.h"
#include "items/screens/RewardItemSlot.h"
#include "shop/screens/PopupShopBase.h"
#include "tests/InterfaceTest.h"

using namespace engine;

namespace {

/// Offers as many rewards as its data says.
class Offer : public PopupShopBase {
public:
    using PopupShopBase::rewardSlots_, PopupShopBase::rewardView_;

protected:
    void setData(const Payload& count) override
    {
        bodyWidget_->setIcon("res/dev/ui/common/icon/img/icon_giftbox_01.png");
        bottomText_->setString("A little of everything.");
        createContainerBottomRewardSlots(int(count.number()));
        for (auto* slot : rewardSlots_) slot->setData(ItemCategory::Ruby, ItemId::Ruby, "100");
        createContainerBottomRewardButton()->setString("Buy");
        uiReload();
    }
};

class ShopPopup : public InterfaceTest {
public:
    ShopPopup() { loadTables(); }

    static Offer* open(int rewards)
    {
        root()->allDirectClosePopup();
        auto* popup = make<Offer>();
        popup->setName("Offer");
        popup->setUserData(rewards);
        root()->addPopup(popup, UIOrder::Popup, UITag::Pausing);
        settle();
        return popup;
    }
};

}  // namespace

TEST_F(ShopPopup, UpToThreeRewardsAreCentredAndMoreScroll)
{
    for (const int count : {1, 2, 3, 5}) {
        const Offer* offer = open(count);
        const float left = offer->rewardSlots_.front()->getBoundingBox().x;
        const Rect last = offer->rewardSlots_.back()->getBoundingBox();
        const float width = offer->rewardView_->getInnerSize().width;
        EXPECT_NEAR(left, width - last.x - last.width, 21) << count;
        EXPECT_EQ(width > offer->rewardView_->getContentSize().width, count > 3);
        shot(format("offer_%d", count));
    }
}

TEST_F(ShopPopup, TheBackgroundDoesNotCloseItDuringAnAction)
{
    Offer* offer = open(0);
    offer->setTouchAction(true);
    tap(Vec2{10, 10});
    ASSERT_TRUE(root()->hasPopups());
    offer->setTouchAction(false);
    tap(Vec2{10, 10});
    EXPECT_FALSE(root()->hasPopups());
}
