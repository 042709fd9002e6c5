#include "app/StringTable.h"

#include "engine/core/Json.h"
#include "engine/scene/Director.h"
#include "engine/storage/Files.h"

const std::string* StringTable::find(std::string_view key) const
{
    const auto place = places_.find(key);
    return place == places_.end() ? nullptr : &texts_[place->second];
}

void StringTable::refresh()
{
    const auto frame = engine::Director::getStats().frames;
    if (std::exchange(checkedFrame_, frame) == frame) return;

    const auto stamp = engine::Files::stamp(path_);
    if (stamp == stamp_) return;
    stamp_ = stamp;
    read_ = false;
    texts_.clear();
    places_.clear();
    if (stamp != 0) parse(engine::Files::readText(path_));
}

void StringTable::parse(std::string_view content)
{
    const auto document = engine::json::parse(content);
    read_ = !document.IsNull();
    if (!document.IsObject()) return;
    for (const auto& member : document.GetObject()) {
        if (!member.value.IsString()) continue;
        // A text ends at a zero character, like every text in the game.
        places_.emplace(std::string(member.name.GetString(), member.name.GetStringLength()), texts_.size());
        texts_.emplace_back(member.value.GetString());
    }
}
