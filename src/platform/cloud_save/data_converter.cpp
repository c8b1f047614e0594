#include "platform/cloud_save/data_converter.h"

#include "foundation/diagnostics/assertion.h"

#include <stdexcept>

#include <fmt/format.h>

namespace platform::imprinta {

void DataConverterBase::ApplyKeyAndIndexToData(DataObjectBase& data, int index) const {
    data.key = index == DataObjectBase::single ? Key() : fmt::format("{}@{}", Key(), index);
    data.converterKey = Key();
    data.index = index;
}

std::unique_ptr<DataObjectBase> DataConverterBase::LoadFromClientWithSetAdditionalInfo(int index) const {
    return Label(LoadFromClient(index), index);
}

std::unique_ptr<DataObjectBase> DataConverterBase::LoadFromJsonStrWithSetAdditionalInfo(
    const std::string& jsonStr, int index) const {
    foundation::Assertion::Check(
        !jsonStr.empty(),
        "DataConverterBase.LoadFromJsonStrWithSetAdditionalInfo jsonStr instance is null or empty");
    return Label(LoadFromJsonStr(jsonStr), index);
}

std::unique_ptr<DataObjectBase> DataConverterBase::Label(std::unique_ptr<DataObjectBase> data,
                                                         int index) const {
    if (!data) throw std::runtime_error("the converter of " + Key() + " gave no record");
    ApplyKeyAndIndexToData(*data, index);
    return data;
}

}  // namespace platform::imprinta
