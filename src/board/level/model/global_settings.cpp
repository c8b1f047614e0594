/*
 * Gives level-wide settings their starting values and fits them to the running game. Constructors
 * fill the parameter that the base class holds; the hooks that take a controller then derive what
 * depends on the board, such as star scores, the tiles of a camera section, mystery weights and
 * the boss colour. Star scores build on the totals that missions report, so hit scores and initial
 * goal counts must be in place in the missions before the scores are calculated.
 */
#include "board/level/model/global_settings.h"

#include "board/abilities/multi_ability.h"
#include "board/abilities/placing/spread_piece_abilities.h"
#include "board/level/model/entity_score_manager.h"
#include "board/level/model/score_variable_manager.h"
#include "board/level/recordcodec/record.h"
#include "board/model/controller/game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <cmath>

namespace board {

namespace {

// Calculated scores are saved with the level, and it must load again.
int ClampScore(int64_t score) {
    // Clamping the 64-bit value before the cast makes an oversized sum stop at the limit instead
    // of wrapping.
    return static_cast<int>(std::clamp<int64_t>(score, -maxNumber, maxNumber));
}

}  // namespace

// Keeps only a pointer to the variables. The count must not be negative, since the cast to size_t
// would turn it into a huge size.
ScoreGlobalSetting::ScoreGlobalSetting(int scoreCount, const ScoreVariableManager& variables)
    : GlobalSettingWithParameter(GlobalSettingIndex::SCORE), variables(&variables) {
    parameter->scores.assign(static_cast<size_t>(scoreCount), 0);
}

int ScoreGlobalSetting::GetScore(int starCount) const {
    // Stars count from 1 and the vector from 0: with three scores, 3 stars read element 2, while 0
    // or 4 stars give 0. Testing for at least 1 first keeps a negative number away from the
    // unsigned cast.
    const bool isKnown =
        parameter && starCount >= 1 && static_cast<size_t>(starCount) <= parameter->scores.size();
    return isKnown ? parameter->scores[static_cast<size_t>(starCount) - 1] : 0;
}

int ScoreGlobalSetting::GetMissionScore(const GameController& controller) {
    int64_t sum = 0;
    for (const Mission* mission : controller.Missions()) {
        if (mission) sum += mission->GetTotalScore();
    }
    return ClampScore(sum);
}

// Example with a mission score of 500, a hit score of 10, 20 moves, a bonus score of 50 and a
// criteria value of 1.5: the first star takes 500 + 3 * 10 * 20 = 1100, the bonus is 50 * 20 =
// 1000, and the further star takes 1100 + 1500 = 2600. Needs a parameter, which AfterInitialize
// checks before it calls.
void ScoreGlobalSetting::CalculateScore(const GameController& controller) {
    if (!variables->IsLoaded()) {
        // The stars of the level as it was saved are better than nonsense.
        foundation::Debugger::Error("ScoreGlobalSetting: no score variables, the scores stay as they are");
        return;
    }
    const int moves = controller.AllowedMove();
    // Held in 64 bits so that the product with the moves below is computed in 64 bits too.
    const int64_t hitScore = controller.Initializer().EntityScores().GetHitScore(EntityIndex::NORMAL_PIECE);
    const int64_t first = GetMissionScore(controller) + 3 * hitScore * moves;
    const float bonus = variables->GetValue(ScoreVariableKey::BonusScore) * static_cast<float>(moves);
    const auto further = [&](ScoreVariableKey criteria) {
        // The product is limited before rounding because llrint has no defined result for a float
        // beyond its range. The lower limit of 0 keeps a further star from falling below the
        // first.
        const float product = variables->GetValue(criteria) * bonus;
        return ClampScore(first + std::llrint(std::clamp(product, 0.0f, static_cast<float>(maxNumber))));
    };
    // Grows to three scores but never shrinks: a level with five keeps its fourth and fifth as
    // they were.
    parameter->scores.resize(std::max<size_t>(parameter->scores.size(), 3));
    parameter->scores[0] = ClampScore(first);
    parameter->scores[1] = further(ScoreVariableKey::StarCriteria2);
    parameter->scores[2] = further(ScoreVariableKey::StarCriteria3);
}

void ScoreGlobalSetting::AfterInitialize(GameController& controller) {
    // Scores that are not marked as automatic stay as the level gives them.
    if (parameter && parameter->isAuto) CalculateScore(controller);
}

GlobalSetting* CameraGlobalSetting::Clone(Arena& arena) const {
    // The copied sections still point at the missions of the original, so each is replaced by a
    // clone. Otherwise moving the copy to its own tiles would redirect the original's missions as
    // well.
    auto* const copy = arena.Make<CameraGlobalSetting>(*this);
    if (copy->parameter) {
        for (CameraDetailParameter& section : copy->parameter->cameraDetails) {
            for (Mission*& mission : section.missions) {
                if (mission) mission = mission->Clone(arena);
            }
        }
    }
    return copy;
}

void CameraGlobalSetting::MoveToCopy(std::span<Tile* const> copiedTiles) {
    if (!parameter) return;
    for (const CameraDetailParameter& section : parameter->cameraDetails) {
        for (Mission* mission : section.missions) {
            if (mission) mission->MoveToCopy(copiedTiles);
        }
    }
}

// Remembers where each window starts, then hands its missions only the tiles inside it at that
// position. Where windows overlap, a shared tile goes to the missions of both.
void CameraGlobalSetting::InitializeAfterLoad(GameController& controller) {
    if (!parameter) return;
    for (CameraDetailParameter& section : parameter->cameraDetails) {
        section.initialX = section.x;
        section.initialY = section.y;
        std::vector<Tile*> tiles;
        std::ranges::copy_if(controller.Tiles(), std::back_inserter(tiles),
                             [&](const Tile* tile) { return section.IsInsideCamera(*tile); });
        for (Mission* mission : section.missions) {
            if (mission) mission->AfterInitialize(controller, tiles);
        }
    }
}

MysteryGlobalSetting::MysteryGlobalSetting(const std::vector<const Entity*>& mysteryEntities)
    : GlobalSettingWithParameter(GlobalSettingIndex::MYSTERY) {
    for (const Entity* entity : mysteryEntities)
        parameter->generatableEntities.push_back({entity, 0});
}

// Rebuilds the outcomes in the order of the game's list. An entity found among the loaded ones
// keeps its weight, a new one takes the weight stored at its position, and past the end it gets 0.
// Loaded A 30, B 70 against a game list of B, C, D gives B 70, C 70, D 0; A is dropped.
void MysteryGlobalSetting::InitializeAfterLoad(GameController& controller) {
    if (!parameter) return;
    const std::vector<MysteryProbability> loaded = std::move(parameter->generatableEntities);
    // A moved-from vector has no guaranteed content, and its size serves as the position below, so
    // it must be emptied first.
    parameter->generatableEntities.clear();
    for (const auto& [name, entity] : controller.Initializer().MysteryEntities()) {
        const size_t place = parameter->generatableEntities.size();
        const auto same = std::ranges::find_if(loaded, [&](const MysteryProbability& outcome) {
            return outcome.entity && outcome.entity->CompareTo(entity) == 0;
        });
        if (same != loaded.end()) {
            parameter->generatableEntities.push_back(*same);
        } else {
            parameter->generatableEntities.push_back(
                {entity, place < loaded.size() ? loaded[place].probability : 0});
        }
    }
}

// The list must hold at least one detail, as at(0) throws on an empty one, and must outlive the
// setting, which keeps a pointer to it.
SpreaderGlobalSetting::SpreaderGlobalSetting(const std::vector<CreatorDetail>& spreaderEntities)
    : GlobalSettingWithParameter(GlobalSettingIndex::PIECE_SPREADER), spreaderEntities(&spreaderEntities) {
    parameter->entity = spreaderEntities.at(0).entity;
}

BossGlobalSetting::BossGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::BOSS) {
    parameter->health = 10;
    parameter->spawnDirection = Direction::LEFT;
    parameter->abilityInterval = 3;
    parameter->abilityTargetTileCount = 3;
    parameter->attackEntityIndex = 4;
    parameter->maxAttackEntityOnScreen = 10;
    parameter->moveTiles = 3;
    parameter->directionChangeProbability = 50;
}

