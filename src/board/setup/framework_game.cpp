/*
 * Builds the full game in one constructor, on top of the plain game with six colours. Missions and
 * basic settings come first because they replace whole containers. The Add methods then fill
 * shared templates, lists and steps, and the remaining settings are made from the finished lists.
 * Steps wait in a multimap as makers, and makeSteps turns them into new objects each time it is
 * called.
 */
#include "board/setup/framework_game.h"

#include "board/entities/check_shuffle_step.h"
#include "board/level/model/global_settings.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/level/verify/level_verifiers.h"
#include "board/model/controller/creator.h"

namespace board {

FrameworkGame::FrameworkGame() : PlainGame(6) {
    AddMissionsAndSettings();
    AddBlockers();
    AddSpecials();
    AddPaths();
    AddPanels();
    // Its choices are those of the list as it is now.
    AddTemplate<DefaultCreator>(creatorEntities);
    AddGlobalSettings();
    AddVerifiers();

    AddStep<CheckColorConnectedStep>(StepPlace::Shuffle);
    AddStep<CheckShuffleStep>(StepPlace::Shuffle);
    AddStep<CheckColorConnectedStep>(StepPlace::Shuffle);
    makeSteps = [this] {
        std::vector<std::unique_ptr<AfterMatchStep>> made;
        // A multimap goes by key and keeps equal keys in the order of insertion, so the enum
        // decides before the order of the calls. The booster step, added after the two blocker
        // steps, still runs before them.
        for (const auto& [place, make] : steps)
            made.push_back(make());
        return made;
    };
}

void FrameworkGame::AddGlobalSettings() {
    std::vector<const Entity*> outcomes;
    for (const Named<Entity>& outcome : mysteryEntities)
        outcomes.push_back(outcome.value);
    // Appended, so that the four settings from AddMissionsAndSettings stay in front.
    settings.insert(settings.end(),
                    {arena.Make<CameraGlobalSetting>(), arena.Make<MysteryGlobalSetting>(outcomes),
                     arena.Make<TimeBombGlobalSetting>(), arena.Make<SpreaderGlobalSetting>(spreaderEntities),
                     arena.Make<BossGlobalSetting>(), arena.Make<ReverseGravityGlobalSetting>(),
                     arena.Make<BoosterGlobalSetting>(BoosterGlobalSettingIndex{})});
    // One spawn setting for each of the eleven entries, the boss with its -1 included.
    for (const CreatorDetail& detail : creatorEntities)
        settings.push_back(arena.Make<SpawnPieceGlobalSetting>(detail.entity));
}

void FrameworkGame::AddVerifiers() {
    verifiers = {arena.Make<BossPieceOverlapVerify>(),
                 arena.Make<CollectColorLockVerify>(),
                 arena.Make<CreatorVerify>(),
                 arena.Make<DestroyEntityMissionVerify>(),
                 arena.Make<DurableCoverVerify>(),
                 arena.Make<FillEntityMissionVerify>(),
                 arena.Make<HitEntityMissionVerify>(),
                 arena.Make<InvisibleTileVerify>(),
                 arena.Make<MysteryPieceVerify>(),
                 arena.Make<PathEntityVerify>(),
                 arena.Make<PermanentPieceSpreaderVerify>(),
                 arena.Make<PortalVerify>(),
                 arena.Make<PuzzleVerify>(),
                 arena.Make<ScoreVerify>(),
                 arena.Make<ShadePlacementVerify>(),
                 arena.Make<TimeBombCountVerify>(),
                 arena.Make<TimeBombPieceCreationVerify>()};
}

}  // namespace board
