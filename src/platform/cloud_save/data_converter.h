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
    // Differs only when the record has changed: the text may also tell when it was read.
    virtual std::string Content() const { return ToJsonStr(); }
    // What of it only the player changes: a device on which all of this is as it was has nothing to lose.
    virtual std::string PlayedPart() const { return Content(); }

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
    // False while the phone can't tell the state, as that of a competition without its service. The cloud
    // then keeps the record that it has.
    virtual bool IsKnown() const { return true; }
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
