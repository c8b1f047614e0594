/*
 * Joins the parameter registry to the record codec. The registry is given RecordForm as its format
 * and calls back into it with the concrete parameter type, so neither method here has to know the
 * types.
 */
#include "board/level/binary/record_serializer.h"

#include "board/level/convert/parameter_registry.h"
#include "board/level/recordcodec/record_reader.h"
#include "board/level/recordcodec/record_writer.h"
#include "engine/core/console.h"
#include "engine/core/stack_trace.h"

namespace board {

namespace {

struct RecordForm {
    template <typename T>
    static std::string Write(T& parameter, ContentConverter& converter) {
        // The converter goes along for parameters that hold entities, which it has to convert in
        // their turn.
        return EncodeRecord(parameter, &converter);
    }
    template <typename T>
    static T Read(std::string_view stored, ContentConverter& converter) {
        return DecodeRecord<T>(stored, &converter);
    }
};

}  // namespace

std::string RecordSerializer::Serialize(Parameter& parameter, ContentConverter& converter) const {
    try {
        return ParameterRegistry<RecordForm>::Write(parameter, converter);
    } catch (const std::exception&) {
        // Logged here because the parameter's type is at hand; the bare throw then passes the same
        // exception on.
        engine::Console::Write(engine::ConsoleEntry::Error,
                               fmt::format("RecordSerializer.Serialize Exception Catched: {}",
                                           engine::NameOf(typeid(parameter))));
        throw;
    }
}

std::unique_ptr<Parameter> RecordSerializer::Deserialize(std::string_view stored, const std::type_info& type,
                                                         ContentConverter& converter) const {
    // No log on this side: ContentConverter::ReadParameter reports format errors together with the
    // stored data.
    return ParameterRegistry<RecordForm>::Read(stored, type, converter);
}

}  // namespace board
