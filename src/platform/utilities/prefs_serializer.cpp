/*
 * Wraps a value and its type's name in JSON and then Base64, and on reading hands the value out
 * only if the name matches. One selector, shared through a singleton, lets unmarked records pass;
 * until HandleNonSerializable has run there is none, and HandledName throws for them.
 */
#include "platform/utilities/prefs_serializer.h"

#include "engine/core/encoding/crypto.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/utilities/string_ext.h"

namespace platform {
namespace {

struct SerializerState : foundation::Singleton<SerializerState> {
    std::optional<NonSerialiazableTypeSurrogateSelector> selector;
};

}  // namespace

void PrefsSerializer::HandleNonSerializable() {
    // A repeated call builds the selector afresh and drops any chain it held.
    SerializerState::Instance().selector.emplace();
}

const PrefsSerializer::Selector* PrefsSerializer::CurrentSelector() {
    const auto& selector = SerializerState::Instance().selector;
    return selector ? &*selector : nullptr;
}

std::string PrefsSerializer::Pack(const std::string& type, engine::JsonValue value) {
    const engine::JsonValue whole = engine::JsonObject{{"type", type}, {"value", std::move(value)}};
    return engine::ToBase64(whole.ToText());
}

engine::JsonValue PrefsSerializer::Unpack(const std::string& type, const std::string& serialized) {
    const engine::JsonValue whole = engine::JsonValue::Parse(BytesOfBase64(serialized));
    const std::string& stored = whole["type"].AsText();
    // Checked before the value is touched, so a text saved for one type is not read as another
    // with similar fields.
    if (stored != type) throw std::invalid_argument("expected " + type + ", found " + stored);
    return whole["value"];
}

}  // namespace platform
