#pragma once

#include "engine/ui/Layout.h"
#include "ui/widgets/TextureValue.h"

#include <string>
#include <vector>

/// A text from the table that ships with the program, which exists even before the download.
std::string bootText(std::string_view key);

/// A message that the player has to answer. It is above everything else on the scene, even the curtain, and ignores the back key.
class SceneNotice : public engine::Layout {
public:
    struct Choice {
        std::string_view name;  ///< of the choice's button
        std::string caption;
        engine::Callback<void()> action;
        int look = ButtonLook::Green;
        bool closes = true;  ///< closes the notice before the action runs
    };
    static Choice quit();  ///< quits the game

    static SceneNotice* show(engine::Node* scene, std::string_view title, std::string_view body, const std::vector<Choice>& choices);

    void setBusy(bool busy);  ///< shows a spinner instead of the buttons

private:
    void createUI(std::string_view title, std::string_view body, const std::vector<Choice>& choices);
    void addSpinner();

    engine::Node* buttons_ = nullptr;
    engine::Node* spinner_ = nullptr;
};
