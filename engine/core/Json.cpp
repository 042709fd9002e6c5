/*
 * Parses, queries and writes JSON on top of RapidJSON. parse first turns down unsuitable text,
 * then lets Builder pass the reader's events on to the document. The getters look a name up with
 * member and fall back if the type is wrong; as member answers a non-object with a shared null
 * value, lookups can be nested without checks.
 */
#include "engine/core/Json.h"

#include "engine/core/FromChars.h"

#include <rapidjson/memorystream.h>
#include <limits>

#include <cmath>

namespace engine::json {

namespace {

// The reader calls itself for each level, so the depth is limited to keep the stack from
// overflowing.
constexpr int kMostLevels = 200;

const Value& nothing()
{
    // Never deleted, so references to it stay valid even while static objects are destroyed at
    // exit.
    static const Value& value = *new Value;
    return value;
}

// Counts brackets outside texts without matching them, as the parser finds such mistakes itself.
// 200 levels pass, 201 do not.
bool isTooDeep(std::string_view text)
{
    int level = 0;
    bool inText = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (inText) {
            // Skips the escaped character, so that \" doesn't end the text.
            if (c == '\\')
                ++i;
            else if (c == '"')
                inText = false;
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

/// Builds a document, but converts the numbers itself: for long and tiny ones, the library's exact conversion reads outside its tables.
struct Builder {
    Document& document;

    // Receives a number as raw text. A type is accepted only if it uses up the whole text, so 1.5
    // fails as an integer after the 1 and becomes a double, while 18446744073709551615 fits the
    // unsigned type.
    bool RawNumber(const char* digits, rapidjson::SizeType length, bool)
    {
        const auto read = [=](auto& number) {
            const auto [end, error] = fromChars(digits, digits + length, number);
            return error == std::errc() && end == digits + length;
        };
        if (std::int64_t whole = 0; read(whole)) return Int64(whole);
        if (std::uint64_t large = 0; read(large)) return Uint64(large);
        double real = 0;  // stays 0 if the number is out of range
        read(real);
        return Double(real);
    }

    bool Null() { return document.Null(); }
    bool Bool(bool value) { return document.Bool(value); }
    bool Int(int value) { return document.Int(value); }
    bool Uint(unsigned value) { return document.Uint(value); }
    bool Int64(std::int64_t value) { return document.Int64(value); }
    bool Uint64(std::uint64_t value) { return document.Uint64(value); }
    bool Double(double value) { return document.Double(value); }
    bool String(const char* text, rapidjson::SizeType length, bool copy) { return document.String(text, length, copy); }
    bool Key(const char* text, rapidjson::SizeType length, bool copy) { return document.Key(text, length, copy); }
    bool StartObject() { return document.StartObject(); }
    bool EndObject(rapidjson::SizeType members) { return document.EndObject(members); }
    bool StartArray() { return document.StartArray(); }
    bool EndArray(rapidjson::SizeType items) { return document.EndArray(items); }
};

template <class T>
T getWhole(const Value& value, T fallback)
{
    if (value.IsInt64()) return std::in_range<T>(value.GetInt64()) ? T(value.GetInt64()) : fallback;
    if (!value.IsDouble()) return fallback;
    // The fraction is cut off before the range is checked, so 2.9 gives 2. The limit, 2^31 for
    // int, is exact as a double, which the largest 64-bit integer is not.
    const double cut = std::trunc(value.GetDouble());
    const double limit = std::ldexp(1.0, std::numeric_limits<T>::digits);  // the first number that doesn't fit
    return cut >= -limit && cut < limit ? T(cut) : fallback;
}

}  // namespace

Document parse(std::string_view text)
{
    Document document;
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    // The parser would take a zero byte for the end of the text.
    if (text.empty() || text.find('\0') != std::string_view::npos || isTooDeep(text)) return document;
    auto read = [text](Document& target) {
        rapidjson::MemoryStream stream(text.data(), text.size());
        Builder builder{target};
        // The flag makes the reader hand numbers to RawNumber instead of converting them.
        return !rapidjson::Reader().Parse<rapidjson::kParseNumbersAsStringsFlag>(stream, builder).IsError();
    };
    // Populate takes the result over only if the lambda returns true, so damaged text leaves the
    // document null.
    document.Populate(read);
    return document;
}

const Value& member(const Value& value, std::string_view name)
{
    if (!value.IsObject()) return nothing();
    // The key refers to the name without copying it. StringRef needs a pointer that isn't null,
    // which an empty string_view may lack. If a name occurs twice, the first one counts.
    const auto found = value.FindMember(Value(rapidjson::StringRef(name.data() ? name.data() : "", name.size())));
    return found == value.MemberEnd() ? nothing() : found->value;
}

std::span<const Value> items(const Value& value)
{
    if (!value.IsArray()) return {};
    // A view into the array, valid only until the array is changed or destroyed.
    return {value.Begin(), value.Size()};
}

bool hasMembers(const Value& value) { return value.IsObject() && !value.ObjectEmpty(); }

int getInt(const Value& value, std::string_view name, int fallback) { return getWhole(member(value, name), fallback); }
std::int64_t getInt64(const Value& value, std::string_view name, std::int64_t fallback) { return getWhole(member(value, name), fallback); }

double getDouble(const Value& value, std::string_view name, double fallback)
{
    const Value& found = member(value, name);
    // Whole numbers count too and are converted.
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

// The library's own copy would still point to texts that belong to the original.
Document copy(const Value& value) { return parse(text(value)); }

std::string text(const Value& value)
{
    Buffer buffer;
    Writer writer(buffer);
    value.Accept(writer);
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace engine::json
