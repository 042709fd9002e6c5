#pragma once

#include "items/data/EquipmentDB.h"
#include "items/data/KorvoItemController.h"
#include "server/Staff.h"
#include "tests/net/ConnectionTest.h"
#include "ui/popups/ReportingPopup.h"

/// A new player on the stage, who gets whatever a test needs.
class ItemsTest : public ConnectionTest {
public:
    using Piece = DB::Struct::Item::UserData;

    static constexpr int kAldric = 10100501, kBram = 10100301;
    static constexpr int kSword = 30311201, kBetterSword = 30311202;  // with three and four levels
    static constexpr int kWeaponStone = 30410101, kRefiningStone = 30410201;
    static constexpr int kFirst = 1000001;  // the first record id

    ItemsTest()
    {
        loadTables();
        signIn();
        enterPlay();
    }

    static KorvoItemController& items() { return *KorvoItemController::getInstance(); }
    static UserResourceManager& purse() { return *UserResourceManager::getInstance(); }
    static Piece* piece(int recordId) { return items().getUserData(ItemType::Equipment, recordId); }
    static int stones(int itemId) { return purse().getUserResCnt(itemId, ItemCategory::Stone); }

    void expectAgreed()
    {
        EXPECT_EQ(items().getItemTotalQnty(), std::ssize(player().get("Equipment").members()));
        for (const Piece* own : items().getItemListByOwned(ItemType::Equipment)) {
            const server::Json& stored = player().get("Equipment").get(own->Id);
            EXPECT_EQ(std::tuple(own->EquipmentId, own->BuildUp, own->LinkHeroId),
                      std::tuple(stored.get("EquipmentId").number(), stored.get("BuildUp").number(), stored.get("LinkHeroId").number()));
        }
        for (const int stone : {kWeaponStone, kRefiningStone}) EXPECT_EQ(stones(stone), server::owned(player(), server::Stone, stone));
        EXPECT_EQ(shownAmount(ItemCategory::Gold), storedAmount(server::Gold));
    }
};

/// Opens popups, and records what they report.
class ItemPopupsTest : public ItemsTest {
public:
    struct Opener : engine::Node, UpdateUIDelegate {
        void updateUI(UpType kind, const engine::Payload& data) override { reports.emplace_back(kind, data.number()); }

        std::vector<std::pair<UpType, std::int64_t>> reports;
    };
    using Reports = decltype(Opener::reports);

    void open(std::string_view popup, const engine::ValueMap& data = {})
    {
        ReportingPopup::open(popup, data, opener);
        play(0.4);
    }

    template <class Target>
    static void press(Target target)  ///< and waits for the answer
    {
        tap(target);
        settle();
        play(0.4);
    }

    static bool isOpen(std::string_view popup) { return UIController::getInstance()->findPopup(popup); }

    Opener* opener = add(engine::make<Opener>());
};
