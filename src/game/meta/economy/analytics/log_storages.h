#pragma once

#include "platform/log_upload/log_storage_base.h"

// Which dumps are uploaded. Their names end with their time, so the greatest is the newest.

namespace game {

// The newest two, whatever the letters' case.
class LogStorage final : public platform::LogStorageBase {
public:
    Paths SelectLogFiles(Paths all) override;
};

// The newest three.
class UploadTestStorage final : public platform::LogStorageBase {
public:
    Paths SelectLogFiles(Paths all) override;
};

}  // namespace game
