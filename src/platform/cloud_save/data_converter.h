#pragma once

#include "engine/core/ordered_map.h"

#include <memory>
#include <string>
#include <vector>

namespace platform::imprinta {

// One synced record: a copy of what a feature holds.
class DataObjectBase {
public:
    // The index of a kind's only record.
    static constexpr int single = -1;

    virtual ~DataObjectBase() = default;
    virtual std::string ToJsonStr() const = 0;

    // "playdata", or with an index "playdata@3".
    const std::string& Key() const { return key; }
    const std::string& ConverterKey() const { return converterKey; }
    int Index() const { return index; }

private:
    friend class DataConverterBase;

    std::string key;
    std::string converterKey;
    int index = single;
};

// By the records' keys.
using DataObjects = engine::OrderedMap<std::string, std::shared_ptr<const DataObjectBase>>;

// Turns one kind of the device's state into records and back. It tells of a failure by throwing, and never
// swallows one in SaveToClient: a restore is taken back only when it is heard to fail.
class DataConverterBase {
public:
    virtual ~DataConverterBase() = default;

    virtual std::string Key() const = 0;
    // The state's owner has loaded it.
    virtual bool IsReadyToSync() const = 0;
    virtual std::unique_ptr<DataObjectBase> LoadFromClient(int index) const = 0;
    // Every converter is called, with all incoming records, before the first of them is written.
    virtual void ClearDataBeforeSaveToClient(const DataObjects& serverDataObjects) = 0;
    virtual void SaveToClient(const DataObjectBase& data) = 0;
    // Whatever SaveToClient couldn't take is refused here.
    virtual std::unique_ptr<DataObjectBase> LoadFromJsonStr(const std::string& jsonStr) const = 0;
    virtual std::vector<int> GetAllClientDataIndices() const { return {DataObjectBase::single}; }

    void ApplyKeyAndIndexToData(DataObjectBase& data, int index) const;
    // These two give a record or throw.
    std::unique_ptr<DataObjectBase> LoadFromClientWithSetAdditionalInfo(int index) const;
    std::unique_ptr<DataObjectBase> LoadFromJsonStrWithSetAdditionalInfo(const std::string& jsonStr,
                                                                         int index) const;

private:
    std::unique_ptr<DataObjectBase> Label(std::unique_ptr<DataObjectBase> data, int index) const;
};

}  // namespace platform::imprinta
