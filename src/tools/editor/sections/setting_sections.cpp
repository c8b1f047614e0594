/*
 * Draws the inspector rows for four kinds of level setting: star scores, difficulty, special piece
 * spawning and colour priorities. Each DrawEditorUI fetches its record through Record and ties the
 * record's fields to form controls, mostly by way of Edit. The spawning section first looks its
 * piece up among the creator entities, and leaves its rows to DrawRows until its title is
 * unfolded. Scores and colours also use the setting object itself, for what has to be calculated.
 */
#include "tools/editor/sections/setting_sections.h"

#include "board/level/model/global_settings.h"
#include "board/level/model/normal_piece_global_setting.h"
#include "board/model/controller/creator.h"
#include "tools/editor/level/edit_game_controller.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using namespace board;

void ScoreComponent::DrawEditorUI() {
    auto& record = Record<ScoreParameter>();
    const Form stars = Body().Row("Stars");
    // By their place: calculating makes the list anew.
    for (size_t star = 0; star < record.scores.size(); ++star) {
        // The names count from 1, so star 0 gets "score1Input". Both callbacks go through at(),
        // which throws if a new list has turned out shorter.
        stars.Int(fmt::format("score{}Input", star + 1), {[&, star] { return record.scores.at(star); },
                                                          [&, star, this](int score) {
                                                              // While the scores are calculated, a typed number is
                                                              // dropped and the control goes on reading the
                                                              // record.
                                                              if (!record.isAuto)
                                                                  Edit(record.scores.at(star)).write(score);
                                                          }});
    }
    Body().Check("Calculated from the level",
                 {[&] { return record.isAuto; },
                  [&, this](bool isAuto) {
                      record.isAuto = isAuto;
                      // Only switching on calculates. Switching off leaves the last calculated
                      // scores in place as a start for typing.
                      if (isAuto) dynamic_cast<ScoreGlobalSetting&>(*Setting()).CalculateScore(Controller());
                      // The flag is assigned without Edit, so the change is reported by hand,
                      // after the scores have been renewed.
                      OnEdited();
                  }});
}

void DifficultyComponent::DrawEditorUI() {
    auto& record = Record<DifficultyParameter>();
    const Form flags = Body().Row();
    flags.Check("Tutorial", Edit(record.isTutorial));
    flags.Check("Hard", Edit(record.hard));
    flags.Check("Very hard", Edit(record.veryHard));
    Body().Row("Expected fails").Float("expectedFailInput", Edit(record.expectedFailCount));
}

void SpawnPieceComponent::DrawEditorUI() {
    auto& record = Record<SpawnConditionParameter>();
    const auto& outputs = Controller().Initializer().CreatorEntities();
    const auto creatorDetail = std::ranges::find_if(outputs, [&](const CreatorDetail& output) {
        // Entities match by CompareTo giving 0, not by address.
        return output.entity->CompareTo(record.creatorEntity) == 0;
    });
    // The name of the detail is read below, so a piece that no creator entity matches has to stop
    // here.
    if (creatorDetail == outputs.end())
        throw std::invalid_argument("CreatorDetail NOT EXIST: " +
                                    (record.creatorEntity ? record.creatorEntity->ToString() : ""));

    Title().SetText("특수 장치 등장 확률 설정: " + creatorDetail->name);
    Title().SetFolded(!CanCreate(*record.creatorEntity));
    // The rows are left out until they are asked for, which spares the panel the controls of
    // pieces that the level does not use.
    Title().OnceUnfolded([this] { DrawRows(); });
}

void SpawnPieceComponent::DrawRows() {
    auto& record = Record<SpawnConditionParameter>();
    const Form counts = Body().Row("Least, most");
    counts.Int("minCountInput", Edit(record.minCount));
    counts.Int("maxCountInput", Edit(record.maxCount));
    Body().Row("Turns between").Int("generateIntervalInput", Edit(record.generateInterval));
    Body().Row("In one turn").Int("spawnCountPerTurn", Edit(record.spawnCountPerTurn));
    Body().Row("Share at most").FloatSlider("maxRate", Edit(record.maxRate));
    Body().Row("Probability").FloatSlider("spawnProbability", Edit(record.spawnProbability));
}

bool SpawnPieceComponent::CanCreate(const Entity& spawned) const {
    return std::ranges::any_of(Controller().Tiles(), [&](const Tile* tile) {
        // A climber piece counts as possible as soon as a changer stands on some tile, even if no
        // creator has it selected.
        if (spawned.Index() == EntityIndex::CLIMBER_PIECE && tile->HasEntity(EntityIndex::CLIMBER_CHANGER))
            return true;
        const Creator* const creator = tile->GetEntity<Creator>();
        return creator && creator->IsSelected(spawned);
    });
}

void ColorComponent::DrawEditorUI() {
    auto& setting = dynamic_cast<NormalPieceGlobalSetting&>(*Setting());
    auto& priorities = Record<NormalPieceGlobalSettingParameter>().colorPriorities.value();
    for (size_t color = 0; const std::string& name : Controller().Initializer().ColorNames()) {
        // Names and priorities are paired by position alone. With more names than priorities, at()
        // throws.
        NormalPieceColorPriority& priority = priorities.at(color++);
        const Form row = Body().Row(name);
        row.Choice("priority", {"NONE", "LOW", "HIGH"}, EditChoice(priority));
        // The ratio is scaled to per cent: 0.25 shows as "25.00". It is asked for on each read, so
        // the text can follow a changed priority.
        row.Label("probabilityText", [&] {
            return fmt::format("{:.2f}", 100 * setting.GetRatio(DynamicDifficulty::NORMAL, priority));
        });
    }
}

}  // namespace tools
