/*
 * Checks how asset bundles are listed, downloaded, cached and opened, against test servers. The
 * fixture lays out a game that ships version 2 of one bundle, points the engine's global folders
 * at it and starts the platform. The tests then publish other versions, call Update() to fetch
 * them and News() to read the text that tells which copy is in use. A bundle that News() has
 * opened stays in use for the run, so whether News() comes before or after Update() decides what a
 * test sees.
 */
#include "backend/services/cloud_services.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "engine/graphics/texture.h"
#include "platform/content/firebase_database.h"
#include "platform/content/firebase_storage.h"
#include "platform/http/web_request_helper.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "resources/bundles/asset_bundle_version_helper.h"
#include "resources/cache/bundled_sprite.h"
#include "support/folders.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace resources;
using engine::AssetBundle;
using testing::ElementsAre;

// The slash makes a subfolder of the shipped assets, while in the address of a download it turns
// into an encoded bar, "dataset%7Cmaster".
const std::string name = "dataset/master";

// The text marks the version, and the picture gives the type checks something that is not text.
// The 5000 bytes of filling give the bundle bulk, so that a slowed download reports its progress
// more than five times and a cut after 900 bytes loses part of it.
std::string BundleSaying(const std::string& text) {
    return AssetBundle::Pack({{"news.txt", text},
                              {"dot.png", engine::Texture(3, 2).ToPng()},
                              {"filling.bytes", std::string(5000, 'x')}});
}

// A game that ships version 2.
class BundlesTest : public PlatformTest {
protected:
    BundlesTest() {
        const std::filesystem::path root = folder.Path() / "assets";
        // ReplaceFile() returns an error that converts to true on failure, hence EXPECT_FALSE for
        // a file that was written.
        EXPECT_FALSE(engine::ReplaceFile(root / "AssetBundle/Android" / name, BundleSaying("shipped")));
        EXPECT_FALSE(engine::ReplaceFile(
            root / "AssetBundle/Android/version.json",
            R"({"versionDict":{"dataset/master":[{"version":2,"minAppVersion":"1.0"}]}})"));
        // The link must be made before SetRoot(), because Root() still has to name the real
        // resources here. Through it the platform finds its tables under the temporary root as
        // well.
        std::filesystem::create_directory_symlink(engine::Resources::Root() / "tables", root / "tables");
        engine::Resources::SetRoot(root);
        engine::SetDataFolder(folder.Path() / "data");
        preferences.SetInt(FirebaseInitializer::checkedPermissionKey, 1);
        Start();
    }
    // Both folders are global to the process and would otherwise lead the next test into a
    // temporary folder that is gone. This body runs before the member that owns the folder is
    // destroyed.
    ~BundlesTest() override {
        engine::Resources::SetRoot({});
        engine::SetDataFolder(dataFolderBefore);
    }

    // Used for the first start and for later ones. The loop has to run until the Firebase check
    // has finished before the storage and the database are handed to the helper.
    void Start() {
        FirebaseInitializer::BeforeSceneLoad();
        StartPlatform();
        loop.RunUntil(FirebaseInitializer::FinishedCheckFirebase);
        engine::Console::SetEnabled(true);
        AssetBundleHelper::SetStorage(std::make_shared<FirebaseStorage>());
        AssetBundleHelper::SetDatabase(std::make_shared<FirebaseDatabase>());
    }
    void StartAgain() {
        Restart();
        Start();
    }
    // Nothing advances a task but the loop, so it is run until the task is done. EXPECT_TRUE notes
    // a task that did not finish in the time the loop allows.
    template <typename T>
    T Await(engine::Task<T> task) {
        EXPECT_TRUE(loop.RunUntil([&] { return task.IsDone(); }));
        return task.Result();
    }
    // Returns the names of the bundles that were fetched, so an empty list stands both for
    // "nothing newer" and for a failed update. The progress is added to reports, which is not
    // emptied between calls.
    std::vector<std::string> Update(TestVersions tests = TestVersions::Excluded) {
        return Await(AssetBundleHelper::InitializeAsync(
            AssetBundleHelper::Storage(), tests,
            [this](const DownloadInfo& info) { reports.push_back(info); }));
    }
    // The bytes go out as they are, which lets tests publish content that is no bundle.
    void Publish(int version, std::string bytes) {
        backend::PublishBundle(servers, {.name = name, .version = version, .bytes = std::move(bytes)});
    }
    static std::optional<std::string> News() {
        return AssetBundleHelper::LoadAsset<std::string>(name, "news.txt");
    }

