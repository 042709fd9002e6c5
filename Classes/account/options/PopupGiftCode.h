#pragma once

#include "ui/popups/PopupInterface.h"

namespace engine {
class TextField;
}

/// Redeems a typed or pasted gift code; the gift arrives in the mailbox. A refused code stays in the field.
class PopupGiftCode : public PopupInterface {
public:
    static PopupGiftCode* create() { return engine::make<PopupGiftCode>(); }
    PopupGiftCode() : PopupInterface({.box = {590, 336}}) {}

protected:
    void createUI() override;

private:
    void editCode();
    void showCode(std::string code);  ///< an empty code shows the hint again
    void paste();
    void send();

    engine::Text* hint_ = nullptr;
    engine::Text* code_ = nullptr;
    engine::TextField* field_ = nullptr;  // contains the code only while it is being typed
};
