#pragma once

#include "server/Json.h"

#include <vector>

/// The content tables, as the game's own database holds them: rewards, prices and goals are looked up here.
namespace server {

/// Reads other tables than the sample content's, from a folder of sources like content/tables. None leads back to the built ones.
void useContent(std::string folder = {});

/// All rows, each an object by column. Empty for a table that isn't there.
/// Only whole numbers are numbers here. Fractions and large numbers are texts, which real() reads.
const std::vector<Json>& contentRows(const std::string& table);

/// The first row whose column holds the number; null when there is none.
const Json& contentRow(const std::string& table, std::string_view column, std::int64_t value);

/// A level that the player has reached, or the last one that the table still has.
std::int64_t knownLevel(const std::string& table, std::string_view column, std::int64_t reached);

}  // namespace server
