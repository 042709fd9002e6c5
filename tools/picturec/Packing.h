#pragma once

#include <vector>

/// A rectangle in a sheet, from the top left.
struct Cell {
    int width = 0;
    int height = 0;
    int x = 0;
    int y = 0;
};

/// Places the cells side by side in as few pixels as it can, and gives the cell around them all.
Cell arrange(std::vector<Cell>& cells);
