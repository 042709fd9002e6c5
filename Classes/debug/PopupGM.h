#pragma once

#include "engine/ui/EditBox.h"
#include "ui/popups/PopupInterface.h"

/// The staff's console: sends typed or preset commands to the server, which interprets them.
class PopupGM : public PopupInterface, public engine::EditBoxDelegate {
public:
    PopupGM() : PopupInterface({.box = {640, 480}}) {}

    void editingBegan(engine::EditBox* box) override;
    void editingEnded(engine::EditBox* box) override;

protected:
    void createUI() override;

private:
    void showCommand(const std::string& command);
};
