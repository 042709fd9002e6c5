#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/EditBox.h"
#include "ui/Screen.h"

/// Makes the nickname row of the option menu work: its three buttons, the typing, the checks and the price.
/// The first change is free.
class NicknameChange : public engine::Component, public engine::EditBoxDelegate {
public:
    static NicknameChange* create(engine::Node* layout, engine::EditBox* box) { return engine::make<NicknameChange>(layout, box); }
    bool init(engine::Node* layout, engine::EditBox* box);

    bool abandonEditing();  ///< returns whether the keyboard was open

private:
    using Component::init;

    void editingBegan(engine::EditBox* box) override;
    void editingEnded(engine::EditBox* box) override;

    void setChangeButtonState(bool editing);
    void resetNickName();
    void onChangeNickName();
    void send(const std::string& name);
    void showAnswer(int code);
    void showPrice();

    ui::Parts parts_;
    engine::EditBox* box_ = nullptr;
    engine::Text* price_ = nullptr;
    std::string input_;  // the text in the box when the keyboard closed
};
