#pragma once

#include "server/Json.h"

#include <vector>

/// The content tables, read from the game's own database. They define rewards, prices and goals.
namespace server {

/// Replaces the sample content's tables with those from a folder of sources like content/tables. Without a folder, the built ones are back.
void useContent(std::string folder = {});

/// All rows, each as an object with its columns. Empty if there is no such table.
/// Only whole numbers are stored as numbers. Fractions and large numbers are texts, which real() reads.
const std::vector<Json>& contentRows(const std::string& table);

/// The first row with this value in the column; null if there is none.
const Json& contentRow(const std::string& table, std::string_view column, std::int64_t value);

/// The level that the player has reached, or the highest one in the table if that is lower.
std::int64_t knownLevel(const std::string& table, std::string_view column, std::int64_t reached);

}  // namespace server
