/*
 * Stores one of several types in a variant, with lists and maps in boxes on the heap. getText(),
 * getList() and the map getters return the content only if it has exactly that type, and otherwise
 * a fallback or an empty container. The as-methods convert between numbers, booleans and texts,
 * and give 0, false or an empty text for the other types. Both kinds rely on a box never being
 * null.
 */
#include "engine/core/Value.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"

namespace engine {

Value::Value(ValueList list) : data_(std::make_unique<ValueList>(std::move(list))) {}
Value::Value(ValueMap map) : data_(std::make_unique<ValueMap>(std::move(map))) {}
Value::Value(ValueIntMap map) : data_(std::make_unique<ValueIntMap>(std::move(map))) {}

Value::Value(const Value& other)
{
    std::visit(
        [this](const auto& content) {
            using Content = std::decay_t<decltype(content)>;
            // A unique_ptr can't be copied, which tells boxes from plain content. A box gets a new
            // container with copies of all its elements, so the two values share nothing.
            if constexpr (std::is_copy_constructible_v<Content>)
                data_ = content;
            else
                data_ = std::make_unique<typename Content::element_type>(*content);
        },
        other.data_);
}

// Moving only the variant would leave a null box in the other value, and its getters would then
// dereference it. The exchange leaves it holding nothing instead.
Value::Value(Value&& other) noexcept : data_(std::exchange(other.data_, std::monostate())) {}

// The parameter is already a separate value, and the old content is destroyed with it after the
// swap. So a value can be assigned one of its own elements.
Value& Value::operator=(Value other) noexcept
{
    data_.swap(other.data_);
    return *this;
}

Value::~Value() = default;

std::string Value::getText(std::string_view fallback) const
{
    const auto* text = std::get_if<std::string>(&data_);
    return text ? *text : std::string(fallback);
}

template <class T>
static const T& orEmpty(const std::unique_ptr<T>* box)
{
    // One empty container for each type, never destroyed, so the returned reference stays valid.
    static const T& empty = *new T;
    return box ? **box : empty;
}

const ValueList& Value::getList() const { return orEmpty(std::get_if<Box<ValueList>>(&data_)); }
const ValueMap& Value::getMap() const { return orEmpty(std::get_if<Box<ValueMap>>(&data_)); }
const ValueIntMap& Value::getIntMap() const { return orEmpty(std::get_if<Box<ValueIntMap>>(&data_)); }

// The pointer leads into this value's own box, so changes through it change the value. It is null
// for other types.
ValueList* Value::list() { return isList() ? std::get<Box<ValueList>>(data_).get() : nullptr; }
ValueMap* Value::map() { return isMap() ? std::get<Box<ValueMap>>(data_).get() : nullptr; }

int Value::asInt() const
{
    return std::visit(
        [](const auto& content) -> int {
            using Content = std::decay_t<decltype(content)>;
            // Separate from the other numbers because clampTo() uses std::cmp_greater, which
            // doesn't accept bool. Numbers beyond the range of int become its nearest limit:
            // 3000000000 gives 2147483647.
            if constexpr (std::is_same_v<Content, bool>)
                return content ? 1 : 0;
            else if constexpr (std::is_arithmetic_v<Content>)
                return clampTo<int>(content);
            else if constexpr (std::is_same_v<Content, std::string>)
                return toInt(content);
            else
                return 0;
        },
        data_);
}

double Value::asDouble() const
{
    return std::visit(
        [](const auto& content) -> double {
            using Content = std::decay_t<decltype(content)>;
            if constexpr (std::is_arithmetic_v<Content>)
                return double(content);
            else if constexpr (std::is_same_v<Content, std::string>)
                return toDouble(content);
            else
                return 0;
        },
        data_);
}

bool Value::asBool() const
{
    return std::visit(
        [](const auto& content) -> bool {
            using Content = std::decay_t<decltype(content)>;
            // Only three texts are false: the empty one, "0" and "false". Others such as "0.0" or
            // "False" are true.
            if constexpr (std::is_arithmetic_v<Content>)
                return content != 0;
            else if constexpr (std::is_same_v<Content, std::string>)
                return !content.empty() && content != "0" && content != "false";
            else
                return false;
        },
        data_);
}

std::string Value::asText() const
{
    return std::visit(
        [](const auto& content) -> std::string {
            using Content = std::decay_t<decltype(content)>;
            // bool and unsigned char are arithmetic as well, so their branches must come before
            // the general one.
            if constexpr (std::is_same_v<Content, bool>)
                return content ? "true" : "false";
            else if constexpr (std::is_same_v<Content, unsigned char>)
                return toText(int(content));
            else if constexpr (std::is_arithmetic_v<Content>)
                return toText(content);
            else if constexpr (std::is_same_v<Content, std::string>)
                return content;
            else
                return {};
        },
        data_);
}

bool Value::operator==(const Value& other) const
{
    // Values of different types are never equal, even if asText() gives the same for both. The
    // check must come first, because std::get throws if the other value holds another type.
    if (data_.index() != other.data_.index()) return false;
    return std::visit(
        [&other](const auto& content) {
            using Content = std::decay_t<decltype(content)>;
            const auto& otherContent = std::get<Content>(other.data_);
            // Boxes are compared by their containers and not by address, so a copy equals its
            // original.
            if constexpr (std::is_copy_constructible_v<Content>)
                return content == otherContent;
            else
                return *content == *otherContent;
        },
        data_);
}

}  // namespace engine
