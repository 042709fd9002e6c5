/*
 * Keeps two maps for the whole run: the overrides, and the configuration from which the getters
 * read. A load builds the second from the first and the file, so an override that is set later has
 * no effect until the next load.
 */
#include "engine/storage/Config.h"

#include "engine/storage/PropertyList.h"
#include "engine/storage/Settings.h"

namespace engine {

namespace {

ValueMap& overrides()
{
    static auto* map = new ValueMap;
    return *map;
}

ValueMap& configuration()
{
    static auto* map = new ValueMap;
    return *map;
}

}  // namespace

void Config::load(std::string_view name)
{
    // The overrides go in first, because merging then adds only the keys that aren't there yet.
    configuration() = overrides();
    configuration().merge(PropertyList::read(name));
}

void Config::setOverrides(ValueMap values) { overrides() = std::move(values); }

void Config::addOverride(std::string_view key, Value value) { overrides()[std::string(key)] = std::move(value); }

bool Config::has(std::string_view key) { return find(configuration(), key) != nullptr; }
float Config::getFloat(std::string_view key, float fallback) { return settings::getFloat(configuration(), key, fallback); }
int Config::getInt(std::string_view key, int fallback) { return settings::getInt(configuration(), key, fallback); }
bool Config::getBool(std::string_view key, bool fallback) { return settings::getBool(configuration(), key, fallback); }
std::string Config::getText(std::string_view key, std::string_view fallback) { return settings::getText(configuration(), key, fallback); }

}  // namespace engine
