/*
 * Decides from an address's scheme which app of the phone would take it, and shows a screen in
 * that app's name with the address on it. Mail addresses are unfolded into the letter they would
 * begin. Each public call passes Accept first, and one that is not accepted shows nothing.
 */
#include "engine/device/desktop/desktop_links.h"

#include "engine/device/desktop/system_screens.h"
#include "engine/net/url.h"

#include <map>

namespace engine {
namespace {

// Empty when no app of the phone handles it.
std::string AppFor(const std::string& url) {
    static const std::map<std::string, std::string> apps{{"http", "Browser"},
                                                         {"https", "Browser"},
                                                         {"mailto", "Mail"},
                                                         {"market", "Store"},
                                                         {"amzn", "Store"}};
    const size_t colon = url.find(':');
    const auto found = apps.find(url.substr(0, colon));
    // The colon is checked as well, because without one substr returns the whole text, and a bare
    // "http" would be found.
    return colon == url.npos || found == apps.end() ? "" : found->second;
}

std::string LetterOf(const std::string& url) {
    // For "mailto:help?subject=Hi" start is 7 and mark is 11, so 4 characters, "help", are the
    // recipient. Without a question mark the count is huge, and substr stops at the end of the
    // text.
    const size_t start = url.find(':') + 1, mark = url.find('?');
    std::string letter = "to: " + PercentDecode(url.substr(start, mark - start));
    for (const auto& [name, value] : DecodeForm(mark == url.npos ? "" : url.substr(mark + 1)))
        letter += name == "body" ? "\n\n" + value : "\n" + name + ": " + value;
    return letter;
}

}  // namespace

bool DesktopLinks::CanOpenUrl(const std::string& url) {
    // Accept stands first so that it runs for addresses no app handles, too.
    return Accept("CanOpenUrl " + url) && !AppFor(url).empty();
}

void DesktopLinks::OpenUrl(const std::string& url) {
    if (!Accept("OpenUrl " + url)) return;
    if (const std::string app = AppFor(url); app == "Mail") {
        ShowApp(app, "The game has begun this letter:", LetterOf(url));
    } else if (!app.empty()) {
        ShowApp(app, "The game has opened this address:", url);
    } else {
        ShowApp("Open with", "No app on this phone can open this address:", url);
    }
}

void DesktopLinks::OpenStore(const std::string& applicationId) {
    if (Accept("OpenStore " + applicationId))
        ShowApp("Store", "The game has opened the page of this app:", applicationId);
}

// The back action is empty because this screen has no answer to report.
void DesktopLinks::ShowApp(std::string app, std::string message, std::string address) {
    screens.Show({.name = app,
                  .look = SystemLook::App,
                  .title = app,
                  .message = std::move(message),
                  .rows = {{{SystemItemLook::Text, std::move(address)}}},
                  .buttons = {{"Back to the game"}},
                  .onBack = [] {}});
}

}  // namespace engine
