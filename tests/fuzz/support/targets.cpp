#include "support/targets.h"

#include "support/chapters.h"
#include "support/levels.h"
#include "support/readers.h"
#include "support/story.h"

namespace fuzz {
namespace {

std::vector<std::string> NoEdits() {
    return {Edits().ToText()};
}

std::vector<Target> MakeTargets() {
    std::vector<Target> targets;
    for (const Chapter& chapter : Chapters()) {
        targets.push_back({chapter.name,
                           [&chapter](std::string_view input) { Story::Play(chapter, Edits::Parse(input)); },
                           NoEdits, [&chapter] { return Story::SampleOf(chapter); }});
    }
    targets.insert(targets.end(), {
                                      {"level_json", PlayEditedLevel, NoEdits, LevelTexts},
                                      {"level_record", PlayLevelRecord, LevelRecords},
                                      {"bundle", ReadBundle, BundleSeeds},
                                      {"gzip", ReadGzip, GzipSeeds},
                                      {"json", ReadJson, JsonSeeds},
                                      {"preferences", ReadPreferences, PreferencesSeeds},
                                      {"save_file", ReadSaveFile, SaveFileSeeds},
                                      {"socket_io", ReadPollingBodies, PollingSeeds},
                                      {"texts", ReadShortText, ShortTextSeeds},
                                  });
    return targets;
}

}  // namespace

const std::vector<Target>& Targets() {
    static const std::vector<Target> targets = MakeTargets();
    return targets;
}

}  // namespace fuzz
