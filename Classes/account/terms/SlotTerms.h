#pragma once

#include "engine/ui/Layout.h"
#include "ui/Screen.h"

/// One row of a terms screen: a check box, a text that names the document, and a link to the whole document.
class SlotTerms : public engine::Layout {
public:
    static SlotTerms* create() { return engine::make<SlotTerms>(); }
    bool init() override;

    /// Adds one for each document that the service requires.
    static std::vector<SlotTerms*> addAll(engine::Node* panel, const ui::Grid& rows, const engine::Callback<void()>& toggled);
    static bool areAllAgreed(const std::vector<SlotTerms*>& rows);

    void setContentSize(engine::Size size) override;
    void setString(std::string_view text);
    void setURL(std::string_view url) { url_ = url; }
    void addTouchEvent(engine::Callback<void(bool agreed)> toggled) { toggled_ = std::move(toggled); }
    bool isAgreeTerms() const { return agreed_; }

private:
    void toggle();
    void placeTexts();

    engine::Button* check_ = nullptr;
    engine::Node* mark_ = nullptr;
    engine::Layout* panel_ = nullptr;
    engine::Text* label_ = nullptr;
    engine::Text* link_ = nullptr;
    std::string url_;
    engine::Callback<void(bool)> toggled_;
    bool agreed_ = false;
};
