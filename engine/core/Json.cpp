#include "engine/core/Json.h"

#include "engine/core/Numbers.h"

#include <cmath>

namespace engine::json {

namespace {

constexpr int kMostLevels = 200;

const Value& nothing()
{
    static const Value& value = *new Value;
    return value;
}

bool isTooDeep(std::string_view text)
{
    int level = 0;
    bool inText = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (inText) {
            if (c == '\\') ++i;
            else if (c == '"') inText = false;
        } else if (c == '"') {
            inText = true;
        } else if (c == '[' || c == '{') {
            if (++level > kMostLevels) return true;
        } else if (c == ']' || c == '}') {
            --level;
        }
    }
    return false;
}

template <class T> T getWhole(const Value& value, T fallback)
{
    if (value.IsInt64()) return std::in_range<T>(value.GetInt64()) ? T(value.GetInt64()) : fallback;
    if (!value.IsDouble()) return fallback;
    const double cut = std::trunc(value.GetDouble());
    const double limit = std::ldexp(1.0, std::numeric_limits<T>::digits);   // the first number that does not fit
    return cut >= -limit && cut < limit ? T(cut) : fallback;
}

}  // namespace

Document parse(std::string_view text)
{
    Document document;
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    // The parser takes a zero byte for the end of the text.
    if (text.empty() || text.find('\0') != std::string_view::npos || isTooDeep(text)) return document;
    document.Parse<rapidjson::kParseFullPrecisionFlag>(text.data(), text.size());
    return document.HasParseError() ? Document() : std::move(document);
}

const Value& member(const Value& value, std::string_view name)
{
    if (!value.IsObject()) return nothing();
    const auto found = value.FindMember(Value(rapidjson::StringRef(name.data() ? name.data() : "", name.size())));
    return found == value.MemberEnd() ? nothing() : found->value;
}

std::span<const Value> items(const Value& value)
{
    if (!value.IsArray()) return {};
    return {value.Begin(), value.Size()};
}

int getInt(const Value& value, std::string_view name, int fallback) { return getWhole(member(value, name), fallback); }
std::int64_t getInt64(const Value& value, std::string_view name, std::int64_t fallback) { return getWhole(member(value, name), fallback); }

double getDouble(const Value& value, std::string_view name, double fallback)
{
    const Value& found = member(value, name);
    return found.IsNumber() ? found.GetDouble() : fallback;
}

bool getBool(const Value& value, std::string_view name, bool fallback)
{
    const Value& found = member(value, name);
    return found.IsBool() ? found.GetBool() : fallback;
}

std::string getText(const Value& value, std::string_view name, std::string_view fallback)
{
    const Value& found = member(value, name);
    return found.IsString() ? std::string(found.GetString()) : std::string(fallback);
}

// The library's own copy goes on pointing to texts that the value only refers to.
Document copy(const Value& value) { return parse(text(value)); }

std::string text(const Value& value)
{
    Buffer buffer;
    Writer writer(buffer);
    value.Accept(writer);
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace engine::json
