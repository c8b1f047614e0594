#include "support/targets.h"

#include "support/edits.h"

#include <gmock/gmock.h>

namespace fuzz {
namespace {

TEST(FuzzTest, EachTargetRunsOnItsSeeds) {
    for (const Target& target : Targets()) {
        SCOPED_TRACE(target.name);
        const std::vector<std::string> seeds = target.seeds();
        EXPECT_FALSE(seeds.empty());
        for (const std::string& seed : seeds)
            target.run(seed);
    }
}

TEST(FuzzTest, AnEditReachesIntoTextsThatAreJson) {
    const Edits edits = Edits::Parse(R"([{"at": ["here", "rows", "*", "record", "a"], "put": -1},
        {"at": ["here", "rows", "0"], "remove": true}, {"at": ["here", "missing"], "put": 1},
        {"at": ["there", "rows"], "remove": true}])");
    EXPECT_EQ(AsText(edits.Apply("here", R"({"rows": [0, {"record": "{\"a\": 1, \"b\": 2}"}]})")),
              R"({"rows":[{"record":"{\"a\":-1,\"b\":2}"}]})");
}

}  // namespace
}  // namespace fuzz
