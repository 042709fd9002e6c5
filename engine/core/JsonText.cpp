/*
 * Joins texts that are already JSON: words are converted in their own Part, and object() and
 * list() add only punctuation.
 */
#include "engine/core/JsonText.h"

#include "engine/core/Json.h"

namespace engine::json {

Part::Part(std::string_view words) : text_(text(Value(rapidjson::StringRef(words.data() ? words.data() : "", words.size())))) {}

Part object(const std::vector<Member>& members)
{
    Part whole;
    // An empty text means that no bracket is open yet. Names that occur twice are both written.
    for (const auto& [name, part] : members) whole.text_ += (whole.text_.empty() ? "{" : ",") + Part(name).text_ + ":" + part.text_;
    whole.text_ += whole.text_.empty() ? "{}" : "}";
    return whole;
}

Part list(const std::vector<Part>& items)
{
    Part whole;
    for (const Part& item : items) whole.text_ += (whole.text_.empty() ? "[" : ",") + item.text_;
    whole.text_ += whole.text_.empty() ? "[]" : "]";
    return whole;
}

}  // namespace engine::json
