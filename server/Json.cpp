/*
 * Stores a JSON value in a variant and converts it from and to text with RapidJSON. Parsing builds
 * a RapidJSON document first and then copies it into nested Json values; writing walks these
 * values recursively. Reading never changes a value and falls back to a default or a shared null,
 * so lookups can be chained. The writing accessors instead turn a value of another type into the
 * object or list they need, which discards what it held.
 */
#include "server/Json.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace server {
namespace {

// Copying is recursive, so this bounds the stack that a deeply nested text can use. What lies
// deeper becomes null, and the rest is kept.
constexpr int kDeepest = 200;

Json copy(const rapidjson::Value& value, int depth = 0)
{
    if (depth > kDeepest) return {};
    if (value.IsBool()) return value.GetBool();
    // Whole numbers beyond the signed 64-bit range fail this test and become doubles, as does 1e3.
    // The order matters, because IsNumber also accepts the integers.
    if (value.IsInt64()) return value.GetInt64();
    if (value.IsNumber()) return value.GetDouble();
    if (value.IsString()) return std::string(value.GetString(), value.GetStringLength());
    if (value.IsArray()) {
        Json list = Json::list();
        for (const auto& item : value.GetArray()) list.add(copy(item, depth + 1));
        return list;
    }
    if (value.IsObject()) {
        Json object = Json::object();
        // If a name occurs twice, the last member wins.
        for (const auto& member : value.GetObject())
            object[std::string_view(member.name.GetString(), member.name.GetStringLength())] = copy(member.value, depth + 1);
        return object;
    }
    return {};
}

}  // namespace

Json::Json() = default;
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json::~Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(bool flag) : value_(flag) {}
Json::Json(std::int64_t number) : value_(number) {}
Json::Json(double number) : value_(number) {}
// Without this overload, a literal would become a bool, since that conversion is preferred to one
// through std::string. The pointer must not be null.
Json::Json(const char* text) : value_(std::string(text)) {}
Json::Json(std::string text) : value_(std::move(text)) {}

Json::Json(std::initializer_list<std::pair<std::string_view, Json>> members) : value_(Members())
{
    for (const auto& [name, member] : members) (*this)[name] = member;
}

// The argument is a complete copy or a moved value before the old content goes, so a value can be
// replaced by one of its own members.
Json& Json::operator=(Json other) noexcept
{
    value_ = std::move(other.value_);
    return *this;
}

// The types must match, too: the whole number 1 and the real 1.0 are different.
bool Json::operator==(const Json& other) const { return value_ == other.value_; }

Json Json::list() { return list(Items()); }
Json Json::list(std::initializer_list<Json> items) { return list(Items(items)); }

Json Json::list(Items items)
{
    Json list;
    list.value_ = std::move(items);
    return list;
}

Json Json::object()
{
    Json object;
    object.value_ = Members();
    return object;
}

Json Json::parse(std::string_view text)
{
    rapidjson::Document document;
    // The iterative parser keeps its own stack on the heap, so deep nesting can't exhaust the
    // thread's stack before copy applies its limit.
    document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    return document.HasParseError() ? Json() : copy(document);
}

std::string Json::text() const
{
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    // A lambda can't name itself, so it receives itself as self for the recursion. Members come
    // out sorted by name, as the map holds them, and not in the order they were added.
    const auto visit = [&](const auto& self, const Json& json) -> void {
        if (const auto* items = std::get_if<Items>(&json.value_)) {
            writer.StartArray();
            for (const Json& item : *items) self(self, item);
            writer.EndArray();
        } else if (const auto* members = std::get_if<Members>(&json.value_)) {
            writer.StartObject();
            for (const auto& [name, member] : *members) {
                writer.Key(name.data(), static_cast<unsigned>(name.size()));
                self(self, member);
            }
            writer.EndObject();
        } else if (const auto* string = std::get_if<std::string>(&json.value_)) {
            writer.String(string->data(), static_cast<unsigned>(string->size()));
        } else if (const auto* real = std::get_if<double>(&json.value_)) {
            // JSON has no infinity or NaN, and RapidJSON would refuse to write them and leave a
            // gap in the text.
            writer.Double(std::isfinite(*real) ? *real : 0);
        } else if (const auto* whole = std::get_if<std::int64_t>(&json.value_)) {
            writer.Int64(*whole);
        } else if (const auto* flag = std::get_if<bool>(&json.value_)) {
            writer.Bool(*flag);
        } else {
            writer.Null();
        }
    };
    visit(visit, *this);
    return {buffer.GetString(), buffer.GetSize()};
}

std::int64_t Json::number(std::int64_t fallback) const
{
    if (const auto* whole = std::get_if<std::int64_t>(&value_)) return *whole;
    // Fractions are cut towards zero, so 2.9 gives 2 and -2.9 gives -2. The limit lies just below
    // the largest 64-bit number, about 9.22e18, as casting a larger real is undefined. NaN fails
    // the comparison and gives the fallback.
    if (const auto* real = std::get_if<double>(&value_)) return std::abs(*real) < 9e18 ? static_cast<std::int64_t>(*real) : fallback;
    return fallback;
}

double Json::real(double fallback) const
{
    if (const auto* real = std::get_if<double>(&value_)) return *real;
    if (const auto* whole = std::get_if<std::int64_t>(&value_)) return static_cast<double>(*whole);
    const auto* written = std::get_if<std::string>(&value_);
    if (!written) return fallback;
    char* end = nullptr;
    const double real = std::strtod(written->c_str(), &end);
    // If strtod used no character, there was no number. It ignores what follows one, so "1.5x"
    // gives 1.5. "1e400" overflows to infinity and is clamped to 1e308, which can still be written
    // as JSON.
    return end == written->c_str() || std::isnan(real) ? fallback : std::clamp(real, -1e308, 1e308);
}

bool Json::flag(bool fallback) const
{
    const auto* flag = std::get_if<bool>(&value_);
    return flag ? *flag : fallback;
}

std::string Json::string(std::string_view fallback) const
{
    const auto* text = std::get_if<std::string>(&value_);
    return text ? *text : std::string(fallback);
}

const Json& Json::get(std::string_view name) const
{
    static const Json nothing;
    const auto& all = members();
    const auto found = all.find(name);
    return found != all.end() ? found->second : nothing;
}

Json& Json::operator[](std::string_view name)
{
    if (!std::holds_alternative<Members>(value_)) value_ = Members();
    auto& members = std::get<Members>(value_);
    const auto found = members.find(name);
    // The name is copied into a string only when the member is new. The reference stays good while
    // other members are added.
    return found != members.end() ? found->second : members[std::string(name)];
}

void Json::erase(std::string_view name)
{
    if (auto* members = std::get_if<Members>(&value_)) {
        const auto found = members->find(name);
        if (found != members->end()) members->erase(found);
    }
}

const Json::Members& Json::members() const
{
    static const Members nothing;
    const auto* members = std::get_if<Members>(&value_);
    return members ? *members : nothing;
}

// The reference holds only until the list grows again, because the items may then move.
Json& Json::add(Json item) { return items().emplace_back(std::move(item)); }

Json::Items& Json::items()
{
    if (!std::holds_alternative<Items>(value_)) value_ = Items();
    return std::get<Items>(value_);
}

const Json::Items& Json::items() const
{
    static const Items nothing;
    const auto* items = std::get_if<Items>(&value_);
    return items ? *items : nothing;
}

}  // namespace server
