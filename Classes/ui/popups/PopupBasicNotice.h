#pragma once

#include "ui/popups/PopupInterface.h"

enum class ButtonPoint : int { Middle = 0, Left = 1, Right = 2 };

/// The game's message box: a title, a text, a tip below it and one or two buttons. It grows with its texts.
/// PopupCreator::createBasicNoticePopup() fills and shows one.
class PopupBasicNotice : public PopupInterface {
public:
    static PopupBasicNotice* create() { return engine::make<PopupBasicNotice>(); }
    PopupBasicNotice();

    // A button closes the notice until it gets a callback; from then on, the callback has to close it.
    void onButton(ButtonPoint point, Done tapped);    ///< with a tap's usual sound and lock
    void onAnswer(ButtonPoint point, Done answered);  ///< the same, but the notice closes first
    void addTouchEventListener(ButtonPoint point, CustomUI::TouchListener listener);
    /// Also called while the button is disabled.
    void addNoticeTouchEventListener(ButtonPoint point, CustomUI::TouchListener listener);
    /// An empty icon or caption is hidden; look 0 changes nothing.
    void setButton(ButtonPoint point, std::string_view icon, std::string_view caption, bool touchEnabled = true, int look = 0);
    CustomButton* getButton(ButtonPoint point) const;

    // Empty texts are ignored; font size 0 is the standard size.
    void setTitleText(std::string_view title, float fontSize = 0);
    void addBodyText(std::string_view body, float fontSize = 0);
    void addTipText(std::string_view tip, float fontSize = 0);
    void addButton(int count, bool defaultButtons = true);  ///< by default, one button confirms; two are cancel and confirm
    void showBasicNoticePopup();
    void uiReload();

    bool init() override;

protected:
    void createUI() override {}
    void setAction() override {}

private:
    void fitButtonRow(int look);
    std::vector<CustomButton*> getButtons() const;
    void uiReloadContentSize();
    void uiRelaodPosition();

    engine::Layout* content_ = nullptr;
    engine::Text* body_ = nullptr;
    engine::Text* tip_ = nullptr;
    engine::Layout* buttonRow_ = nullptr;
};
