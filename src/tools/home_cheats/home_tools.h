#pragma once

namespace game {
class MainPage;
}

namespace tools {

void RegisterHomeCheatComponents();
// From now on the lives follow the testers' clock.
void StartHomeTools();
// At each arrival: the page follows that clock too, and the panel gets the home's tabs.
void AttachHomeTools(game::MainPage& page);
void DetachHomeTools();

}  // namespace tools
