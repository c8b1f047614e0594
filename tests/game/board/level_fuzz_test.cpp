// Feeds the level readers with levels that someone, or a bad disk, has tampered with. Whatever comes out is
// either a clear error or a board that can be checked, saved, loaded again and played. The sanitizers watch.
//
// Runs for a moment with the other tests, and for as long as you like by hand:
//     FUZZ_SECONDS=3600 build/test/game_board_tests --gtest_filter='LevelFuzz*'
// It names the round in which it failed; FUZZ_ROUND=... begins there.

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/verify/level_verify.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/folders.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <random>

#include <gtest/gtest.h>

extern "C" {
// No level needs that much at once.
const char* __asan_default_options() {
    return "max_allocation_size_mb=64";
}
__attribute__((weak)) void __sanitizer_set_death_callback(void (*callback)());
}

namespace game {

using namespace board;

namespace {

using Random = std::mt19937_64;

uint64_t currentRound = 0;

double Setting(const char* name, double usual) {
    const char* const value = std::getenv(name);
    return value ? std::atof(value) : usual;
}

constexpr int32_t oddNumbers[] = {-3,         -2,        -1,  0,    1,    2,     3,
                                  4,          5,         6,   7,    8,    100,   101,
                                  124,        201,       907, 9997, 9998, 65536, -2147483647 - 1,
                                  2147483647, 10'000'000};

size_t Below(Random& random, size_t bound) {
    return random() % std::max<size_t>(bound, 1);
}

void TamperWithBytes(std::string& bytes, Random& random) {
    const size_t place = Below(random, bytes.size());
    switch (Below(random, 6)) {
        case 0:
            bytes[place] = static_cast<char>(random());
            break;
        case 1:
            bytes.resize(place);
            break;
        case 2:
            bytes.insert(place, bytes.substr(Below(random, bytes.size()), Below(random, 64)));
            break;
        case 3:
            bytes.erase(place, Below(random, 16));
            break;
        default:
            const int32_t number = oddNumbers[Below(random, std::size(oddNumbers))];
            if (place + sizeof number <= bytes.size())
                bytes.replace(place, sizeof number, reinterpret_cast<const char*>(&number), sizeof number);
    }
}

// Random bytes seldom leave JSON: numbers are where the harm is.
void TamperWithText(std::string& text, Random& random) {
    const size_t begin = text.find_first_of("-0123456789", Below(random, text.size()));
    if (begin == std::string::npos || Below(random, 8) == 0) {
        TamperWithBytes(text, random);
        return;
    }
    const size_t end = text.find_first_not_of("-0123456789", begin);
    text.replace(begin, end - begin, std::to_string(oddNumbers[Below(random, std::size(oddNumbers))]));
}

// Where the drop directions form a ring, pieces may fall round and round; each frame must still end.
void PlayAWhile(PlayGameController& board, Random& random) {
    HeadlessPlay play(board);
    play.Start();
    for (int tap = 0; tap < 4 && play.IsAtRest() && !play.HasEnded(); ++tap) {
        play.Tap(*board.Tiles()[Below(random, board.Tiles().size())]);
    }
}

class LevelFuzzTest : public testing::Test {
protected:
    template <typename Load, typename Save, typename Tamper>
    void Run(const std::string& sound, Load load, Save save, Tamper tamper) {
        if (__sanitizer_set_death_callback) {
            __sanitizer_set_death_callback([] {
                std::fprintf(stderr, "in round %llu\n", static_cast<unsigned long long>(currentRound));
            });
        }
        const std::chrono::duration<double> length(Setting("FUZZ_SECONDS", 1));
        const auto start = std::chrono::steady_clock::now();
        currentRound = static_cast<uint64_t>(Setting("FUZZ_ROUND", 0));
        int loaded = 0;
        engine::Console::SetEnabled(false);
        for (; std::chrono::steady_clock::now() - start < length; ++currentRound) {
            Random random(currentRound);
            std::string level = sound;
            for (size_t changes = 1 + Below(random, 3); changes > 0 && !level.empty(); --changes)
                tamper(level, random);

            StillBoard board(game);
            if (load(board, level)) continue;
            ++loaded;
            LevelVerifyUtility::CheckLevel(board);
            InstantView view;
            CustomPlayGameController again(game, {.view = &view, .seed = 1});
            ASSERT_EQ(load(again, save(board)), std::nullopt) << "round " << currentRound;
            PlayAWhile(again, random);
        }
        engine::Console::SetEnabled(true);
        RecordProperty("rounds", static_cast<int>(currentRound));
        RecordProperty("loaded", loaded);
    }

    // Small, so that a change often meets what matters, and with a little of everything.
    void SetUp() override {
        const auto text = engine::ReadFile(SourceFolder() / "tests/game/board/level_fuzz_seed.json");
        ASSERT_EQ(JsonSerializationManager::Load(soundBoard, text.value_or("")).message, "");
    }

    engine::FrameLoop loop{engine::MakeVirtualClock(0.25)};
    std::shared_ptr<const CustomGameInitializer> game = std::make_shared<CustomGameInitializer>();
    StillBoard soundBoard{game};
};

std::optional<std::string> ErrorOf(const foundation::QorviResult<>& result) {
    return result.HasError() ? std::optional(result.message) : std::nullopt;
}

}  // namespace

TEST_F(LevelFuzzTest, SurvivesTamperedRecords) {
    Run(
        RecordSerializationManager::Save(soundBoard),
        [](GameController& board, const std::string& level) {
            return ErrorOf(RecordSerializationManager::Load(board, level));
        },
        RecordSerializationManager::Save, TamperWithBytes);
}

TEST_F(LevelFuzzTest, SurvivesTamperedJson) {
    Run(
        JsonSerializationManager::Save(soundBoard),
        [](GameController& board, const std::string& level) {
            return ErrorOf(JsonSerializationManager::Load(board, level));
        },
        [](GameController& board) { return JsonSerializationManager::Save(board); }, TamperWithText);
}

}  // namespace game
