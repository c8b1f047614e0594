#pragma once

namespace engine {

// Holds all sounds where they are, whether or not the application is paused: for as long as something else,
// such as an ad, is to be heard.
class AudioPause {
public:
    static bool IsSet();
    static void Set(bool paused);
};

}  // namespace engine
