#pragma once

#include "data/ContentData.h"
#include "engine/core/Callback.h"
#include "foundation/Singleton.h"

#include <map>
#include <set>

class LayerStillCut;
class RewardList;
class TutorialAnimation;
namespace DB::Struct {
struct CartoonData;
}
namespace engine {
class Node;
}

/// Shows a content's tutorial if it is due, as a finger guide or as a story, and claims its reward. Also starts the cut scenes.
class TutorialManager : public Singleton<TutorialManager> {
public:
    using Tutorial = DB::Struct::TutorialContentData;
    using Done = engine::Callback<void(int code)>;  ///< with kNotShown, or with the reward's result once its popup has closed
    using CartoonEnded = engine::Callback<void(LayerStillCut*)>;

    static constexpr int kNotShown = 1;
    enum LogKind : int { Trigger = 0, Skip = 1, Finish = 2 };

    void addData(Tutorial* tutorial) { tutorials_.emplace(tutorial->ContentId, tutorial); }
    Tutorial* getData(int contentId) const;
    std::vector<Tutorial*> getDataList() const;

    bool isTutorial(int contentId) const;  ///< whether it exists and is still due
    void showTutorial(int contentId, Done done = {});
    void checkTutorial();  ///< offers the stage's own guides while they are due, once per start of the game
    void rewardTutorial(int contentId, Done done);

    void showTip(int contentId);
    void rewardTip(const DB::Struct::TipContentData* tip);
    void showCartoon(DB::Struct::CartoonData* cartoon, CartoonEnded ended);
    void showCartoon(DB::Struct::ContentData* content, CartoonEnded ended);
    bool setRunningAnimationBackButton();  ///< skips the running story; false if there is none

    static void showTutorialRewardPopup(const RewardList& rewards, engine::Callback<void()> closed);

    static bool checkTestScene();
    static void sendTutorialEventLog(int contentId, LogKind kind);

    void dailyReset() { *this = {}; }

private:
    void play(engine::Node* player);
    void playCartoon(LayerStillCut* player, CartoonEnded ended);

    std::map<int, Tutorial*> tutorials_;  ///< by content id
    std::set<int> offeredGuides_;
    engine::Weak<engine::Node> runningAnimation_;
};
