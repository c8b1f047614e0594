#pragma once

#include "engine/core/tasks/task.h"
#include "engine/net/url.h"
#include "platform/core/until_done.h"
#include "platform/deep_link/deep_link.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}
namespace platform {
struct FirebaseMessageArgs;
}

namespace game {

struct InventoryItem;

// The client of the operators' control centre, which sets this device's user level and leaves it messages:
// notices, and gifts that are given when the player confirms. Push messages are taken the same way.
class ControlCenter {
public:
    struct Msg {
        std::string ToString() const;
        void Fields(engine::JsonFields& fields);

        std::string idx{};
        std::string title{};  // these two are URL-encoded
        std::string desc{};
        std::string source{};  // empty or "inventory", or "shop"
        std::string item{};    // empty for a notice
        std::string amount{};
        std::string needAck{};
        std::string url{};
    };

    struct Data {
        void Fields(engine::JsonFields& fields);

        std::string protocolVer;
        int userLv = 0;
        std::vector<Msg> message;
    };

    static constexpr const char* protocolVersion = "2.1";

    // Before the platform's start-up. It fetches when that ends, and at each return from the background.
    static void BeforeSceneLoad();
    // Takes the messages in place of the alert, while it is set.
    static std::function<void(const Msg&)>& OnMessageArrived();

    // Nothing is asked offline, nor from a country where that would need consent.
    static engine::Task<platform::Tried> GetControlCenterInfo();
    // Without the messages that were used or say nothing.
    static std::optional<Data> ParseControlCenterInfo(const std::string& json);
    // One that the phone refuses, or the player dismisses, comes again with the next fetch.
    static void ShowAlert(const Msg& msg);
    // Gives its item and marks it as used, in one write.
    static void UseMessage(const Msg& msg);

    static void OnDeepLink(const std::string& host, const platform::DeepLinkParams& parameters);
    static void OnFIRMessageReceived(const platform::FirebaseMessageArgs& args);

private:
    static engine::FormFields CreateRequestParam();
    static void ValidateMessage(Data& data);
    // No alert of the service's stands over a level or its end. A push comes only once, and can't wait: who
    // closes the game on the level would lose its gift.
    static engine::Task<> DeliverAfterLevel(Msg msg);
    // A gift waits until the cloud's copy can't take it away again.
    static engine::Task<> Deliver(Msg msg);
    static void InvokeMessageCallback(const Msg& msg);
    static bool IsUsed(const Msg& msg);

    static void GainInventoryItem(const Msg& msg, int count);
    static void GainShopItem(const Msg& msg, int count);
    // An item "NAME_pkg" stands for the shop item NAME.
    static bool HandlePackageItem(const InventoryItem& item, int count, const Msg& msg);

    // Of the pushes that bring none; they may come any number of times.
    static constexpr const char* pushIdx = "fbmessage";
};

}  // namespace game
