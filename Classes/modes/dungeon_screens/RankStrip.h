#pragma once

#include "engine/ui/Layout.h"

#include <string>
#include <vector>

class CustomButton;
class PLoadingBar;
namespace engine {
class ScrollView;
}

/// A dungeon's difficulties as a row of buttons, on a bar that is filled up to the highest open one. Its position is its centre.
class RankStrip : public engine::Layout {
public:
    struct Rank {
        int number;  ///< from 1
        std::string caption;
        std::string note = {};  ///< below its button
    };

    /// A tap on a locked rank shows the text with that key.
    static RankStrip* create(std::string lockedKey, engine::Callback<void(int rank)> chosen);
    bool init() override;

    void show(const std::vector<Rank>& ranks, int open, int selected);  ///< also scrolls to the selected one
    void shake();

    static int getPercent(int open, int count);

private:
    CustomButton* addRankButton(int number);

    std::string lockedKey_;
    engine::Callback<void(int)> chosen_;
    engine::ScrollView* strip_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    std::vector<CustomButton*> buttons_;
};