    TemporaryFolder folder;
    // Initialized before the constructor's body runs, so it still gets the folder that was set
    // before this test.
    std::filesystem::path dataFolderBefore = engine::DataFolder();
    std::vector<DownloadInfo> reports;
};

TEST_F(BundlesTest, ANewerVersionComesWithProgressAndOpensAtTheNextStart) {
    EXPECT_EQ(News(), "shipped");
    Publish(3, BundleSaying("new"));
    // Slowing the storage splits the transfer into many pieces, which is what makes more than five
    // reports possible.
    servers.SetFault("storage", {.trickle = 10});
    EXPECT_THAT(Update(), ElementsAre(name));
    ASSERT_GT(reports.size(), 5u);
    EXPECT_EQ(reports.back().BytesTransferred, std::ssize(BundleSaying("new")));
    // The shipped copy was opened by the first News(), so version 3 waits in the cache until the
    // next start.
    EXPECT_EQ(News(), "shipped");

    StartAgain();
    EXPECT_EQ(Await(AssetBundleHelper::LoadAssetAsync<std::string>(name, "news.txt")), "new");
    EXPECT_EQ(AssetBundleHelper::GetAssetBundleVersion(name), 3);
    EXPECT_THAT(Update(), ElementsAre());

    // Without the cache the game falls back to what it ships, as no Update() follows to fetch
    // version 3 again.
    AssetBundleHelper::RemoveCache();
    StartAgain();
    EXPECT_EQ(News(), "shipped");
}

// Version 9 asks for game 1.0.1 and is withheld even from testers, although it is the highest.
// Version 5 is a test version: the first update skips it, the second takes it. No bundle was
// opened before, so News() reads "5" without a restart.
TEST_F(BundlesTest, PlayersGetNoVersionForTestersOrForANewerGame) {
    backend::PublishBundle(
        servers, {.name = name, .version = 9, .minAppVersion = "1.0.1", .bytes = BundleSaying("9")});
    backend::PublishBundle(servers,
                           {.name = name, .version = 5, .isTestVersion = true, .bytes = BundleSaying("5")});
    EXPECT_THAT(Update(), ElementsAre());
    EXPECT_THAT(Update(TestVersions::Included), ElementsAre(name));
    EXPECT_EQ(News(), "5");
}

TEST_F(BundlesTest, AFailedDownloadChangesNothing) {
    Publish(3, BundleSaying("cached"));
    Update();
    Publish(4, BundleSaying("newer"));
    // Version 4 is on offer during the whole loop, so an empty result comes from the fault and not
    // from a lack of news. Faults are cleared after each round to keep them from adding up.
    for (const auto& [service, fault] :
         std::vector<std::pair<std::string, std::string>>{{"storage", "cut"},
                                                          {"storage", "silent"},
                                                          {"storage", "status=403"},
                                                          {"storage", "body=other"},
                                                          {"database", "silent"},
                                                          {"database", "down"},
                                                          {"database", "body={"}}) {
        servers.SetFault(service, backend::Fault::Parse(fault));
        const double start = loop.Time();
        EXPECT_THAT(Update(), ElementsAre()) << service << fault;
        // Silent servers count too: the update has to give up in under 4 seconds of the loop's
        // time.
        EXPECT_LT(loop.Time() - start, 4) << service << fault;
        servers.ClearFaults();
    }
    // This download succeeds, but its 900 bytes are no whole bundle. It must not replace the
    // cached version 3, which the last two checks still find.
    Publish(5, BundleSaying("damaged before it was published").substr(0, 900));
    EXPECT_THAT(Update(), ElementsAre());
    EXPECT_EQ(News(), "cached");
    EXPECT_EQ(AssetBundleHelper::GetAssetBundleVersion(name), 3);
}

