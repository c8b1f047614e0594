#pragma once

namespace game {

// The economy's two steps of the program's start, around Platform::InitAsync.
class EconomyStart {
public:
    // After the other module contexts were added: the wallet is loaded as the last of them.
    static void BeforePlatform();
    static void AfterPlatform();
};

}  // namespace game
