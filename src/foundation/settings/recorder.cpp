/*
 * Turns entries into the form that IRecorder's Get asks for, and values into what a recorder
 * keeps. MemoryRecorder holds JSON values and converts on reading; PrefsRecorder converts both
 * ways, to fit the store's int, float and string setters. Get checks HasKey before Read and hands
 * what Read throws to LogMisfit, so a misfit may simply throw here.
 */
#include "foundation/settings/recorder.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/debugger.h"

#include <cmath>
#include <utility>

#include <fmt/format.h>

namespace foundation {

using engine::JsonKind;
using engine::JsonValue;

JsonValue MemoryRecorder::Read(const std::string& key, Form form) const {
    const JsonValue& value = records.at(key);
    // In the default rounding mode halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
    if (form == Form::Integer && value.Kind() == JsonKind::Real) return std::nearbyint(value.AsReal());
    if (form == Form::Text) return value.AsText();
    return form == Form::Flag ? value.AsBool() : value;
}

void MemoryRecorder::LogMisfit(const char* operation, const std::string& key, const std::type_info&,
                               const std::exception& error) const {
    Debugger::Verbose(fmt::format("MemoryRecorder.{}: Invalid Type: {}, {}", operation, key, error.what()));
}

JsonValue PrefsRecorder::Read(const std::string& key, Form form) const {
    // The key has to exist, for the result of Find is used without a test.
    const JsonValue stored =
        std::visit([](const auto& plain) { return JsonValue(plain); }, *Store().Find(key));
    switch (form) {
        case Form::Integer:
            return stored.AsInteger();
        case Form::Flag:
            return stored.AsInteger() == 1;
        case Form::Real:
            return stored.AsReal();
        case Form::Text:
            return stored.AsText();
        case Form::Json:
            // Write keeps JSON as text, so a text is parsed; an entry of another kind is already a
            // value.
            return stored.IsText() ? JsonValue::Parse(stored.AsText()) : stored;
        default:
            return stored;
    }
}

void PrefsRecorder::Write(const std::string& key, const JsonValue& value, Form form) {
    switch (form == Form::Any ? OwnForm(value) : form) {
        case Form::Integer:
            // The cast cuts nothing off: FormOf gives Integer only for an int, and OwnForm checks
            // the range.
            return Store().SetInt(key, static_cast<int>(value.AsInteger()));
        case Form::Flag:
            return Store().SetInt(key, value.AsBool() ? 1 : 0);
        case Form::Real:
            return Store().SetFloat(key, static_cast<float>(value.AsReal()));
        case Form::Text:
            return Store().SetString(key, value.AsText());
        default:
            return Store().SetString(key, value.ToText());
    }
}

IRecorder::Form PrefsRecorder::OwnForm(const JsonValue& value) {
    // An integer beyond int falls through to Json: 3000000000 is kept as text.
    if (value.Kind() == JsonKind::Integer && std::in_range<int>(value.AsInteger())) return Form::Integer;
    if (value.Kind() == JsonKind::Real) return Form::Real;
    return value.IsBool() ? Form::Flag : value.IsText() ? Form::Text : Form::Json;
}

void PrefsRecorder::LogMisfit(const char* operation, const std::string& key, const std::type_info& type,
                              const std::exception& error) const {
    Debugger::Verbose(fmt::format("PrefsRecorder.{}: Invalid Type. {} ({}: {})", operation,
                                  engine::NameOf(type), key, error.what()));
}

}  // namespace foundation
