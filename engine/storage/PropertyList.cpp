#include "engine/storage/PropertyList.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/ListDepth.h"

#include <plist/plist.h>

#include <cstdlib>

namespace engine {

namespace {

constexpr std::int64_t kDatesBegin = 978307200;  // property lists count seconds from 2001

struct FreeNode {
    void operator()(void* node) const { plist_free(node); }
};
using NodeOwner = std::unique_ptr<void, FreeNode>;

struct FreeMemory {
    void operator()(void* memory) const { std::free(memory); }
};
template <class T>
using Memory = std::unique_ptr<T, FreeMemory>;

Value wholeNumber(plist_t node)
{
    std::uint64_t bits = 0;
    plist_get_uint_val(node, &bits);
    const auto number = std::int64_t(bits);
    if (number == int(number)) return int(number);
    return double(number);
}

Value valueOf(plist_t node);

ValueMap mapOf(plist_t node)
{
    ValueMap map;
    plist_dict_iter found = nullptr;
    plist_dict_new_iter(node, &found);
    const Memory<void> iterator(found);
    for (;;) {
        char* key = nullptr;
        plist_t item = nullptr;
        plist_dict_next_item(node, iterator.get(), &key, &item);
        if (!item) return map;
        const Memory<char> owned(key);
        map.insert_or_assign(key ? key : "", valueOf(item));
    }
}

ValueList listOf(plist_t node)
{
    ValueList list;
    plist_array_iter found = nullptr;
    plist_array_new_iter(node, &found);
    const Memory<void> iterator(found);
    for (;;) {
        plist_t item = nullptr;
        plist_array_next_item(node, iterator.get(), &item);
        if (!item) return list;
        list.push_back(valueOf(item));
    }
}

Value valueOf(plist_t node)
{
    switch (plist_get_node_type(node)) {
        case PLIST_BOOLEAN: {
            std::uint8_t flag = 0;
            plist_get_bool_val(node, &flag);
            return flag != 0;
        }
        case PLIST_UINT:
            return wholeNumber(node);
        case PLIST_REAL: {
            double number = 0;
            plist_get_real_val(node, &number);
            return number;
        }
        case PLIST_STRING: {
            std::uint64_t length = 0;
            const char* text = plist_get_string_ptr(node, &length);
            return text ? std::string(text, length) : std::string();
        }
        case PLIST_DATA: {
            std::uint64_t length = 0;
            const char* bytes = plist_get_data_ptr(node, &length);
            return bytes ? std::string(bytes, length) : std::string();
        }
        case PLIST_DATE: {
            std::int32_t seconds = 0, micros = 0;
            plist_get_date_val(node, &seconds, &micros);
            return dateText(kDatesBegin + seconds);
        }
        case PLIST_DICT:
            return mapOf(node);
        case PLIST_ARRAY:
            return listOf(node);
        default:
            return {};
    }
}

plist_t nodeOf(const ValueMap& map);

plist_t nodeOf(const Value& value)
{
    if (value.isMap()) return nodeOf(value.getMap());
    if (value.isIntMap()) {
        ValueMap named;
        for (const auto& [key, item] : value.getIntMap()) named.emplace(toText(key), item);
        return nodeOf(named);
    }
    if (value.isList()) {
        plist_t array = plist_new_array();
        for (const Value& item : value.getList()) plist_array_append_item(array, nodeOf(item));
        return array;
    }
    if (value.isBool()) return plist_new_bool(value.getBool());
    if (value.isFloat() || value.isDouble()) return plist_new_real(value.asDouble());
    if (value.isUnsigned()) return plist_new_uint(value.getUnsigned());
    if (value.isInt() || value.isByte()) return plist_new_uint(std::uint64_t(std::int64_t(value.asInt())));
    return plist_new_string(value.asText().c_str());
}

plist_t nodeOf(const ValueMap& map)
{
    plist_t dictionary = plist_new_dict();
    for (const auto& [key, value] : map) plist_dict_set_item(dictionary, key.c_str(), nodeOf(value));
    return dictionary;
}

}  // namespace

ValueMap PropertyList::parse(std::string_view content)
{
    plist_t found = nullptr;
    if (!content.empty() && isReadableList(content)) {
        const auto size = std::uint32_t(content.size());
        (plist_is_binary(content.data(), size) ? plist_from_bin : plist_from_xml)(content.data(), size, &found);
    }
    const NodeOwner root(found);
    return root && plist_get_node_type(root.get()) == PLIST_DICT ? mapOf(root.get()) : ValueMap();
}

ValueMap PropertyList::read(std::string_view name)
{
    const std::string content = Files::readText(name);
    auto map = parse(content);
    if (map.empty() && !content.empty()) log::warn("no property list, or an empty one: %s", name);
    return map;
}

bool PropertyList::write(std::string_view path, const ValueMap& map)
{
    const NodeOwner root(nodeOf(map));
    char* text = nullptr;
    std::uint32_t length = 0;
    plist_to_xml(root.get(), &text, &length);
    const Memory<char> owned(text);
    return text && Files::write(path, std::string_view(text, length));
}

}  // namespace engine
