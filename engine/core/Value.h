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
using ValueMap = std::map<std::string, Value, std::less<>>;  ///< walked in rising key order
using ValueIntMap = std::map<int, Value>;

/// A value that knows its kind. Long amounts travel as text: there is no 64-bit kind.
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
    Value& operator=(Value other) noexcept;  ///< also from a part of itself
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

    /// Exact access: the value only when it is of that very kind, else the fallback.
    unsigned char getByte(unsigned char fallback = 0) const { return exact(fallback); }
    int getInt(int fallback = 0) const { return exact(fallback); }
    unsigned getUnsigned(unsigned fallback = 0) const { return exact(fallback); }
    float getFloat(float fallback = 0) const { return exact(fallback); }
    double getDouble(double fallback = 0) const { return exact(fallback); }
    bool getBool(bool fallback = false) const { return exact(fallback); }
    std::string getText(std::string_view fallback = {}) const;
    const ValueList& getList() const;      ///< empty when it is no list
    const ValueMap& getMap() const;        ///< empty when it is no such map
    const ValueIntMap& getIntMap() const;  ///< empty when it is no such map

    ValueList* list();  ///< to change it in place; null when it is no list
    ValueMap* map();

    /// Loose access: converts between kinds, never fails.
    int asInt() const;
    double asDouble() const;
    bool asBool() const;
    std::string asText() const;

    bool operator==(const Value& other) const;  ///< same kind and equal content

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

/// The entry, or null. Never adds.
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
