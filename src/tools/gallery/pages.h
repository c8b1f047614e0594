/*
 * Lists the functions that build the gallery's pages. They share one signature, taking the object
 * to build on and returning nothing, so a caller can keep them in one table and treat them alike.
 * SceneObject is merely declared, which spares includers the engine's headers.
 */
#pragma once

namespace engine {
// Enough for references. Code that creates or uses the object itself needs engine/scene/scene.h as
// well.
class SceneObject;
}

namespace tools {

void ShowObjects(engine::SceneObject& page);
void ShowSprites(engine::SceneObject& page);
void ShowOrder(engine::SceneObject& page);
void ShowMasks(engine::SceneObject& page);
void ShowTexts(engine::SceneObject& page);
void ShowTags(engine::SceneObject& page);
void ShowFields(engine::SceneObject& page);
void ShowControls(engine::SceneObject& page);
void ShowSizing(engine::SceneObject& page);
void ShowDecorations(engine::SceneObject& page);
void ShowDrawing(engine::SceneObject& page);
void ShowSafeArea(engine::SceneObject& page);
void ShowButtons(engine::SceneObject& page);
void ShowLayouts(engine::SceneObject& page);
void ShowPopup(engine::SceneObject& page);
void ShowInput(engine::SceneObject& page);
void ShowPopups(engine::SceneObject& page);
// Adds one piece of badge news per type on each call, and shows its overlay at once.
void ShowNotices(engine::SceneObject& page);
// Makes its own "star" the current page of the shared PageManager, and loads a scene that is
// unloaded when the page is destroyed.
void ShowChanges(engine::SceneObject& page);
void ShowTabs(engine::SceneObject& page);
void ShowTables(engine::SceneObject& page);
void ShowPagers(engine::SceneObject& page);
void ShowScenes(engine::SceneObject& page);
void ShowTweens(engine::SceneObject& page);
void ShowEndings(engine::SceneObject& page);
void ShowAnimators(engine::SceneObject& page);
void ShowEffects(engine::SceneObject& page);
// Takes copies from the shared pool for as long as its trays exist.
void ShowPools(engine::SceneObject& page);
void ShowSounds(engine::SceneObject& page);
void ShowPhone(engine::SceneObject& page);
void ShowBundles(engine::SceneObject& page);
void ShowServices(engine::SceneObject& page);
void ShowAccount(engine::SceneObject& page);
void ShowRemoteValues(engine::SceneObject& page);
void ShowKeyValues(engine::SceneObject& page);
void ShowMobileSdk(engine::SceneObject& page);
void ShowConsent(engine::SceneObject& page);
// Goes wrong on purpose four times a second, so console messages are expected while it is open.
// The page must already be in a scene, whose templates it adds to.
void ShowMistakes(engine::SceneObject& page);

// The game's own parts, in the folder "game".
void ShowFrame(engine::SceneObject& page);
void ShowBars(engine::SceneObject& page);
void ShowEconomy(engine::SceneObject& page);
void ShowGamePopups(engine::SceneObject& page);
void ShowShop(engine::SceneObject& page);
void ShowLeague(engine::SceneObject& page);
void ShowSpin(engine::SceneObject& page);
void ShowTreasureRace(engine::SceneObject& page);
void ShowAds(engine::SceneObject& page);
void ShowChests(engine::SceneObject& page);
void ShowDialogue(engine::SceneObject& page);
void ShowDrawers(engine::SceneObject& page);
void ShowBubbles(engine::SceneObject& page);
void ShowTransitions(engine::SceneObject& page);
void ShowWidgets(engine::SceneObject& page);
void ShowSplines(engine::SceneObject& page);

// For the pages that show the status bars.
void AddStatusOverlay(engine::SceneObject& page);

}  // namespace tools
