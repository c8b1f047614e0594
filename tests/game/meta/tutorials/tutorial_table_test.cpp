#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/core/temporary_folder.h"
#include "game/meta/tutorials/level/built_in_tutorials.h"
#include "game/meta/tutorials/level/tutorial_converter.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "support/logged_errors.h"
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;
using enum Tutorial::Type;

TEST(TutorialConverterTest, EveryBuiltInStepComesBackFromItsStoredForm) {
    std::map<TutorialTrigger, int> triggers;
    for (const Tutorial& tutorial : TutorialDataMaster::TutorialsData()) {
        for (const TutorialInfo& step : tutorial.tutorialInfos) {
            const std::string stored = engine::ToJsonText(TutorialConverter::ConvertInfo2Data(step));
            const TutorialInfo read =
                TutorialConverter::ConvertData2Info(engine::FromJsonText<TutorialInfoData>(stored));
            EXPECT_EQ(engine::ToJsonText(TutorialConverter::ConvertInfo2Data(read)), stored);
            EXPECT_EQ(read.maskInfos.size(), step.maskInfos.size()) << stored;
            EXPECT_EQ(read.AnimationCell(), step.AnimationCell()) << stored;
            ++triggers[read.continueTrigger];
        }
    }
    using enum TutorialTrigger;
    EXPECT_EQ(triggers, (std::map<TutorialTrigger, int>{
                            {CLICK_CONTINUE, 3}, {MATCH, 32}, {USE_BOOSTER, 4}, {CLICK_BOOSTER, 5}}));
    EXPECT_EQ(TutorialDataB::TutorialsData().size(), 28u);
}

class TutorialManagerTest : public testing::Test {
protected:
    void Load(const std::string& table) {
        const engine::TemporaryFolder assets;
        ASSERT_FALSE(engine::ReplaceFile(assets.Path() / "tables/TutorialDataMaster.json", table));
        const std::filesystem::path usual = engine::Resources::Root();
        engine::Resources::SetRoot(assets.Path());
        TutorialManager::LoadTutorials();
        engine::Resources::SetRoot(usual);
        TutorialManager::SetPolicy(TutorialPolicy::Once);
    }

    PageStage stage{0};
    board::LoggedErrors errors;
};

TEST_F(TutorialManagerTest, AMistakeIsNamedAndCostsOnlyItsOwnTutorial) {
    Load(R"({"tutorialDataList": [
        {"levelIndex": 1, "type": 1, "infoList": [{}, {"continueTrigger": 9}]},
        {"levelIndex": 2, "type": 1, "infoList": [{"boosterMasks": [{"maskType": 1, "boosterType": 12}]}]},
        {"levelIndex": 3, "type": 1},
        {"levelIndex": 4, "type": 1, "infoList": [{}]}]})");
    EXPECT_THAT(errors.Text(),
                HasSubstr("TutorialDataMaster, level 1, step 2: continueTrigger is 9, expected 0 to 5"));
    EXPECT_THAT(errors.Text(), HasSubstr("level 2, step 1: boosterType is 12"));
    EXPECT_THAT(errors.Text(), HasSubstr("level 3, step 1: it is missing"));
    EXPECT_EQ(TutorialManager::GetTutorialList()->size(), 1u);

    Load("{\"tutorialDataList\": [");
    EXPECT_TRUE(TutorialManager::GetTutorial(3, PLAY));
}

TEST_F(TutorialManagerTest, ATutorialShowsUntilItIsClearedAndNeverForAButtonThatIsNotThere) {
    Load(R"({"tutorialDataList": [
        {"levelIndex": 5, "type": 1, "infoList": [{}]},
        {"levelIndex": 6, "type": 1, "infoList": [{"boosterMasks": [{"maskType": 1, "boosterType": 5}]}]},
        {"levelIndex": 30, "type": 1, "infoList": [{"boosterMasks": [{"maskType": 1, "boosterType": 1}]}]}]})");
    EXPECT_FALSE(TutorialManager::CanShowTutorial(5, PLAY)) << "the hammer is locked";
    EXPECT_FALSE(TutorialManager::CanShowTutorial(29, PLAY)) << "a start booster";
    EXPECT_FALSE(TutorialManager::CanShowTutorial(4, READY));
    ASSERT_TRUE(TutorialManager::CanShowTutorial(4, PLAY));

    TutorialManager::SetTutorialCleared(*TutorialManager::GetTutorial(4, PLAY));
    EXPECT_EQ(stage.preferences.GetInt("LAST_CLEARED_TUTORIAL_INDEX@PLAY@5"), 1);
    EXPECT_FALSE(TutorialManager::CanShowTutorial(4, PLAY));
    TutorialManager::DeleteTutorialClearData(4);
    EXPECT_TRUE(TutorialManager::CanShowTutorial(4, PLAY));
}

}  // namespace
}  // namespace game
