/*
 * Opens the editor's popups from templates and keeps a handle to the one that is open. CreatePopup
 * closes the current popup, creates the next and registers it; the public methods then fill it.
 * The pickers are also moved to the pointer, after their rows exist, because the place depends on
 * the panel's size.
 */
#include "tools/editor/popups/popup_utility.h"

#include "engine/core/console.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/singleton.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {
namespace {

// A handle, since a popup can go without telling this class; CurrentPopup then finds none.
struct OpenPopup : foundation::Singleton<OpenPopup> {
    engine::Handle<LevelEditorPopup> popup;
};

// The lower bound wins when a panel is larger than the screen.
float KeepWithin(float value, float lowest, float highest) {
    return value < lowest ? lowest : std::min(value, highest);
}

// A box that grows beyond the screen has no button left to press. The console keeps the whole list.
std::string FirstLinesOf(std::string message) {
    constexpr int mostLines = 8;
    size_t end = 0;
    for (int line = 0; line < mostLines; ++line) {
        // Stops at the eighth line break, or returns the message whole when there are fewer. Of
        // ten lines, one break is left after the eighth, so the count below gives 1 + 1 = 2 more.
        end = message.find('\n', line == 0 ? 0 : end + 1);
        if (end == message.npos) return message;
    }
    engine::Console::Write(engine::ConsoleEntry::Log, message);
    const auto left =
        1 + std::count(message.begin() + static_cast<std::ptrdiff_t>(end) + 1, message.end(), '\n');
    return fmt::format("{}\n... and {} more", message.substr(0, end), left);
}

}  // namespace

LevelEditorPopup* PopupUtility::CurrentPopup() {
    return OpenPopup::Instance().popup.Get();
}

void PopupUtility::CloseCurrent() {
    if (LevelEditorPopup* const open = CurrentPopup()) open->ClosePopup();
}

template <typename Popup>
Popup& PopupUtility::CreatePopup(std::string_view templateName) {
    // The old popup closes while it is still the registered one, so its answer or action is dealt
    // with before the new one exists.
    CloseCurrent();
    engine::Scene& scene = engine::Scene::Current();
    Popup& popup = *scene.Assets().templates.Create(templateName, scene.Root())->template Get<Popup>();
    OpenPopup::Instance().popup = &popup;
    return popup;
}

engine::Task<DialogAnswer> PopupUtility::ShowMessageBox(const Dialog& dialog) {
    return CreatePopup<MessageBoxPopup>("MessageBoxPopup").Show(dialog);
}

void PopupUtility::Tell(std::string title, std::string message) {
    const engine::Task<DialogAnswer> unheard =
        ShowMessageBox({std::move(title), FirstLinesOf(std::move(message))});
}

void PopupUtility::ShowCollectColorPopup(board::CollectColorPiece& piece, PickerPopup::Action action) {
    auto& popup = CreatePopup<CollectColorPopup>("CollectColorPopup");
    popup.Initialize(piece, std::move(action));
    UpdatePopupPositionToMousePosition(popup);
}

void PopupUtility::ShowCreatorSelectionPopup(board::Creator& creator, PickerPopup::Action action) {
    auto& popup = CreatePopup<CreatorSelectionPopup>("CreatorSelectionPopup");
    popup.Initialize(creator, std::move(action));
    UpdatePopupPositionToMousePosition(popup);
}

// The panel hangs by its upper left corner from that of the screen.
void PopupUtility::UpdatePopupPositionToMousePosition(LevelEditorPopup& popup) {
    // Has to come before the areas are read, so that the rows just added count in the panel's
    // size.
    popup.GetScene().Settle();
    const engine::Rect root = popup.GetRootTransform().WorldArea();
    const engine::Vec2 size = popup.GetPopupTransform().Size(),
                       mouse = popup.GetScene().Input().PointerPosition() - engine::Vec2{root.x, root.Top()};
    // Both are measured from the screen's upper left corner with y pointing up, so places on the
    // screen have y at 0 or below. On a screen of 1000 x 800, a panel of 300 x 200 may lie at x 0
    // to 700 and y -600 to 0; a pointer at (900, -700) puts it at (700, -600).
    const engine::Vec2 place{KeepWithin(mouse.x, 0, root.width - size.x),
                             KeepWithin(mouse.y, size.y - root.height, 0)};
    engine::Console::Write(engine::ConsoleEntry::Log,
                           fmt::format("PopupUtility.CreatePopup: ({}, {}), mouse: ({}, {}), rect: {} x {}",
                                       place.x, place.y, mouse.x, -mouse.y, size.x, size.y));
    popup.GetPopupTransform().SetAnchoredPosition(place);
}

}  // namespace tools
