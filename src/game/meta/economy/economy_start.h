#pragma once

namespace game {

// The economy's step of the program's start; the Director does what follows Platform::InitAsync.
class EconomyStart {
public:
    // After the other module contexts were added: the wallet is loaded as the last of them.
    static void BeforePlatform();
};

}  // namespace game
