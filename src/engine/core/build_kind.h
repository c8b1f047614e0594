#pragma once

namespace engine {

// The same libraries make two programs: the one for the stores, and the one for designers and testers.
enum class BuildKind { Player, Tester };

// The player's, until the program says otherwise when it starts.
BuildKind CurrentBuildKind();
void SetBuildKind(BuildKind kind);

}  // namespace engine
