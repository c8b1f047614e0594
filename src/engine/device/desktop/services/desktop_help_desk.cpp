/*
 * Offers a help desk made of screens: a list of questions with answers, and a conversation with
 * support. Install must have been accepted before either is opened, because Take throws otherwise;
 * it also keeps the request's metadata for the screen that lists it. The player's sentences and
 * push messages append to the same conversation, which OpenConversation shows. Each report of the
 * unread count goes through SetUnreadCount, which tells the listener.
 */
#include "engine/device/desktop/services/desktop_help_desk.h"

#include "engine/device/desktop/system_screens.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

namespace engine {
namespace {

struct HelpExchange {
    const char* asked;
    const char* answer;
};

constexpr std::array<HelpExchange, 8> helpQuestions{{
    {"How do I play?",
     "Tap two or more cubes of one colour that touch. Reach the goals before your moves run out."},
    {"How do I make special pieces?",
     "Tap a large group of cubes. The larger the group, the stronger the piece that it leaves."},
    {"How do I get more lives?",
     "Lives come back by themselves in time. You can also ask your team, or refill them with coins."},
    {"What are coins for?",
     "They buy lives, boosters and extra moves. You earn some with every level that you win."},
    {"How do I join a team?",
     "Once teams have opened for you, pick one on the team page, or found your own."},
    {"How do I keep my progress?",
     "Sign in from the settings. On a new phone, sign in with the same account."},
    {"My purchase has not arrived.",
     "Start the game again while you are online. If it is still missing, contact us."},
    {"How do I turn off notifications?",
     "Open the settings of your phone, choose the game and turn its notifications off."},
}};

// Here asked is what the player sends and answer is what support replies at once.
constexpr std::array<HelpExchange, 3> helpSentences{{
    {"I have lost my progress.", "Sorry to hear that! We are looking for your saved game."},
    {"A purchase is missing.", "We are checking it with the store and will write again."},
    {"Thank you!", "You are welcome. Have fun!"},
}};

constexpr size_t messagesShown = 4, metadataListed = 6;

// The frame shared by the pages here; callers add their own rows. Neither the button nor the way
// back has anything to do beyond leaving the page.
SystemScreen HelpPage(std::string name, std::string title, std::string message = "") {
    return {.name = std::move(name),
            .look = SystemLook::App,
            .title = std::move(title),
            .message = std::move(message),
            .buttons = {{"Close"}},
            .onBack = [] {}};
}

}  // namespace

void DesktopHelpDesk::Install(const std::string& appId, const std::string& domain, const Texts&) {
    // Takes over the result of Accept, so an install that meets a fault leaves the desk unusable,
    // even after an earlier one succeeded. The texts are ignored.
    isInstalled = Accept(fmt::format("Install {} {}", appId, domain));
}

void DesktopHelpDesk::ShowFAQs(const Request& request) {
    if (!Accept("ShowFAQs")) return;
    // Comes before the page is built, so a desk that is not installed throws without showing a
    // screen.
    Take(request);
    SystemScreen page = HelpPage("Help", "Help", "What would you like to know?");
    for (const HelpExchange& question : helpQuestions) {
        // Copies the question, which is just two pointers to literals, so the handler can run long
        // after this loop.
        const auto open = [this, question] {
            SystemScreen answer = HelpPage("HelpAnswer", "Help", question.asked);
            answer.rows = {{{SystemItemLook::Text, question.answer}}};
            screens.Show(std::move(answer));
        };
        page.rows.push_back({{SystemItemLook::Link, question.asked, open}});
    }
    page.rows.push_back({{SystemItemLook::Key, "Contact us", [this] { OpenConversation(); }}});
    screens.Show(std::move(page));
}

void DesktopHelpDesk::ShowConversation(const Request& request) {
    if (!Accept("ShowConversation")) return;
    Take(request);
    OpenConversation();
}

void DesktopHelpDesk::RequestUnreadMessageCount() {
    // Sets the count to itself, only so that the listener hears it.
    if (Accept("RequestUnreadMessageCount")) SetUnreadCount(unreadCount);
}

void DesktopHelpDesk::RegisterPushToken(const std::string& token) {
    if (Accept("RegisterPushToken")) pushToken = token;
}

void DesktopHelpDesk::HandlePushNotification(const Texts& data) {
    // A push without an "alert" changes nothing; one with it adds a line and raises the count by
    // one.
    if (!Accept("HandlePushNotification") || !data.contains("alert")) return;
    conversation.push_back("Support: " + data.at("alert"));
    SetUnreadCount(unreadCount + 1);
}

void DesktopHelpDesk::Take(const Request& request) {
    if (!isInstalled) throw std::logic_error("the help desk was not installed");
    // Replaces the metadata of the request before instead of merging with it.
    metadata = request.customMetadata;
}

void DesktopHelpDesk::OpenConversation() {
    // Opening counts as reading, so the listener hears of zero before the screen is shown.
    SetUnreadCount(0);
    // Hands over a function instead of a finished page, so whenever it runs it reads the
    // conversation as it stands then, with the sentences sent since.
    screens.Show([this] {
        SystemScreen page = HelpPage("Conversation", "Support");
        // Starts at the last four lines: with five it begins at index 1. The min keeps the
        // unsigned subtraction from wrapping when there are fewer, as with the single greeting at
        // the start.
        for (size_t i = conversation.size() - std::min(conversation.size(), messagesShown);
             i < conversation.size(); ++i)
            page.rows.push_back({{SystemItemLook::Text, conversation[i]}});
        for (const HelpExchange& sentence : helpSentences) {
            // Adds the sentence and its reply together, in that order, and leaves the unread count
            // alone.
            const auto send = [this, sentence] {
                conversation.push_back(fmt::format("You: {}", sentence.asked));
                conversation.push_back(fmt::format("Support: {}", sentence.answer));
            };
            page.rows.push_back({{SystemItemLook::Link, sentence.asked, send}});
        }
        page.rows.push_back({{SystemItemLook::Key, "What support is told", [this] { OpenMetadata(); }}});
        return page;
    });
}

void DesktopHelpDesk::OpenMetadata() {
    std::vector<SystemItem> lines;
    // The device's id is a secret, and pictures of this screen go round.
    for (const auto& [key, value] : metadata)
        lines.push_back(
            {SystemItemLook::Text, fmt::format("{}: {}", key, key == "vid" ? "(hidden)" : value)});
    screens.ShowList(HelpPage("HelpMetadata", "Support", "This goes with each request:"), std::move(lines),
                     metadataListed);
}

void DesktopHelpDesk::SetUnreadCount(int count) {
    // Stored before the listener is called, and also when there is none, so a later request can
    // still report it.
    unreadCount = count;
    if (listener) listener("receivedUnreadMessageCount", {{"count", std::to_string(count)}});
}

}  // namespace engine
