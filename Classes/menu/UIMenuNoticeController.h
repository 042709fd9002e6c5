#pragma once

#include "engine/core/Value.h"
#include "foundation/Singleton.h"
#include "menu/UINoticeDelegate.h"

#include <map>
#include <set>

namespace DB::Struct {
struct ContentData;
}

/// The marks for news in a menu, by content id: the red dot, and the arrow to a feature that has just been unlocked.
/// A locked content keeps its marks, but doesn't show them.
class UIMenuNoticeController : public Singleton<UIMenuNoticeController> {
public:
    bool isNotice(int contentId) const { return dots_.contains(contentId); }
    void setNotice(int contentId, bool on);
    bool isContentNotice(int contentId) const { return arrows_.contains(contentId); }
    void setContentNotice(int contentId, bool on);

    void addNoticeDelegate(UINoticeDelegate* delegate);  ///< tells it the state of its dot at once
    void removeNoticeDelegate(UINoticeDelegate* delegate) { delegates_.remove(delegate); }
    void removeAllNoticeDelegate() { delegates_.clear(); }

    // The dots of quests and mail come from the server.
    void send10077();
    void handle10077(const engine::ValueList& marks);  ///< each with "Id" and "State"

    // Contents released by the player's zone open at once, or wait until the player has touched their notice.
    void showGameContentNotice();
    const std::map<int, DB::Struct::ContentData*>& getGameContentNoticeMap() const { return waitingContents_; }
    void addGameContentNoticeMap(int contentId);
    void removeGameContentNoticeMap(int contentId);  ///< opens it, and points to the menu that leads there

    void dailyReset();

private:
    int prepareWayTo(int contentId);

    DelegateList<UINoticeDelegate> delegates_;
    std::set<int> dots_;
    std::set<int> arrows_;
    std::map<int, DB::Struct::ContentData*> waitingContents_;
};
