/*
 * Lives the first day of a Month in a temporary folder, and checks the diary and the levels
 * cleared.
 */
#include "engine/core/temporary_folder.h"
#include "life/errands.h"
#include "life/month.h"

#include <sstream>

#include <gmock/gmock.h>

namespace program::life {
namespace {

// The whole month is run by hand: docs/driving.md.
TEST(Life, TheFirstDayLeadsFromTheConsentThroughTutorialsToTheFirstTasks) {
    const engine::TemporaryFolder folder;
    std::ostringstream pages;
    Diary diary(pages);
    Month month(diary, folder.Path(), 1);
    month.LiveDay();
    // A failure prints the diary's pages, which tell what he met before it went wrong.
    EXPECT_THAT(diary.Findings(), testing::IsEmpty()) << pages.str();
    EXPECT_EQ(errands::ClearedLevels(), 3);
    EXPECT_TRUE(diary.HasTapped("ConsentForm: Consent"));
    EXPECT_TRUE(diary.HasTapped("MetaPage: Task"));
}

}  // namespace
}  // namespace program::life
