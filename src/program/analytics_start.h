#pragma once

#include "program/options.h"

namespace program {

// Registers the action events, the senders and the attribution's module context, which must be the first.
// Before ApplicationEventHelper::Initialize, so that the backup hears of a quit before the hub logs it.
void SetUpAnalytics(const Options& options);
// What is due once a run, when the platform has started.
void ResumeAnalytics();

}  // namespace program
