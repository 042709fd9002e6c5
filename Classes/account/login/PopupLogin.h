#pragma once

#include "engine/ui/EditBox.h"
#include "ui/popups/PopupInterface.h"

/// For staff: stores a typed account id in the preference "Login.UUID", and starts a new login. Nothing opens it yet.
class PopupLogin : public PopupInterface, public engine::EditBoxDelegate {
public:
    static PopupLogin* create() { return engine::make<PopupLogin>(); }
    PopupLogin() : PopupInterface({.box = {590, 700}}) {}

protected:
    void createUI() override;

private:
    void editingBegan(engine::EditBox* box) override;
    void editingEnded(engine::EditBox* box) override;
    void logIn();

    engine::Text* code_ = nullptr;
};
