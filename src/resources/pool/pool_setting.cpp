/*
 * Loads the pools' table from its text asset and parses the JSON into a PoolSetting, whose Fields
 * methods name the keys.
 */
#include "resources/pool/pool_setting.h"

#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/guard.h"

namespace resources {

void PoolSetting::WarmUpInfo::Fields(engine::JsonFields& fields) {
    fields.Required("itemName", itemName);
    fields.Required("count", count);
}

void PoolSetting::Fields(engine::JsonFields& fields) {
    fields("templates", templates);
    fields("warmUpInfos", warmUpInfos);
}

PoolSetting PoolSetting::Load() {
    const auto text = engine::Resources::LoadText(AssetName);
    // The early return also protects the dereference below: text is an empty optional when there
    // is no asset, and the caller then gets no templates and no warm-ups.
    if (!foundation::Assertion::Check(text.has_value(),
                                      std::string("the table of the pools is missing: ") + AssetName))
        return {};
    return foundation::Guard(AssetName, [&] { return engine::FromJsonText<PoolSetting>(*text); });
}

}  // namespace resources
