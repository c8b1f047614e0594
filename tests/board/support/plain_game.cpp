/*
 * Turns pictures of text into playable boards and boards back into pictures. LayOutBoard creates
 * the tiles, entities, moves and one mission; FillBoard follows it with the step that completes
 * the load, and LoadBoard does both on a new controller. CreatePictured reads a symbol and Symbol
 * writes one, so a new symbol usually needs a change in both. In either direction the first string
 * is the top row, while y grows upwards from the bottom.
 */
#include "support/plain_game.h"

#include "board/entities/special_pieces.h"
#include "board/model/grid/normal_piece.h"

namespace board {

namespace {

// What the symbol stands for, or none.
Entity* CreatePictured(PlayGameController& controller, char symbol) {
    // The qualified name calls GameController's version directly, past one that PlayGameController
    // may have itself.
    const auto create = [&](EntityIndex index) { return controller.GameController::CreateEntity(index); };
    const auto createColored = [&](EntityIndex index, int color) {
        Entity* const entity = create(index);
        entity->As<IColor>()->SetColor(ColorIndex(color));
        return entity;
    };
    const auto createLine = [&](LineDirection direction) {
        Entity* const line = create(EntityIndex::LINE_PIECE);
        line->As<LinePiece>()->SetLineDirection(direction);
        return line;
    };
    // The distance from '0' or 'a' is the colour: '3' is a cube of colour 3 and 'c' a rainbow of
    // colour 2.
    if (symbol >= '0' && symbol <= '9') return createColored(EntityIndex::NORMAL_PIECE, symbol - '0');
    if (symbol >= 'a' && symbol <= 'f') return createColored(EntityIndex::RAINBOW_PIECE, symbol - 'a');
    switch (symbol) {
        // Gets no colour here, unlike the digits.
        case '?':
            return create(EntityIndex::NORMAL_PIECE);
        case 'H':
            return createLine(LineDirection::HORIZONTAL);
        case 'V':
            return createLine(LineDirection::VERTICAL);
        case 'B':
            return create(EntityIndex::BOMB_PIECE);
        case 'F':
            return create(EntityIndex::FLY_AWAY_PIECE);
        case 'C':
            return create(EntityIndex::DEFAULT_CREATOR);
        // Also reached by '.', '#' and '|', which describe the tile alone; the caller then adds no
        // entity.
        default:
            return nullptr;
    }
}

char Symbol(const Tile& tile) {
    // Asked first, because the tile of a creator is laid out invisible and would otherwise be
    // drawn as '#'.
    if (tile.HasCreator()) return 'C';
    const Entity* const piece = tile.Piece();
    if (!piece) return tile.Visible() ? '.' : tile.CanPassThroughPiece() ? '|' : '#';
    switch (piece->Index()) {
        case EntityIndex::LINE_PIECE:
            // A line that is not vertical shows as H, even one whose direction is still undecided.
            return piece->As<LinePiece>()->LineDirection() == LineDirection::VERTICAL ? 'V' : 'H';
        case EntityIndex::BOMB_PIECE:
            return 'B';
        case EntityIndex::FLY_AWAY_PIECE:
            return 'F';
        case EntityIndex::RAINBOW_PIECE:
            return static_cast<char>('a' + piece->GetColor().Value());
        case EntityIndex::NORMAL_PIECE:
            return static_cast<char>('0' + piece->GetColor().Value());
        default:
            return 'X';
    }
}

}  // namespace

void LayOutBoard(PlayGameController& controller, const std::vector<std::string_view>& picture,
                 const BoardOptions& options) {
    // Has to come before the size and the tiles are set. The picture needs at least one row, and
    // the first row gives the width, so the others must be no shorter.
    controller.InitializeBeforeLoad();
    controller.SetWidth(static_cast<int>(picture.front().size()));
    controller.SetHeight(static_cast<int>(picture.size()));
    for (int y = 0; y < controller.Height(); ++y) {
        for (int x = 0; x < controller.Width(); ++x) {
            Tile& tile = *controller.CreateTile(x, y);
            controller.Tiles().push_back(&tile);
            // Flips the rows: in a picture of 10, y 9 reads row 0 and y 0 reads row 9.
            const char symbol = picture[picture.size() - 1 - static_cast<size_t>(y)][static_cast<size_t>(x)];
            if (Entity* const entity = CreatePictured(controller, symbol)) tile.AddOrUpdateEntity(*entity);
            // Three sorts of invisible tile: '|' lets pieces fall through, while '#' and 'C' hold
            // them up. A '.' is an ordinary tile that is empty.
            tile.SetVisible(symbol != 'C' && symbol != '#' && symbol != '|');
            tile.SetCanPassThroughPiece(symbol != 'C' && symbol != '#');
        }
    }
    controller.SetAllowedMove(options.moves);
    controller.SetInitialAllowedMove(options.moves);
    // A clone in the board's own arena, so that the wanted piece and the goal set below do not end
    // up in the template that the game holds.
    Mission* const mission = controller.Initializer()
                                 .MissionTemplates()
                                 .at(MissionIndex::DESTROY_ENTITY)
                                 ->Clone(controller.Arena());
    mission->SetMissionEntity(controller.Templates().Make<NormalPiece>(options.wanted));
    static_cast<DestroyEntityMission*>(mission)->SetGoal(options.goal);
    controller.Missions() = {mission, nullptr, nullptr, nullptr};
    // Runs last, with tiles and missions in place but before FillBoard completes the load, so a
    // test can still change what the board starts with.
    if (options.prepare) options.prepare(controller);
}

void FillBoard(PlayGameController& controller, const std::vector<std::string_view>& picture,
               const BoardOptions& options) {
    LayOutBoard(controller, picture, options);
    controller.InitializeAfterLoad();
}

std::unique_ptr<PlayGameController> LoadBoard(std::shared_ptr<const IGameInitializer> game,
                                              const std::vector<std::string_view>& picture,
                                              const BoardOptions& options) {
    auto controller = std::make_unique<PlayGameController>(
        std::move(game),
        PlayGameController::Options{
            .view = options.view, .configuration = options.configuration, .seed = options.seed});
    FillBoard(*controller, picture, options);
    return controller;
}

// The views point to string literals, which last for the whole program, so they may be returned.
std::vector<std::string_view> FullBoardPicture() {
    std::vector<std::string_view> picture(10, "?????????");
    picture.front() = "CCCCCCCCC";
    return picture;
}

std::vector<std::string> Picture(const PlayGameController& controller) {
    std::vector<std::string> picture(static_cast<size_t>(controller.Height()));
    for (const Tile* tile : controller.Tiles()) {
        // Appends in the order of Tiles(), which LayOutBoard fills from left to right within a
        // row; another order would mix up the columns.
        picture[static_cast<size_t>(controller.Height() - 1 - tile->Y())] += Symbol(*tile);
    }
    return picture;
}

}  // namespace board
