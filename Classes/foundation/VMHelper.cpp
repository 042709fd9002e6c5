/*
 * Brings every typed read down to get(), which receives the type check as a member pointer and
 * looks up the key through at(). A missing key reads as an empty value, fails the check and so
 * leads to the fallback. Amount texts are added as 64-bit integers where possible and as
 * FloatsInteger otherwise.
 */
#include "foundation/VMHelper.h"

#include "engine/core/Format.h"

using namespace engine;

Value VMHelper::get(const ValueMap& map, std::string_view key, Kind kind, Value fallback)
{
    const auto& value = at(map, key);
    return (value.*kind)() ? value : fallback;
}

// A value of another type is overwritten as well: getFloat() on a stored int replaces that int
// with the fallback.
Value VMHelper::get(ValueMap& map, std::string_view key, Kind kind, Value fallback)
{
    const auto& value = at(map, key);
    if ((value.*kind)()) return value;
    set(map, key, fallback);
    return fallback;
}

Value VMHelper::get(ValueMap* map, std::string_view key, Kind kind, Value fallback)
{
    // A pointer to a map acts like the map itself, so the fallback may be stored. Without a map,
    // the caller's fallback is ignored.
    if (map) return get(*map, key, kind, std::move(fallback));
    if (kind == &Value::isText) return "empty";
    if (kind == &Value::isFloat) return float(ABSENT);
    if (kind == &Value::isDouble) return double(ABSENT);
    if (kind == &Value::isBool) return false;
    return ABSENT;
}

void VMHelper::set(ValueMap& map, std::string_view key, Value value) { map.insert_or_assign(std::string(key), std::move(value)); }

const Value& VMHelper::at(const ValueMap& map, std::string_view key)
{
    // Static, because the caller gets a reference that must outlive this call.
    static const Value none;
    const auto* value = find(map, key);
    return value ? *value : none;
}

const Value& VMHelper::at(const ValueMap* map, std::string_view key)
{
    static const ValueMap nothing;
    return at(map ? *map : nothing, key);
}

bool VMHelper::cmp(const ValueMap& a, const ValueMap& b, std::string_view key)
{
    const auto& value = at(a, key);
    // A key missing from both maps does not count as equal, nor do lists or maps under it.
    const bool comparable = value.isInt() || value.isFloat() || value.isDouble() || value.isBool() || value.isText();
    return comparable && value == at(b, key);
}

bool VMHelper::isFloatsInteger(std::string_view text) { return text.find('E') != std::string_view::npos; }

int VMHelper::stoi(std::string_view text) { return toInt(text); }

FloatsInteger VMHelper::stofi(std::string_view text) { return FloatsInteger(text); }

std::string VMHelper::sum(std::string_view a, std::string_view b)
{
    std::int64_t total = 0;
    // The addition runs only if neither text is large. If it overflows, total is ignored and the
    // sum is made again from the texts.
    const bool isLarge = isFloatsInteger(a) || isFloatsInteger(b) || __builtin_add_overflow(toInt64(a), toInt64(b), &total);
    return isLarge ? (stofi(a) + stofi(b)).toStrJSON() : toText(total);
}

std::string VMHelper::getString(std::string_view amount)
{
    if (amount.empty()) return "0";
    return isFloatsInteger(amount) ? stofi(amount).toString() : std::string(amount);
}
