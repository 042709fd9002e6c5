#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Value;
using ValueList = std::vector<Value>;
using ValueMap = std::map<std::string, Value, std::less<>>;  ///< sorted by key
using ValueIntMap = std::map<int, Value>;

/// A value of one of several types. There is no 64-bit type, so large amounts are texts.
class Value {
public:
    Value() = default;
    Value(unsigned char value) : data_(value) {}
    Value(int value) : data_(value) {}
    Value(unsigned value) : data_(value) {}
    Value(float value) : data_(value) {}
    Value(double value) : data_(value) {}
    Value(bool value) : data_(value) {}
    Value(const char* text) : data_(std::string(text ? text : "")) {}
    Value(std::string_view text) : data_(std::string(text)) {}
    Value(std::string text) : data_(std::move(text)) {}
    Value(ValueList list);
    Value(ValueMap map);
    Value(ValueIntMap map);
    Value(long) = delete;
    Value(long long) = delete;
    Value(unsigned long) = delete;
    Value(unsigned long long) = delete;
    template <class T>
    Value(const T* pointer) = delete;

    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(Value other) noexcept;  ///< may be a part of this value
    ~Value();

    bool isNone() const { return std::holds_alternative<std::monostate>(data_); }
    bool isByte() const { return std::holds_alternative<unsigned char>(data_); }
    bool isInt() const { return std::holds_alternative<int>(data_); }
    bool isUnsigned() const { return std::holds_alternative<unsigned>(data_); }
    bool isFloat() const { return std::holds_alternative<float>(data_); }
    bool isDouble() const { return std::holds_alternative<double>(data_); }
    bool isBool() const { return std::holds_alternative<bool>(data_); }
    bool isText() const { return std::holds_alternative<std::string>(data_); }
    bool isList() const { return std::holds_alternative<Box<ValueList>>(data_); }
    bool isMap() const { return std::holds_alternative<Box<ValueMap>>(data_); }
    bool isIntMap() const { return std::holds_alternative<Box<ValueIntMap>>(data_); }

    /// Exact access: the value if it has exactly that type, otherwise the fallback.
    unsigned char getByte(unsigned char fallback = 0) const { return exact(fallback); }
    int getInt(int fallback = 0) const { return exact(fallback); }
    unsigned getUnsigned(unsigned fallback = 0) const { return exact(fallback); }
    float getFloat(float fallback = 0) const { return exact(fallback); }
    double getDouble(double fallback = 0) const { return exact(fallback); }
    bool getBool(bool fallback = false) const { return exact(fallback); }
    std::string getText(std::string_view fallback = {}) const;
    const ValueList& getList() const;      ///< empty if it isn't a list
    const ValueMap& getMap() const;        ///< empty if it isn't such a map
    const ValueIntMap& getIntMap() const;  ///< empty if it isn't such a map

    ValueList* list();  ///< for changes; null if it isn't a list
    ValueMap* map();

    /// Loose access: converts between types, and never fails.
    int asInt() const;
    double asDouble() const;
    bool asBool() const;
    std::string asText() const;

    bool operator==(const Value& other) const;  ///< same type and equal content

private:
    template <class T>
    using Box = std::unique_ptr<T>;
    template <class T>
    T exact(T fallback) const
    {
        const T* value = std::get_if<T>(&data_);
        return value ? *value : fallback;
    }

    std::variant<std::monostate, unsigned char, int, unsigned, float, double, bool, std::string, Box<ValueList>, Box<ValueMap>,
                 Box<ValueIntMap>>
        data_;
};

/// The entry, or null. Never adds one.
inline const Value* find(const ValueMap& map, std::string_view key)
{
    const auto entry = map.find(key);
    return entry == map.end() ? nullptr : &entry->second;
}
inline Value* find(ValueMap& map, std::string_view key)
{
    const auto entry = map.find(key);
    return entry == map.end() ? nullptr : &entry->second;
}

}  // namespace engine
