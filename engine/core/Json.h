#pragma once

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// Tolerant reading and exact writing of JSON. A value that is missing or of another type gives a default, never a crash.
namespace engine::json {

using Value = rapidjson::Value;
using Document = rapidjson::Document;
using Buffer = rapidjson::StringBuffer;
using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

Document parse(std::string_view text);  ///< a null document if the text is damaged

const Value& member(const Value& value, std::string_view name);  ///< a null value if there is none
std::span<const Value> items(const Value& value);                ///< an array's elements; empty for other types
bool hasMembers(const Value& value);                             ///< whether it is a non-empty object

int getInt(const Value& value, std::string_view name, int fallback = 0);
std::int64_t getInt64(const Value& value, std::string_view name, std::int64_t fallback = 0);
double getDouble(const Value& value, std::string_view name, double fallback = 0);
bool getBool(const Value& value, std::string_view name, bool fallback = false);
std::string getText(const Value& value, std::string_view name, std::string_view fallback = {});

Document copy(const Value& value);     ///< stays valid without the original
std::string text(const Value& value);  ///< the value as JSON, without spaces

}  // namespace engine::json
