/*
 * Reads through the read-only side of VMHelper, so a fallback is never stored in the map.
 * Comparison and dump are both recursive: isEqual() and getDumpString() hand containers to a
 * helper for their kind, which calls them again for each member. Nested values are thus handled to
 * their full depth.
 */
#include "foundation/ValueHelper.h"

#include "engine/core/Format.h"
#include "foundation/VMHelper.h"

#include <algorithm>

using namespace engine;

bool ValueHelper::tryGetBool(const ValueMap& map, std::string_view key, bool fallback) { return VMHelper::getBool(map, key, fallback); }
int ValueHelper::tryGetInt(const ValueMap& map, std::string_view key, int fallback) { return VMHelper::getInt(map, key, fallback); }
double ValueHelper::tryGetDouble(const ValueMap& map, std::string_view key, double fallback)
{
    return VMHelper::getDouble(map, key, fallback);
}
std::string ValueHelper::tryGetStr(const ValueMap& map, std::string_view key, std::string_view fallback)
{
    return VMHelper::getString(map, key, fallback);
}

// Unlike the other reads, this one does not go through VMHelper's type check: a value that is
// present gets the fallback and decides itself when to use it.
unsigned ValueHelper::tryGetUInt(const ValueMap& map, std::string_view key, unsigned fallback)
{
    const auto* value = find(map, key);
    return value ? value->getUnsigned(fallback) : fallback;
}

bool ValueHelper::isEqual(const Value& a, const Value& b)
{
    if (a.isList() && b.isList()) return isEqualVector(a.getList(), b.getList(), false);
    if (a.isMap() && b.isMap()) return isEqualMap(a.getMap(), b.getMap());
    if (a.isIntMap() && b.isIntMap()) return isEqualIntKeyMap(a.getIntMap(), b.getIntMap());
    // Plain values and pairs of different kinds are left to the value's own comparison.
    return a == b;
}

namespace {

template <class Map>
bool haveEqualEntries(const Map& a, const Map& b)
{
    // Entries are compared in pairs as the maps list them, so both maps must list equal keys in
    // the same order. Maps of different sizes are unequal.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const auto& left, const auto& right) {
        return left.first == right.first && ValueHelper::isEqual(left.second, right.second);
    });
}

}  // namespace

bool ValueHelper::isEqualMap(const ValueMap& a, const ValueMap& b) { return haveEqualEntries(a, b); }
bool ValueHelper::isEqualIntKeyMap(const ValueIntMap& a, const ValueIntMap& b) { return haveEqualEntries(a, b); }

bool ValueHelper::isEqualVector(const ValueList& a, const ValueList& b, bool ordered)
{
    // The order matters only at this level, since members are compared by isEqual(): [[1, 2], 3]
    // equals [[2, 1], 3] even here.
    if (ordered) return std::equal(a.begin(), a.end(), b.begin(), b.end(), isEqual);
    // The search runs only from a to b, so the sizes must be compared too: otherwise [1] would
    // equal [1, 2]. Its cost grows with the product of both lengths.
    return a.size() == b.size() && std::all_of(a.begin(), a.end(), [&b](const Value& value) { return isContainsValue(b, value); });
}

bool ValueHelper::isContainsValue(const ValueList& list, const Value& value)
{
    return std::any_of(list.begin(), list.end(), [&value](const Value& member) { return isEqual(member, value); });
}

namespace {

std::string indent(int depth) { return std::string(std::size_t(depth) * 4, ' '); }

template <class Map>
std::string dumpMap(std::string_view kind, const Map& map, int depth)
{
    // Members stand at depth and the closing bracket one level further out. At depth 1, the int 1
    // under "a" gives "MAP(1){", then four spaces and "a": INTEGER(1), and last an unindented
    // bracket.
    std::string text = format("%s(%d){\n", kind, map.size());
    for (const auto& [key, value] : map) text += indent(depth) + format("\"%s\": ", key) + ValueHelper::getDumpString(value, depth + 1);
    return text + indent(depth - 1) + "},\n";
}

std::string dumpList(const ValueList& list, int depth)
{
    std::string text = format("VECTOR(%d)(\n", list.size());
    for (const auto& value : list) text += indent(depth) + ValueHelper::getDumpString(value, depth + 1);
    return text + indent(depth - 1) + "),\n";
}

}  // namespace

std::string ValueHelper::getDumpString(const Value& value, int depth)
{
    // The closing bracket is indented by depth - 1, and a negative count would turn into a huge
    // size in indent().
    depth = std::max(depth, 1);
    if (value.isNone()) return "NONE,\n";
    if (value.isByte()) return format("BYTE(%c),\n", value.getByte());
    if (value.isInt()) return format("INTEGER(%d),\n", value.getInt());
    if (value.isFloat()) return format("FLOAT(%f),\n", value.getFloat());
    if (value.isDouble()) return format("DOUBLE(%f),\n", value.getDouble());
    if (value.isBool()) return format("BOOLEAN(%s),\n", value.getBool() ? "true" : "false");
    if (value.isText()) return format("STRING(%s),\n", value.getText());
    if (value.isList()) return dumpList(value.getList(), depth);
    if (value.isMap()) return dumpMap("MAP", value.getMap(), depth);
    if (value.isIntMap()) return dumpMap("INT_KEY_MAP", value.getIntMap(), depth);
    return {};
}