void BossGlobalSetting::AfterInitialize(GameController& controller) {
    if (!parameter) return;
    // Any other direction falls back to the side that the constructor chose.
    if (!IsOrthogonal(parameter->spawnDirection)) parameter->spawnDirection = Direction::LEFT;
    for (const Tile* tile : controller.Tiles()) {
        const Entity* const boss = tile->GetEntity(EntityIndex::BOSS_PIECE);
        // The loop does not stop at a match, so the last coloured boss in tile order decides.
        // Without one the spawn colour stays as it was.
        if (const IColor* const colored = boss ? boss->As<IColor>() : nullptr) spawnColor = colored->Color();
    }
}

BoosterGlobalSetting::BoosterGlobalSetting(BoosterGlobalSettingIndex index)
    : GlobalSettingWithParameter(GlobalSettingIndex::BOOSTER) {
    parameter->index = index;
}

// Several boosters can stand side by side in a level, so the booster index must match too. The
// base comparison comes first because the cast relies on its answer. A setting without a parameter
// equals nothing, not even itself.
bool BoosterGlobalSetting::IsEqual(const GlobalSetting* other) const {
    if (!GlobalSetting::IsEqual(other)) return false;
    const auto& others = static_cast<const BoosterGlobalSetting*>(other)->parameter;
    return parameter && others && parameter->index == others->index;
}

Mission* BoosterGlobalSetting::GetClonedMission(Arena& arena) const {
    return parameter && parameter->boosterMission ? parameter->boosterMission->Clone(arena) : nullptr;
}

// Makes one throw for each entry, so a booster listed twice is thrown twice. A single throw is
// returned as it is; two or more are bundled into one ability. Entries must not be null.
Ability* BoosterGlobalSetting::GetBoosterAbility(Arena& arena) const {
    if (!parameter || parameter->createBoosters.empty()) return nullptr;
    std::vector<Ability*> throws;
    for (const Entity* booster : parameter->createBoosters)
        throws.push_back(arena.Make<SpreadPieceRandomAbility>(1, *booster, std::span<Tile* const>(), 0));
    return throws.size() == 1 ? throws.front() : arena.Make<MultiAbility>(std::move(throws));
}

bool BoosterGlobalSetting::IsValidTarget(const Entity& collected) const {
    // There is no tile to pass here, so IsValidMission has to cope with null.
    return parameter && parameter->boosterMission &&
           collected.IsValidMission(nullptr, parameter->boosterMission->MissionEntity());
}

}  // namespace board
