/*
 * Writes and reads single parameters as records, behind the ISerializer interface, so that the
 * level converter can work without knowing the stored form.
 */
#pragma once

#include "board/level/convert/serializer.h"

namespace board {

// The parameters of binary levels.
class RecordSerializer final : public ISerializer {
public:
    std::string Serialize(Parameter& parameter, ContentConverter& converter) const override;
    std::unique_ptr<Parameter> Deserialize(std::string_view stored, const std::type_info& type,
                                           ContentConverter& converter) const override;
};

}  // namespace board
