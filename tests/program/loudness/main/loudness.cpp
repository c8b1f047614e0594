/*
 * Plays a driven game through home, music, moves, a great blast, the win and the way home, while a
 * recorder listens. Each part is kept as a Stretch of the recording's time, and only after the
 * last one are loudness and clips looked up in these stretches. The parts have to run in this
 * order, as each goes on from where the one before left the game. The verdict becomes the exit
 * code.
 */
#include "game/board/abilities/custom_play_tile_extension.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/play/play_page.h"
#include "loudness/sound_recorder.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <string_view>

#include <fmt/format.h>

namespace program {
namespace {

using board::EntityIndex;
using board::Tile;

// Needs an open play page, so it may be called only once the level has started.
game::CustomPlayGameController& Board() {
    return *game::PlayPage::Instance()->Controller();
}

// False for no tile at all, so a caller may pass a neighbour without checking it.
bool IsFreeCube(const Tile* tile) {
    return tile && tile->Entities().size() == 1 && tile->HasEntity(EntityIndex::NORMAL_PIECE);
}

Tile& FindTile(bool (*isWanted)(const Tile* tile)) {
    const auto found = std::ranges::find_if(Board().PlayingTiles(), isWanted);
    if (found == Board().PlayingTiles().end()) throw DriveError("the board has no such tile");
    return **found;
}

void TapSingleCube(DrivenGame& game) {
    game.Move(FindTile([](const Tile* tile) {
        const board::TileSet* const group = tile->CachedColorConnectedTiles();
        // A cube without a group, or alone in it, has nothing to match with.
        return IsFreeCube(tile) && (!group || group->size() < 2);
    }));
}

void MergeTwoRainbows(DrivenGame& game) {
    Tile& left = FindTile([](const Tile* tile) { return IsFreeCube(tile) && IsFreeCube(tile->Right()); });
    for (Tile* const tile : {&left, left.Right()}) {
        board::Entity& rainbow = *Board().Arena().Make<game::CustomRainbowPiece>(board::ColorIndex(0));
        // What stands in the rainbow's layer is the cube it replaces, so it is looked up before
        // the conversion starts.
        board::Entity* const cube = tile->GetEntity(rainbow.Layer());
        Board().Start(game::CustomPlayTileExtension::Convert(*tile, Board(), rainbow, {}));
        Board().Start(
            Board().OnCreateBooster(*tile, rainbow, cube, board::CreateBoosterReason::BOOSTER_STEP));
    }
    // Gives both rainbows time to come into being before the tap that merges them.
    game.Wait(2);
    game.Move(left);
}

struct Stretch {
    double from, to;
};

// How loud the play was at the times when a certain thing was heard.
struct Moment {
    std::string_view name;
    std::vector<double> heard;

    // Nothing heard counts as -100, far below music of ordinary loudness, so that taps without a
    // sound fail their demand.
    double Loudest() const { return heard.empty() ? -100 : std::ranges::max(heard); }
    double Median() const {
        std::vector<double> sorted = heard;
        std::ranges::sort(sorted);
        return sorted.empty() ? -100 : sorted[sorted.size() / 2];
    }
};

class Judge {
public:
    // Everything in that time.
    Moment During(std::string_view name, Stretch when) const {
        Moment moment{name, {}};
        // Ends 0.4 seconds early, so that each moment lies wholly within the stretch: ten seconds
        // give about 96 values. A stretch shorter than a moment gives none.
        for (double second = when.from; second < when.to - LoudnessMeter::moment; second += 0.1)
            moment.heard.push_back(recorder.Loudness().At(second));
        return moment;
    }
    // What follows each start of such a clip, for that long.
    Moment After(std::string_view name, Stretch when, std::initializer_list<std::string_view> clips,
                 double seconds = 0) const {
        Moment moment{name, {}};
        // Clips are matched by the beginning of their names. With `seconds` at 0 only the 0.4
        // seconds from the start are measured; with 1, moments beginning up to a second later
        // count too, so it hears 1.4 seconds.
        for (const SoundRecorder::Start& start : recorder.Starts()) {
            const bool isMeant = std::ranges::any_of(
                clips, [&](std::string_view clip) { return start.clip.starts_with(clip); });
            if (isMeant && start.second >= when.from && start.second < when.to)
                moment.heard.push_back(recorder.Loudness().Loudest(start.second, start.second + seconds));
        }
        return moment;
    }

