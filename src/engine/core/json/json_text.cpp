#include "engine/core/json/json_value.h"

#include <cmath>
#include <utility>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using LibraryJson = nlohmann::ordered_json;

// Values are copied and destroyed by recursion, so a stranger's text must not choose the depth.
constexpr size_t deepestJson = 64;
// Nor how much memory and time it takes: "[],[]," packs into nothing, and each pair costs a hundred bytes.
// The longest lists of the game have a tenth of this.
constexpr size_t mostJsonValues = 250'000;

// Builds the value while the library reads.
class JsonBuilder final : public nlohmann::json_sax<LibraryJson> {
public:
    JsonValue TakeValue() { return std::move(root); }

    bool null() override { return Take({}); }
    bool boolean(bool value) override { return Take(value); }
    bool number_integer(int64_t value) override { return Take(value); }
    bool number_unsigned(uint64_t value) override {
        return std::in_range<int64_t>(value) ? Take(value) : Take(static_cast<double>(value));
    }
    bool number_float(double value, const std::string&) override { return Take(value); }
    bool string(std::string& value) override { return Take(std::move(value)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(size_t) override { return Open(JsonObject()); }
    bool key(std::string& name) override {
        member = &wholes.back()->Set(name, {});
        return true;
    }
    bool end_object() override { return Close(); }
    bool start_array(size_t) override { return Open(JsonArray()); }
    bool end_array() override { return Close(); }

    bool parse_error(size_t, const std::string&, const LibraryJson::exception& error) override {
        std::string_view message = error.what();
        message.remove_prefix(message.find("] ") + 2);
        throw JsonError(std::string(message.substr(0, message.find("; last read"))));
    }

private:
    bool Take(JsonValue value) {
        Put(std::move(value));
        return true;
    }
    bool Open(JsonValue empty) {
        if (wholes.size() == deepestJson)
            throw JsonError(fmt::format("nested more than {} deep", deepestJson));
        wholes.push_back(&Put(std::move(empty)));
        return true;
    }
    bool Close() {
        wholes.pop_back();
        return true;
    }
    JsonValue& Put(JsonValue value) {
        if (++count > mostJsonValues) throw JsonError(fmt::format("more than {} values", mostJsonValues));
        if (wholes.empty()) return root = std::move(value);
        if (wholes.back()->IsArray()) return wholes.back()->Add(std::move(value));
        return *member = std::move(value);
    }

    JsonValue root;
    std::vector<JsonValue*> wholes;  // the lists and objects that are still open, the outermost first
    JsonValue* member = nullptr;     // has its name, and waits for its value
    size_t count = 0;
};

// JSON has no numbers for what is not finite.
LibraryJson RealToLibrary(double number) {
    if (std::isfinite(number)) return number;
    return std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
}

LibraryJson ToLibrary(const JsonValue& value) {
    LibraryJson whole;
    switch (value.Kind()) {
        case JsonKind::Null:
            break;
        case JsonKind::Bool:
            return value.AsBool();
        case JsonKind::Integer:
            return value.AsInteger();
        case JsonKind::Real:
            return RealToLibrary(value.AsReal());
        case JsonKind::Text:
            return value.AsText();
        case JsonKind::Array:
            whole = LibraryJson::array();
            for (const JsonValue& item : value.Items())
                whole.push_back(ToLibrary(item));
            break;
        case JsonKind::Object:
            whole = LibraryJson::object();
            // Not by name, which the library would look for among the earlier ones.
            for (const auto& [name, member] : value.Members())
                whole.get_ref<LibraryJson::object_t&>().emplace_back(name, ToLibrary(member));
    }
    return whole;
}

}  // namespace

JsonValue JsonValue::Parse(std::string_view text) {
    JsonBuilder builder;
    LibraryJson::sax_parse(text, &builder);
    return builder.TakeValue();
}

std::string JsonValue::ToText(JsonLayout layout) const {
    return ToLibrary(*this).dump(layout == JsonLayout::Indented ? 2 : -1, ' ', false,
                                 LibraryJson::error_handler_t::replace);
}

}  // namespace engine
