#include "board/level/binary/record_serializer.h"

#include "board/level/convert/parameter_registry.h"
#include "board/level/recordcodec/record_reader.h"
#include "board/level/recordcodec/record_writer.h"

namespace board {

namespace {

struct RecordForm {
    template <typename T>
    static std::string Write(T& parameter, ContentConverter& converter) {
        return EncodeRecord(parameter, &converter);
    }
    template <typename T>
    static T Read(std::string_view stored, ContentConverter& converter) {
        return DecodeRecord<T>(stored, &converter);
    }
};

}  // namespace

std::string RecordSerializer::Serialize(Parameter& parameter, ContentConverter& converter) const {
    return ParameterRegistry<RecordForm>::Write(parameter, converter);
}

std::unique_ptr<Parameter> RecordSerializer::Deserialize(std::string_view stored, const std::type_info& type,
                                                         ContentConverter& converter) const {
    return ParameterRegistry<RecordForm>::Read(stored, type, converter);
}

}  // namespace board
