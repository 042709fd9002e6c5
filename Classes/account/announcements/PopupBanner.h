#pragma once

#include "account/announcements/BannerDB.h"
#include "ui/popups/PopupInterface.h"

/// The announcement board: a list of the server's announcements, or one whole announcement. It doesn't open without any.
class PopupBanner : public PopupInterface {
public:
    static PopupBanner* create() { return engine::make<PopupBanner>(); }
    PopupBanner() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist"}, .dimming = 0.75f}) {}

protected:
    void createUI() override;

private:
    using Banner = DB::Struct::BannerData;

    void reloadBannerSlots();
    void fitBox();
    void createBannerDetails(engine::Size size);
    void setBannerDetails(const Banner& banner);
    void showBannerDetails(bool show);
    void backgroundTapped();
    void followLink();

    std::vector<Banner> shown_;
    engine::ScrollView* list_ = nullptr;
    engine::Node* details_ = nullptr;
    engine::Node* closeHint_ = nullptr;
    CustomUI* header_ = nullptr;
    engine::ScrollView* bodyView_ = nullptr;
    engine::Text* body_ = nullptr;
    CustomButton* linkButton_ = nullptr;
    std::string link_;  // of the shown announcement; may be empty
};
