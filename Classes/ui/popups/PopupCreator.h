#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Payload.h"
#include "items/data/RewardList.h"
#include "ui/UILayers.h"

#include <string_view>

class CustomUI;
class PopupBasicNotice;
class PopupInterface;
class PopupRewardItem;
class PopupTooltip;
namespace Custom {
enum class Source;
}

struct RewardPopupOptions {
    bool showCollectBuffs = false;  ///< shows the badges of the collection's bonuses
    bool onTop = false;             ///< above other popups
    int tag = UITag::Pausing;
    bool asPopup = true;
};

/// Makes a popup and puts it on the screen in one call. Null if it can't be made. A popup that is refused, because one with its name is
/// already open, is still returned but never enters the scene. With `asPopup` off it counts as a menu.
class PopupCreator {
public:
    /// By its class name. The data reaches its setData() within this call; order 0 is UIOrder::Popup.
    static PopupInterface* createPopup(std::string_view className, const engine::Payload& data = {}, int order = 0,
                                       int tag = UITag::Pausing, bool asPopup = true);

    /// The one that is open, or else a new one. Null if none can open.
    static PopupInterface* findOrCreate(std::string_view className, int order = 0, int tag = UITag::Pausing);

    /// Replaces the notice that is open, and appears above the black screen of power saving. Without default buttons they stay blank, ready
    /// for setButton().
    static PopupBasicNotice* createBasicNoticePopup(int buttonCount, std::string_view title, std::string_view body,
                                                    std::string_view tip = {}, bool defaultButtons = true, bool asPopup = true);

    /// Shows rewards and grants them, even if no popup can open. A reward popup that is already open takes them in. Null if none opens now.
    static PopupRewardItem* createRewardPopup(const RewardList& rewards, const RewardPopupOptions& options = {});
    static void createWoodPopup(const RewardList& rewards);  ///< the same, with the badge of the wood's bonus

    /// About a hero, a piece of equipment or a skin, given its id or a pointer to its table row.
    static PopupInterface* createItemBasicInfoPopup(int category, int id, bool asPopup = true);
    static PopupInterface* createItemBasicInfoPopup(int category, const engine::Payload& record, bool asPopup = true);

    /// Null while another tooltip is open.
    static PopupTooltip* createTooltip(std::string_view icon, Custom::Source iconKind, std::string_view title, std::string_view body,
                                       std::string_view bottomText, int order = UIOrder::Tooltip, bool asPopup = true,
                                       std::string_view buttonText = {}, engine::Callback<void()> onButton = {});
    static PopupTooltip* createTooltip(CustomUI* title, std::string_view body, std::string_view bottomText, int order = UIOrder::Tooltip,
                                       bool asPopup = true);
};