    int Listen(const char* file) {
        game.Wait(2);
        const Stretch home = For([&] { game.Wait(10); });
        game.StartLevel();
        game.Wait(3);
        const Stretch music = For([&] { game.Wait(10); });
        const Stretch moves = For([&] {
            for (int move = 0; move < 12; ++move)
                game.Move();
            TapSingleCube(game);
            game.Wait(1);
        });
        const Stretch rainbows = For([&] { MergeTwoRainbows(game); });
        const Stretch win = For([&] {
            // Leaves moves over, which the bonus time then uses up.
            Board().SetAllowedMove(12);
            Board().PushState(board::GameStateIndex::SUCCESS);
            // The stretch ends about when this clip starts, so the start may fall on either side
            // of the border. That is why the win is looked for below from here to the end of the
            // way home.
            game.WaitUntil([&] { return recorder.Starts().back().clip == "clear"; });
        });
        const Stretch wayHome = For([&] {
            game.GoHome();
            game.Wait(3);
        });
        // Saved before the verdict, so the recording is there to listen to even when a demand
        // fails.
        recorder.Save(file);

        const Moment level = During("music of a level", music),
                     tap = After("tap on a group", moves, {"match"}),
                     biggest = During("two rainbows", rainbows);
        // These must stay below the biggest blast. The music and the blast itself are left out of
        // that comparison.
        const std::array others{
            tap,
            After("tap on a single cube", moves, {"wrong"}),
            After("special piece fires", moves,
                  {"firecracker", "bomb", "bigfirebomb", "rainbow", "rocket_fire"}, 1),
            During("bonus time", win),
            After("win", {win.from, wayHome.to}, {"clear"}, 1),
            After("coins", wayHome, {"coin_get"}),
        };
        fmt::print("{:24}{:>9}{:>9}\n", "LUFS over 0.4 s", "median", "loudest");
        for (const Moment& moment : {During("music at home", home), level, biggest})
            Print(moment);
        for (const Moment& moment : others)
            Print(moment);

        // Taps need twice this distance from the music: with music at -30, their median must be
        // above -26. With the blast at -12, the loudest of the others must stay below -14.
        constexpr double clearly = 2;
        bool isGood = true;
        // Prints a complaint and goes on, so one run tells all that is wrong.
        const auto demand = [&](bool holds, std::string_view complaint) {
            if (!holds) fmt::print("{}\n", complaint);
            isGood = isGood && holds;
        };
        demand(tap.Median() > level.Median() + 2 * clearly, "The taps don't stand above the music.");
        for (const Moment& moment : others)
            demand(moment.Loudest() < biggest.Loudest() - clearly,
                   fmt::format("\"{}\" comes near the biggest blast.", moment.name));
        return isGood ? 0 : 1;
    }

private:
    Stretch For(const std::function<void()>& part) const {
        const double from = recorder.Seconds();
        part();
        return {from, recorder.Seconds()};
    }
    static void Print(const Moment& moment) {
        fmt::print("{:24}{:9.1f}{:9.1f}\n", moment.name, moment.Median(), moment.Loudest());
    }

    // Declared before the recorder, so the game is there when the recorder is made and is still
    // there when it goes.
    HomeGame game{24};
    SoundRecorder recorder;
};

}  // namespace
}  // namespace program

// Listens to a level and the way home, and tells how loud each moment is. The game's log goes to standard
// error.
int main(int count, char** arguments) {
    // Exactly one file is wanted. A wrong call gives 2, which sets it apart from the 1 of a failed
    // demand.
    if (count != 2) {
        fmt::print(stderr, "loudness FILE.wav\n");
        return 2;
    }
    return program::Judge().Listen(arguments[1]);
}
