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
    bool showCollectBuffs = false;  ///< the badges of the collection's bonuses
    bool onTop = false;             ///< above other popups
    int tag = UITag::Pausing;
    bool asPopup = true;
};

/// Makes a popup and puts it on the screen in one call. Null when it cannot be made. One that is refused, because another of its
/// name is open, is still returned but never enters the scene. With `asPopup` off it counts as a menu.
class PopupCreator {
public:
    /// By the name of its class. The data reaches its setData() within this call; order 0 is UIOrder::Popup.
    static PopupInterface* createPopup(std::string_view className, const engine::Payload& data = {}, int order = 0,
                                       int tag = UITag::Pausing, bool asPopup = true);

    /// The one that is open, or else a new one. Null when none can open.
    static PopupInterface* findOrCreate(std::string_view className, int order = 0, int tag = UITag::Pausing);

    /// Replaces the notice that is open, and lies above the black screen of power saving. Without default buttons they stay blank
    /// for setButton().
    static PopupBasicNotice* createBasicNoticePopup(int buttonCount, std::string_view title, std::string_view body,
                                                    std::string_view tip = {}, bool defaultButtons = true, bool asPopup = true);

    /// Shows rewards and grants them, also when no popup can open. One that is open takes them in. Null when none opens now.
    static PopupRewardItem* createRewardPopup(const RewardList& rewards, const RewardPopupOptions& options = {});
    static void createWoodPopup(const RewardList& rewards);  ///< the same, with the badge of the wood's bonus

    /// About a hero, a piece of equipment or a skin: by its id, or by a pointer to its table row.
    static PopupInterface* createItemBasicInfoPopup(int category, int id, bool asPopup = true);
    static PopupInterface* createItemBasicInfoPopup(int category, const engine::Payload& record, bool asPopup = true);

    /// Null while another tooltip is open.
    static PopupTooltip* createTooltip(std::string_view icon, Custom::Source iconKind, std::string_view title, std::string_view body,
                                       std::string_view bottomText, int order = UIOrder::Tooltip, bool asPopup = true,
                                       std::string_view buttonText = {}, engine::Callback<void()> onButton = {});
    static PopupTooltip* createTooltip(CustomUI* title, std::string_view body, std::string_view bottomText, int order = UIOrder::Tooltip,
                                       bool asPopup = true);
};
