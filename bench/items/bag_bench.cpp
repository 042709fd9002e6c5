#include "bench/Bench.h"
#include "bench/Game.h"
#include "data/DataHelper.h"
#include "engine/audio/Audio.h"
#include "engine/scene/Director.h"
#include "items/data/EquipmentDB.h"
#include "items/screens/inventory/PopupUserInventory.h"
#include "ui/UIController.h"
#include "ui/UIHelper.h"

using namespace engine;

namespace {

const bench::Figure bag("bag: opening it with 300 pieces, without drawing", 16, "ms", [] {
    const bench::Installation installation;
    installation.readTables();
    Audio::useSilence(true);
    // As on the stage, where players open the bag.
    const UIHelper::SmartSpriteFrameCache sheets(
        {"res/dev/ui/common/sheet_common_base.plist", "res/dev/ui/common/sheet_common_button.plist",
         "res/dev/ui/common/sheet_common_icon.plist", "res/dev/ui/common/sheet_common_clipping.plist"});

    auto* scene = Scene::create();
    UIController::getInstance()->changeScene(scene, {720, 1280});
    Director::changeScene(scene);
    Director::step(1.0 / 60);
    for (int i = 0; i < kEquipmentLimit; ++i) DB::table<DB::EquipmentDB>().itemAdd(1000001 + i, 30311101 + i % 3 * 100 + i % 8);

    return bench::milliseconds([] {
        PopupUserInventory::open(1);
        Director::step(1.0 / 60);
        if (!UIController::getInstance()->getMenuUI()->getChild("slot_0")) throw std::runtime_error("the bag did not open");
        UIController::getInstance()->findPopup("PopupUserInventory")->closeNow();
    });
});

}  // namespace
