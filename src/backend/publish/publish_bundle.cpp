// Publishes a newer version of a bundle in a stand-in back end, whether that runs or not.

#include "backend/backend.h"
#include "backend/services/cloud_services.h"
#include "engine/core/bundle/asset_bundle.h"
#include "engine/core/files.h"
#include "engine/core/parse_number.h"

#include <fmt/format.h>

// Returns 2 for wrong arguments and 1 when the file or the back end fails, with the reason on
// stderr.
int main(int count, char** arguments) {
    const bool isTest = count == 7 && arguments[6] == std::string_view("--test");
    // A wrong number of arguments, a seventh that isn't --test, and a version that is no number
    // all become 0, so the one check below covers them along with versions under 1.
    const int version = count == 6 || isTest ? engine::ParseNumber(arguments[4]).value_or(0) : 0;
    if (version < 1) {
        fmt::print(stderr,
                   "usage: publish_bundle BACKEND_FOLDER FILE NAME VERSION MIN_APP_VERSION [--test]\n");
        return 2;
    }
    try {
        // Comes before the back end is opened, so a bundle that fails here changes nothing there.
        engine::AssetBundle::LoadFromFile(arguments[2])->Verify();
        backend::Backend servers(arguments[1]);
        backend::PublishBundle(servers, {.name = arguments[3],
                                         .version = version,
                                         .minAppVersion = arguments[5],
                                         .isTestVersion = isTest,
                                         .bytes = engine::ReadFile(arguments[2]).value()});
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
