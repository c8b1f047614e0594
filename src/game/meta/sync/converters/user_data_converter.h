#pragma once

#include "game/board/storage/serialize_helper.h"
#include "platform/cloud_save/data_converter.h"

namespace game {

// Between a feature and its record. A feature says how it is read and written, and adds one line to
// startup/runtime_generated_initializer.cpp. Write stores through the preferences alone and lets its failures
// out; the uploads that its setters ask for don't happen.
template <typename Record>
class UserDataConverter : public platform::imprinta::DataConverterBase {
public:
    using DataObjectBase = platform::imprinta::DataObjectBase;
    using DataObjects = platform::imprinta::DataObjects;

    std::string Key() const final { return Record::Kind; }
    // One that isn't ready holds back every sync and upload.
    bool IsReadyToSync() const override { return true; }
    void ClearDataBeforeSaveToClient(const DataObjects&) override {}

    std::unique_ptr<DataObjectBase> LoadFromClient(int) const final {
        auto record = std::make_unique<Record>();
        Read(*record);
        return record;
    }
    void SaveToClient(const DataObjectBase& data) final {
        if (const auto* const record = dynamic_cast<const Record*>(&data)) Write(*record);
    }
    std::unique_ptr<DataObjectBase> LoadFromJsonStr(const std::string& jsonStr) const final {
        if (jsonStr.empty()) return nullptr;
        const std::optional<Record> record = SerializeHelper::Deserialize<Record>(jsonStr);
        return record ? std::make_unique<Record>(*record) : nullptr;
    }

private:
    // From the feature into a new record, and back.
    virtual void Read(Record& record) const = 0;
    virtual void Write(const Record& record) = 0;
};

}  // namespace game
