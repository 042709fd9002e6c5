#pragma once

#include "engine/ui/Layout.h"
#include "ui/widgets/TextureValue.h"

#include <string>
#include <vector>

/// A text of the table that ships with the program: it is there before the download, too.
std::string bootText(std::string_view key);

/// A message that the player has to answer. It lies above all else on the scene, the curtain included, and the back key passes it by.
class SceneNotice : public engine::Layout {
public:
    struct Choice {
        std::string_view name;  ///< of its button
        std::string caption;
        engine::Callback<void()> action;
        int look = ButtonLook::Green;
        bool closes = true;  ///< the notice goes before the action runs
    };
    static Choice quit();  ///< the game

    static SceneNotice* show(engine::Node* scene, std::string_view title, std::string_view body, const std::vector<Choice>& choices);

    void setBusy(bool busy);  ///< a spinner in place of the buttons

private:
    void createUI(std::string_view title, std::string_view body, const std::vector<Choice>& choices);
    void addSpinner();

    engine::Node* buttons_ = nullptr;
    engine::Node* spinner_ = nullptr;
};
