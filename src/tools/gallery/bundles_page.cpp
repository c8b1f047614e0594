/*
 * Builds a gallery page on which a tester fetches published level bundles and empties the cache.
 * The buttons call Fetch or Forget on a BundleExhibit, and Fetch runs one Download at a time. The
 * download reports its progress and its result through the string news, which a readout shows. A
 * fetched bundle is not opened here but at the next start.
 */
#include "engine/scene/scene_object.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "resources/bundles/asset_bundle_version_helper.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

constexpr const char* levelBundle = "dataset/master";

// The game's own start stays offline; here a tester fetches what has been published.
class BundleExhibit final : public Component {
public:
    void Fetch(resources::TestVersions tests) {
        // A press during a running download is ignored. The first press relies on an empty Task
        // counting as done.
        if (fetching.IsDone()) fetching = Download(tests);
    }
    void Forget() {
        resources::AssetBundleHelper::RemoveCache();
        news = "the cache is empty";
    }

    std::string news = "not asked yet";

private:
    Task<> Download(resources::TestVersions tests) {
        using resources::AssetBundleHelper;
        news = "asking ...";
        // Each progress report overwrites news, so the readout shows only the latest numbers.
        const auto show = [this](const resources::DownloadInfo& info) {
            news = fmt::format("{} of {} bytes", info.BytesTransferred, info.TotalByteCount);
        };
        const auto downloaded =
            co_await AssetBundleHelper::InitializeAsync(AssetBundleHelper::Storage(), tests, show);
        // An empty list means that nothing was fetched. Otherwise only the first bundle is named,
        // however many have come.
        news = downloaded.empty() ? "nothing newer has come"
                                  : fmt::format("{} opens at the next start", downloaded[0]);
    }

    // Kept so that Fetch can tell whether the last download has ended. It stands after news, to
    // which the download writes, and so is destroyed before it.
    Task<> fetching;
};

}  // namespace

void ShowBundles(SceneObject& page) {
    using namespace resources;
    auto& exhibit = page.Add<BundleExhibit>();
    // Asks for the bundle before the readout below first reads its version.
    AssetBundleHelper::GetOrLoadAssetBundle(levelBundle);
    AddTray(page, {-320, 170, 640, 300});
    AddBodyText(
        page,
        "The levels ship in bundles. Publish a newer one with publish_bundle, fetch it here and start again. "
        "With --fail storage:trickle=10 it comes slowly, with storage:cut only half way.",
        {-280, 200, 560, 240}, 28);
    OnClick(AddButton(page, "As a player", {-320, 30, 310, 100}),
            [&exhibit] { exhibit.Fetch(TestVersions::Excluded); });
    OnClick(AddButton(page, "As a tester", {10, 30, 310, 100}),
            [&exhibit] { exhibit.Fetch(TestVersions::Included); });
    OnClick(AddButton(page, "Empty the cache", {-200, -90, 400, 100}), [&exhibit] { exhibit.Forget(); });
    // Two separate versions: after a fetch the cached one can be ahead of the open one until the
    // next start.
    AddReadout(page, {0, -180}, [] {
        return fmt::format("open: version {}, cached: {}",
                           AssetBundleHelper::GetAssetBundleVersion(levelBundle),
                           AssetBundleVersionHelper::GetUserVersion(levelBundle));
    });
    AddReadout(page, {0, -240}, [&exhibit] { return exhibit.news; });
}

}  // namespace tools
