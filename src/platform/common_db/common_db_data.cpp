/*
 * Keeps three maps of values and, beside each, the set of keys changed since the last clearing. A
 * request for the service is built from both: the set names the keys, and the map gives their
 * present values.
 */
#include "platform/common_db/common_db_data.h"

namespace platform::common_db {

template <typename Value>
SharedMap<Value> CommonDBData::Values<Value>::FilterDataMap() const {
    // A map of its own, so that later changes to the record don't alter the request. With a = 1
    // and b = 2 in the data and only b marked, it holds just b = 2. A marked key that the data
    // lack is left out.
    const auto changed = std::make_shared<Map>();
    for (const std::string& key : dirtyKey) {
        if (const auto found = data->find(key); found != data->end()) changed->insert(*found);
    }
    return changed;
}

// Only the keys come back, not the values sent. If a went out as 1 and has become 5 since, the
// next request carries 5.
template <typename Value>
void CommonDBData::Values<Value>::RestoreDirty(const SharedMap<Value>& sent) {
    if (!sent) return;
    for (const auto& [key, value] : *sent)
        dirtyKey.insert(key);
}

// Any of the maps may be null; Values then puts an empty one in its place, so the other methods
// can use it without asking.
CommonDBData CommonDBData::Create(SharedMap<int> intData, SharedMap<float> floatData,
                                  SharedMap<std::string> stringData) {
    CommonDBData record;
    record.ints = Values<int>(std::move(intData));
    record.floats = Values<float>(std::move(floatData));
    record.strings = Values<std::string>(std::move(stringData));
    return record;
}

void CommonDBData::Replace(const std::optional<Common>& common) {
    *this = common ? Create(common->intDataMap, common->floatDataMap, common->stringDataMap) : CommonDBData();
}

bool CommonDBData::HasKey(const std::string& key) const {
    return strings.data->contains(key) || ints.data->contains(key) || floats.data->contains(key);
}

void CommonDBData::Fields(engine::JsonFields& fields) {
    fields("intData", *ints.data);
    fields("floatData", *floats.data);
    fields("stringData", *strings.data);
}

UpdateRequest CommonDBData::GetUpdateRequestFromDirty() const {
    return {{ints.FilterDataMap(), floats.FilterDataMap(), strings.FilterDataMap()}};
}

void CommonDBData::ClearDirty() {
    ints.dirtyKey.clear();
    floats.dirtyKey.clear();
    strings.dirtyKey.clear();
}

void CommonDBData::RestoreDirty(const UpdateRequest& request) {
    ints.RestoreDirty(request.intDataMap);
    floats.RestoreDirty(request.floatDataMap);
    strings.RestoreDirty(request.stringDataMap);
}

}  // namespace platform::common_db