TEST_F(BundlesTest, ACachedCopyThatWontOpenGivesWayAndIsFetchedAgain) {
    Publish(3, BundleSaying("cached"));
    Update();
    // The file is cut before this run has opened it, so the first News() meets the damage.
    std::filesystem::resize_file(AssetBundleHelper::GetCachePath(name), 100);
    EXPECT_EQ(News(), "shipped");
    // The version falls back from 3 to the shipped 2 along with the content. That makes version 3
    // count as newer again, and the update below fetches it.
    EXPECT_EQ(AssetBundleHelper::GetAssetBundleVersion(name), 2);
    EXPECT_EQ(TimesLogged("Asset bundle load error"), 1);
    EXPECT_THAT(Update(), ElementsAre(name));
}

TEST_F(BundlesTest, AssetsHaveTheirTypeAndOutliveTheirBundle) {
    const auto sprite =
        AssetBundleHelper::LoadAsset<engine::SpriteRef>(name, "dot.png", AfterLoad::UnloadBundle);
    ASSERT_TRUE(sprite);
    // The bundle was unloaded right after the load, yet the sprite still holds its texture: 3 by 2
    // pixels of 4 bytes make 24.
    EXPECT_EQ((*sprite)->texture->Pixels().size(), 3u * 2 * 4);
    EXPECT_EQ(AssetBundleHelper::LoadAsset<std::string>(name, "dot.png"), std::nullopt);
    EXPECT_EQ(AssetBundleHelper::LoadAsset<std::string>("dataset/none", "news.txt"), std::nullopt);
    // One line for the wrong type and one for the unknown bundle. The synchronous load answers
    // both with nullopt, whereas the asynchronous one below throws.
    EXPECT_EQ(TimesLogged("loaded asset is null!!"), 2);
    EXPECT_THROW(Await(AssetBundleHelper::LoadAssetAsync<std::string>("dataset/none", "news.txt")),
                 std::runtime_error);
    // A name that climbs out of the cache folder is refused before a path is made of it.
    EXPECT_THROW(AssetBundleHelper::GetCachePath("../preferences"), std::invalid_argument);
}

TEST_F(BundlesTest, AToolPublishesThroughTheBackEnds) {
    ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "made", BundleSaying("uploaded")));
    // The file goes up before the list names version 7, so the list does not point at a file that
    // is not there yet.
    Await(AssetBundleHelper::Storage()->UploadFile(AssetBundleHelper::GetRemotePath(name, "Android", 7),
                                                   folder.Path() / "made", "application/x-bundle"));
    const std::string list = AssetBundleVersionHelper::GetRemoteVersionPath("Android", name);
    EXPECT_TRUE(Await(AssetBundleHelper::Database()->SetValueAsyncEditorOnly(
        list, std::vector{AssetBundleVersion(7, "1.0.0")})));
    Update(TestVersions::Included);
    EXPECT_EQ(News(), "uploaded");
}

TEST_F(BundlesTest, ABundleWithAHashIsDownloadedOnce) {
    Publish(3, BundleSaying("three"));
    Publish(4, "no bundle");
    std::vector<std::string> outcomes;
    // Version 3 is asked for twice with the same hash and needs one download. Version 4 has the
    // same hash but another address, and is fetched: two GET requests for three calls.
    for (const char* version : {"3", "3", "4"}) {
        const std::string url =
            "https://storage.backend.test/file?path=Assets/AssetBundle/Android/dataset%7Cmaster/ver_" +
            std::string(version);
        WebRequestHelper::DownloadAssetBundle(
            url, WebRequestHelper::BundleHash{1}, 3,
            [&](const WebRequestError& error, const AssetBundleRef& bundle) {
                outcomes.push_back(bundle ? *bundle->Read("news.txt") : error.text);
            },
            {});
        // Gives the callback time to arrive before the next request, which keeps the outcomes in
        // order and lets the second call find the first one's copy.
        loop.RunFor(1);
    }
    EXPECT_THAT(outcomes, ElementsAre("three", "three", testing::HasSubstr("byte 0")));
    EXPECT_EQ(std::ranges::count(servers.Requests("storage"), "GET", &backend::Request::method), 2);
}

}  // namespace
}  // namespace platform
