/*
 * Answers store checks from the configuration table, not from the running device.
 */
#include "platform/configuration/application_util.h"

#include "platform/core/platform_context.h"

namespace platform {

bool ApplicationUtil::Is(StoreType store) {
    return PlatformContext::StoreType() == store;
}

}  // namespace platform
