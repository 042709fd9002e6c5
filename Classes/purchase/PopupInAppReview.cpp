#include "account/Addresses.h"
#include "net/QXServerManager.h"
#include "net/V2SM.h"
#include "purchase/InAppReview.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr int kStars = 5;
constexpr int kBestLowRating = 3;

constexpr std::pair<std::string_view, std::string_view> kTexts[] = {
    {"lbl_1", "Hi there, do you enjoy the game?"},
    {"lbl_2", "We hope you can give us an \nevaluation~"},
    {"lbl_fb_1", "Feel free to contact us on"},
    {"lbl_fb_2", "Visit our community page if you have any questions."},
    {"lbl_thanks", "Thanks for your support and love\nof our game!"},
};

/// Asks for one to five stars. A high rating leads to the store's page, a low one to the community. Nothing opens it yet.
class PopupInAppReview : public PopupInterface {
public:
    PopupInAppReview()
        : PopupInterface(
              {.layout = "res/dev/csb/popup/inappreview/inappreview.csb", .sheets = {"res/dev/ui/inappreview/sheet_inappreview.plist"}})
    {
    }

    void onExit() override
    {
        InAppReview::m_isShowReviewUI = false;
        PopupInterface::onExit();
    }

private:
    void createUI() override
    {
        for (const auto& [name, words] : kTexts) writeText(name, words, {.outline = 0});
        onTap("btn_facebook", [] { Host::openAddress(QXServerManager::getInstance()->getCommunityURL()); });
        for (int stars = 1; stars <= kStars; ++stars) onTap(format("btn_star_%d", stars), [this, stars] { rate(stars); });
    }

    void rate(int stars)
    {
        for (int number = 1; number <= kStars; ++number) {
            auto* star = part<Widget>(format("btn_star_%d", number));
            ui::Parts(star).showPart("icon", number <= stars);
            star->setTouchEnabled(false);
        }
        showPart("panel_first", false);
        showPart(stars > kBestLowRating ? "panel_thanks" : "panel_text_fb", true);
        V2SM::getInstance()->send(GameServer::V2Type::UserReviewed, [](int) { InAppReview::m_isUserReview = true; });
        if (stars > kBestLowRating) Host::openAddress(Addresses::storePage());
    }
};

const PopupClass<PopupInAppReview> popupClass("PopupInAppReview");

}  // namespace
