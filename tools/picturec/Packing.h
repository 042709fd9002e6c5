#pragma once

#include <vector>

/// A rectangle in a sheet, measured from the top left.
struct Cell {
    int width = 0;
    int height = 0;
    int x = 0;
    int y = 0;
};

/// Arranges the cells so that they need as few pixels as possible, and returns the cell around all of them.
Cell arrange(std::vector<Cell>& cells);
