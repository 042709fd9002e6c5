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

/// A JSON value that is easy to build and store: Json{{"Id", 7}, {"Names", Json::list({"a", "b"})}}.
/// Reading a value that is missing or of another type gives null, 0 or "".
class Json {
public:
    using Items = std::vector<Json>;
    using Members = std::map<std::string, Json, std::less<>>;

    // Not inline, or every route would compile them again.
    Json();
    Json(const Json& other);
    Json(Json&& other) noexcept;
    Json& operator=(Json other) noexcept;  ///< may be a part of this value
    ~Json();

    Json(std::nullptr_t);
    Json(bool flag);
    Json(std::int64_t number);
    template <class T, class = std::enable_if_t<std::is_integral_v<T> || std::is_enum_v<T>>>
    Json(T number) : Json(std::int64_t(number))
    {
    }
    Json(double number);
    Json(const char* text);
    Json(std::string text);
    Json(std::initializer_list<std::pair<std::string_view, Json>> members);
    static Json list();
    static Json list(Items items);
    static Json list(std::initializer_list<Json> items);
    static Json object();

    static Json parse(std::string_view text);  ///< null if the text is damaged
    std::string text() const;                  ///< as JSON, without spaces

    bool isNull() const { return std::holds_alternative<std::monostate>(value_); }
    std::int64_t number(std::int64_t fallback = 0) const;
    double real(double fallback = 0) const;  ///< also reads texts, as which large numbers and fractions in tables are stored. At most 1e308
    bool flag(bool fallback = false) const;
    std::string string(std::string_view fallback = {}) const;

    const Json& get(std::string_view name) const;  ///< a member, or null
    const Json& get(std::int64_t id) const { return get(std::to_string(id)); }
    std::int64_t numberAt(std::string_view name) const { return get(name).number(); }
    Json& operator[](std::string_view name);  ///< adds the member if it is missing; anything but an object becomes one
    Json& operator[](const char* name) { return (*this)[std::string_view(name)]; }
    Json& operator[](std::int64_t id) { return (*this)[std::to_string(id)]; }
    void erase(std::string_view name);
    const Members& members() const;

    Json& add(Json item);  ///< at the end; anything but a list becomes one
    Items& items();
    const Items& items() const;

    bool operator==(const Json& other) const;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, Items, Members> value_;
};

}  // namespace server
