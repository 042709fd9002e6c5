#pragma once

#include "ui/Screen.h"

#include <map>

/// Tiles in columns that scroll. A tile is created when it comes near the view, so a full bag opens as fast as an empty one.
class ItemGrid : public engine::Layout {
public:
    static constexpr int kColumns = 4;
    using MakeTile = engine::Callback<engine::Node*(int index)>;

    static ItemGrid* create(engine::Size size, engine::Size cell);

    void show(int count, MakeTile makeTile);  ///< replaces all tiles, and keeps the scroll position
    void showEmpty(std::string_view why);

    engine::Node* findTile(int index) const;     ///< null if it hasn't been created yet
    int indexAt(engine::Vec2 worldPoint) const;  ///< −1 between the tiles and outside the view
    engine::ScrollView* getView() const { return view_; }

    void update(float) override { makeTilesInView(); }

private:
    void makeTilesInView();

    ui::Grid grid_;
    int count_ = 0;
    MakeTile makeTile_;
    engine::ScrollView* view_ = nullptr;
    engine::Node* emptyBox_ = nullptr;
    std::map<int, engine::Node*> tiles_;
};
