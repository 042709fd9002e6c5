#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace server {

/// A JSON value that is easy to build and to keep: Json{{"Id", 7}, {"Names", Json::list({"a", "b"})}}.
/// What is missing or of another kind reads as null, 0 or "".
class Json {
public:
    using Items = std::vector<Json>;
    using Members = std::map<std::string, Json, std::less<>>;

    Json() = default;
    Json(std::nullptr_t) {}
    Json(bool flag) : value_(flag) {}
    template <class T, class = std::enable_if_t<std::is_integral_v<T> || std::is_enum_v<T>>> Json(T number) : value_(static_cast<std::int64_t>(number)) {}
    Json(double number) : value_(number) {}
    Json(const char* text) : value_(std::string(text)) {}
    Json(std::string text) : value_(std::move(text)) {}
    Json(std::initializer_list<std::pair<const std::string, Json>> members) : value_(Members(members)) {}
    static Json list(Items items = {}) { return Json(Value(std::move(items))); }
    static Json object() { return Json(Value(Members())); }

    static Json parse(std::string_view text);   ///< null when the text is damaged
    std::string text() const;                   ///< as JSON, without blanks

    bool isNull() const { return std::holds_alternative<std::monostate>(value_); }
    std::int64_t number(std::int64_t fallback = 0) const;
    double real(double fallback = 0) const;
    bool flag(bool fallback = false) const;
    std::string string(std::string_view fallback = {}) const;

    const Json& get(std::string_view name) const;              ///< a member, or null
    Json& operator[](std::string_view name);                   ///< adds the member; what was no object becomes one
    Json& operator[](const char* name) { return (*this)[std::string_view(name)]; }
    Json& operator[](std::int64_t id) { return (*this)[std::to_string(id)]; }
    void erase(std::string_view name);
    const Members& members() const;

    Json& add(Json item);                                      ///< at the end; what was no list becomes one
    Items& items();
    const Items& items() const;

    bool operator==(const Json&) const = default;

private:
    using Value = std::variant<std::monostate, bool, std::int64_t, double, std::string, Items, Members>;
    explicit Json(Value value) : value_(std::move(value)) {}

    Value value_;
};

}  // namespace server
