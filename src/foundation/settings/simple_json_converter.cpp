/*
 * Keeps the one serializer that SimpleJsonConverter's conversions go through, and installs the
 * package's own when one is needed and none is set.
 */
#include "foundation/settings/simple_json_converter.h"

#include "foundation/diagnostics/singleton.h"

namespace foundation {
namespace {

struct InstalledSerializer : Singleton<InstalledSerializer> {
    std::unique_ptr<ISimpleJsonSerializer> serializer;
};

}  // namespace

void PackageSimpleJsonSerializer::Initialize() {
    SimpleJsonConverter::SetSerializer(std::make_unique<PackageSimpleJsonSerializer>());
}

const ISimpleJsonSerializer& SimpleJsonConverter::Serializer() {
    // This also holds after SetSerializer was given null.
    if (!InstalledSerializer::Instance().serializer) PackageSimpleJsonSerializer::Initialize();
    return *InstalledSerializer::Instance().serializer;
}

// Destroys the former serializer, so a reference from Serializer() must not be kept across this
// call.
void SimpleJsonConverter::SetSerializer(std::unique_ptr<ISimpleJsonSerializer> serializer) {
    InstalledSerializer::Instance().serializer = std::move(serializer);
}

}  // namespace foundation
