#include "desktop/Folders.h"
#include "tools/common/Output.h"

#include <gtest/gtest.h>

#include <regex>

// The picture in docs/architecture.md.
TEST(Layers, TheKitKnowsFeaturesOnlyInFilesThatSaySo)
{
    const std::regex include(R"re(#include "([\w/]+)\.h")re");
    const std::regex kit("(engine|foundation|data|app|net|ui)/.*");
    const std::regex commonGround(
        ".*/(Anim(Component|Delegate)|Atlas(Component|Manager)|KorvoSceneController|RewardList|OwedRewards|UserRes.*|Items)");
    const std::regex bridge(
        "app/(FeatureCalls|GameControllerStage|power_save/.*)|data/(DataFactory|GameContent.*)|foundation/KorvoObjectController|"
        "net/(requests/.*|.*Requests|Cmd1.Handler|SyncResController|V2ErlUserInitData)|"
        "ui/(UIControllerStage|ItemStatView|popups/PopupCreatorItems|widgets/(CardSlot|SubContents))");

    const std::filesystem::path classes = desktop::sourceFolder() + "/Classes";
    int kitFiles = 0;
    for (const auto& file : tools::filesBelow(classes)) {
        const std::string name = file.lexically_relative(classes).replace_extension().string();
        if (!std::regex_match(name, kit) || std::regex_match(name, bridge)) continue;
        ++kitFiles;
        const std::string code = tools::readFile(file);
        for (std::sregex_iterator found(code.begin(), code.end(), include), end; found != end; ++found) {
            const std::string header = (*found)[1];
            EXPECT_TRUE(std::regex_match(header, kit) || std::regex_match(header, commonGround)) << name << " includes " << header;
        }
    }
    EXPECT_GT(kitFiles, 100);
}
