#include "platform/cloud_save/target_keys.h"

#include "engine/core/json/json_value.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform::imprinta {
namespace {

using engine::JsonValue;
using foundation::QorviLogger;

// A list stands for names and values in turn.
const JsonValue* FindAtTop(const JsonValue& document, const std::string& name) {
    if (!document.IsArray()) return document.Find(name);
    const JsonValue* found = nullptr;
    const engine::JsonArray& items = document.Items();
    for (size_t i = 0; i + 1 < items.size(); i += 2) {
        if ((items[i].IsText() ? items[i].AsText() : items[i].ToText()) == name) found = &items[i + 1];
    }
    return found;
}

void FindAtAnyDepth(const JsonValue& node, const std::string& name, const JsonValue*& found) {
    if (node.IsArray()) {
        for (const JsonValue& item : node.Items())
            FindAtAnyDepth(item, name, found);
    } else if (node.IsObject()) {
        for (const auto& [candidate, member] : node.Members()) {
            if (candidate == name && std::exchange(found, &member))
                throw std::runtime_error(name + " occurs more than once");
            FindAtAnyDepth(member, name, found);
        }
    }
}

const JsonValue* FindField(const JsonValue& document, const std::string& name) {
    const JsonValue* found = FindAtTop(document, name);
    if (!found) FindAtAnyDepth(document, name, found);
    return found;
}

// Unlike JsonValue's own equality: 1 is 1.0, and the order of members doesn't count.
bool AreAlike(const JsonValue& a, const JsonValue& b) {
    if (a.Kind() != b.Kind()) return a.IsNumber() && b.IsNumber() && a.AsReal() == b.AsReal();
    if (a.IsArray()) return std::ranges::equal(a.Items(), b.Items(), AreAlike);
    if (!a.IsObject()) return a == b;
    return a.Members().size() == b.Members().size() &&
           std::ranges::all_of(a.Members(), [&](const auto& member) {
               const JsonValue* const other = b.Find(member.first);
               return other && AreAlike(member.second, *other);
           });
}

bool AgreeInField(const std::string& name, const JsonValue& clientRecord, const JsonValue& serverRecord) {
    const JsonValue* const client = FindField(clientRecord, name);
    const JsonValue* const server = FindField(serverRecord, name);
    const std::string clientText = client ? client->ToText() : "";
    const std::string serverText = server ? server->ToText() : "";
    if (!client || !server)
        QorviLogger::Log(fmt::format("{} 없음. client = {}, server = {}", name, clientText, serverText));
    const bool agree = client && server ? AreAlike(*client, *server) : client == server;
    QorviLogger::Log(fmt::format(" {} {}.  client = {} , server = {}", name, agree ? "같음" : "다름",
                                 clientText, serverText));
    return agree;
}

}  // namespace

bool IsEqual(const TargetKeys& target, const DataObjects& clientData, const DataObjects& serverData) {
    try {
        for (const auto& [key, names] : target) {
            if (!clientData.contains(key) || !serverData.contains(key)) return false;
            if (names.empty()) continue;
            const JsonValue client = JsonValue::Parse(clientData.at(key)->ToJsonStr());
            const JsonValue server = JsonValue::Parse(serverData.at(key)->ToJsonStr());
            for (const std::string& name : names) {
                if (!AgreeInField(name, client, server)) return false;
            }
        }
        return true;
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(std::string("IsEqual Exception: ") + error.what());
        return false;
    }
}

}  // namespace platform::imprinta
