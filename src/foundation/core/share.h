#pragma once

namespace foundation {

// What the shared modules let a game's menu offer. This game has popups of its own for both.
class Share {
public:
    static void SendFeedback() {}
    static void ShowPrivacyPolicyNotice() {}
};

}  // namespace foundation
