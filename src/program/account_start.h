#pragma once

namespace program {

// Registers the social networks, and those who listen to the account. Before OstraneHelper::Init.
void SetUpAccount();

}  // namespace program
