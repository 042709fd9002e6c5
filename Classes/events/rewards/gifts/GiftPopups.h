#pragma once

#include "events/rewards/gifts/ContainerGiftList.h"
#include "ui/popups/PopupInterface.h"

/// A calendar of gifts in two rows, with the time until the next gift. While a gift is waiting, a tap anywhere claims it.
class GiftCalendarPopup : public PopupInterface, public DailyGiftDoDelegate {
public:
    void closeBack(bool close) override;  ///< not between a claim and its reward

protected:
    using Progress = DB::Struct::Event::UserData;

    explicit GiftCalendarPopup(GiftType type);

    void createUI() final;
    void setData(const engine::Payload&) final;

    /// The layout must have "img_bg", "btn_close", "lbl_time", "lbl_hint", and "panel_bottom" and "panel_top" for the rows.
    virtual std::string_view getLayoutFile() const = 0;
    virtual void showCalendar(Progress& progress) = 0;  ///< whose Part is set

    ContainerGiftList* bottomRow_ = nullptr;
    ContainerGiftList* topRow_ = nullptr;

private:
    ContainerGiftList* addRow(std::string_view panel);
    void reloadUI();
    void reloadButtons();
    void claim();
    void doDailyGift(Progress* progress, const OwedRewards& gift) override;
    void failDailyGift() override { closeNow(); }
    void changeTapped();
    void changeGiftPart();

    GiftType type_;
    Progress* progress_ = nullptr;
    bool isClaiming_ = false;
    engine::Widget* claimPanel_ = nullptr;
    CustomButton* changeButton_ = nullptr;
};

/// The week's days below, every seventh day above.
class PopupDailyGift : public GiftCalendarPopup {
public:
    PopupDailyGift() : GiftCalendarPopup(GiftType::Daily) {}
    static PopupDailyGift* create() { return engine::make<PopupDailyGift>(); }

private:
    std::string_view getLayoutFile() const override { return "res/dev/csb/popup/dailygift/PopupDailyGift.csb"; }
    void showCalendar(Progress& progress) override;

    bool isScripted_ = false;
};

/// The event's days below and the last day's prize above, under the artwork that the server names.
class PopupEventGift : public GiftCalendarPopup {
public:
    PopupEventGift() : GiftCalendarPopup(GiftType::Event) {}
    static PopupEventGift* create() { return engine::make<PopupEventGift>(); }

private:
    std::string_view getLayoutFile() const override { return "res/dev/csb/popup/dailygift/PopupEventGift.csb"; }
    void showCalendar(Progress& progress) override;
};

/// Explains the gift in its data.
class PopupDailyGiftDetail : public PopupInterface {
public:
    PopupDailyGiftDetail();
    static PopupDailyGiftDetail* create() { return engine::make<PopupDailyGiftDetail>(); }

private:
    void createUI() override;
    void setData(const engine::Payload& data) override;
};
