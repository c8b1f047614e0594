#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/abilities/fly_away/dynamic_fly_away_attack_strategy.h"
#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/entities/special_pieces.h"
#include "board/model/controller/instant_view.h"
#include "board/model/controller/play_tile_extension.h"
#include "engine/core/tasks/completion_source.h"
#include "support/plain_game.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps fly-aways in the air until a test lets them land.
class FlightView : public InstantView {
public:
    engine::Task<> OnDynamicFlyAway(FlyAwayAttackData& flight, int) override {
        flights.push_back(&flight);
        co_await landing.Completion();
    }
    void OnDynamicFlyAwayChangeTarget(FlyAwayAttackData&) override { ++changes; }

    std::vector<FlyAwayAttackData*> flights;
    int changes = 0;
    engine::CompletionSource<bool> landing;
};

// Boards whose mission asks for cubes of colour 1.
class FlyAwayTest : public testing::Test {
protected:
    std::unique_ptr<PlayGameController> Load(const std::vector<std::string_view>& picture,
                                             IPlayGameView* view) {
        const auto game = std::make_shared<PlainGame>();
        game->makeFlyAwayStrategy = [] { return std::make_shared<DynamicFlyAwayAttackStrategy>(); };
        game->AddTemplate<FlyAwayPiece>(ColorIndex::NO_COLOR);
        game->AddTemplate<LinePiece>(ColorIndex::NO_COLOR, LineDirection::RANDOM);
        auto board = LoadBoard(game, picture, {.view = view});
        board->Missions()[0]->MissionEntity()->As<IColor>()->SetColor(ColorIndex(1));
        return board;
    }
    static void Fire(PlayGameController& board, int x, int y) {
        auto* const ability = board.Arena().Make<DynamicFlyAwayAbility>(1, nullptr, nullptr);
        const engine::Task<> fired = ability->Run(board, board.GetTile(x, y)->AsSpan());
        EXPECT_TRUE(fired.IsDone());
    }

    FlightView view;
};

TEST_F(FlyAwayTest, TurnsToAnotherTargetWhenItsOwnIsDestroyed) {
    const auto board = Load({"010", "000", "001"}, &view);
    Fire(*board, 0, 0);
    FlyAwayAttackData& flight = *view.flights.at(0);
    Tile& first = flight.TargetTile();
    EXPECT_EQ(first.FlyAwayCount(), 1);
    EXPECT_FALSE(board->IsBoardStable());

    first.DestroyEntity(Layer::PIECE);
    Tile& second = flight.TargetTile();
    EXPECT_EQ(view.changes, 1);
    EXPECT_NE(&second, &first);
    EXPECT_EQ(second.Piece()->GetColor(), ColorIndex(1));
    EXPECT_EQ(second.FlyAwayCount(), 1);

    // Nothing else to follow: it goes on to the tile.
    second.DestroyEntity(Layer::PIECE);
    EXPECT_EQ(flight.TargetEntity(), nullptr);
    EXPECT_TRUE(flight.TargetTile().IsLockedFlyAway());
    view.landing.SetResult(true);
    for (const Tile* tile : board->Tiles())
        EXPECT_FALSE(tile->IsLockedFlyAway() || tile->FlyAwayCount() > 0);
}

TEST_F(FlyAwayTest, LandsWhereTheTargetHasFallen) {
    const auto board = Load({"01", "0.", "00"}, &view);
    Fire(*board, 0, 0);
    Entity& cube = *view.flights.at(0)->TargetEntity();
    board->GetTile(1, 2)->RemoveEntity(&cube);
    board->GetTile(1, 1)->AddOrUpdateEntity(cube);
    view.landing.SetResult(true);
    EXPECT_THAT(Picture(*board), ElementsAre("0.", "0.", "00"));
}

TEST_F(FlyAwayTest, PieceFiresItsDepartureAbilityWhereItTakesOff) {
    const auto board = Load({"001", "000", "F00"}, nullptr);
    Tile& start = *board->GetTile(0, 0);
    FlyAwayPiece& piece = *start.Piece()->As<FlyAwayPiece>();
    piece.SetDepartureAbility(board->Arena().Make<RemoveRhombusBombAbility>(1, true));
    EXPECT_NE(piece.Clone(board->Arena())->As<FlyAwayPiece>()->DepartureAbility(), piece.DepartureAbility());

    PlayTileExtension::Hit(start, *board, HitType::ABILITY, nullptr, false);

    EXPECT_THAT(Picture(*board), ElementsAre("00.", ".00", "..0"));
}

TEST_F(FlyAwayTest, MergesUseUpBothPiecesAndHitWhatIsWanted) {
    struct Case {
        std::function<Ability*(Arena&)> make;
        std::vector<std::string_view> before;
        std::vector<std::string> after;
    };
    const std::vector<Case> cases{
        {[](Arena& arena) { return arena.Make<FlyAwayByMergeAbility>(2); },
         {"101", "000", "FF0"},
         {".0.", "000", "..0"}},
        {[](Arena& arena) { return arena.Make<DynamicFlyAwayByMergeAbility>(2); },
         {"101", "000", "FF0"},
         {".0.", "000", "..0"}},
        {[](Arena& arena) { return arena.Make<FlyAwayWithEntityAbility>(); },
         {"001", "000", "HF0"},
         {"...", "000", "..0"}},
        // The carried line leaves out the tile that it fires from.
        {[](Arena& arena) { return arena.Make<DynamicFlyAwayWithEntityAbility>(); },
         {"001", "000", "HF0"},
         {"..1", "000", "..0"}},
    };
    for (const Case& test : cases) {
        const auto board = Load(test.before, nullptr);
        const std::array targets{board->GetTile(0, 0), board->GetTile(0, 0), board->GetTile(1, 0)};

        EXPECT_TRUE(test.make(board->Arena())->Run(*board, targets).IsDone());

        EXPECT_EQ(Picture(*board), test.after);
    }
}

TEST_F(FlyAwayTest, OfACopyStaysOnTheCopy) {
    InstantView instant;
    const auto board = Load({"010", "000", "001"}, &instant);
    Fire(*board, 0, 0);
    const std::vector<std::string> before = Picture(*board);
    const std::unique_ptr<PlayGameController> copy = board->Clone();
    Fire(*copy, 0, 0);
    EXPECT_EQ(Picture(*board), before);
    EXPECT_THAT(Picture(*copy), ElementsAre("0.0", "000", "00."));
}

}  // namespace
}  // namespace board
