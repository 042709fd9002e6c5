#pragma once

#include "ui/popups/PopupInterface.h"

/// A long text of the service to agree to, made of numbered paragraphs. Its opener fills it once it is on the screen.
/// Nothing opens it yet.
class PopupTerms : public PopupInterface {
public:
    static PopupTerms* create() { return engine::make<PopupTerms>(); }
    PopupTerms();

    void setTitle(std::string_view title);
    void setBody(int first, int last);  ///< paragraphs of the terms texts

    // A button does nothing until it has an event; after the event, the popup closes.
    void setAgreeEvent(Done event) { setEvent(agree_, std::move(event)); }
    void setCancelEvent(Done event) { setEvent(cancel_, std::move(event)); }

protected:
    void createUI() override;

private:
    CustomButton* replaceButton(std::string_view name, int look, std::string_view caption, float side);
    void setEvent(CustomButton* button, Done event);

    CustomButton* agree_ = nullptr;
    CustomButton* cancel_ = nullptr;
};
