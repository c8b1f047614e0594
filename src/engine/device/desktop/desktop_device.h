/*
 * Declares a device whose answers can be changed while the game runs. The getters read the same
 * fields that the setters and the public members change, so a new value shows at the next call.
 */
#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/device.h"

namespace engine {

class Preferences;

class DesktopDevice final : public Device, public StandIn {
public:
    // Ids that the facts leave empty are made up once and remembered.
    DesktopDevice(DeviceFacts facts, Preferences& storage);

    const DeviceFacts& GetFacts() const override { return facts; }
    NetworkReachability GetReachability() const override { return reachability; }
    MemoryFigures Memory() override;
    void SetTrimListener(TrimListener listener) override;
    int MediaVolume() override;
    void SetMediaVolume(int volume) override;

    void SetOnline(bool isOnline);
    void TrimMemory(int level) const;

    // GetFacts hands out a reference to this, so a change also reaches callers that kept the
    // reference.
    DeviceFacts facts;
    MemoryFigures memory;

private:
    Preferences& storage;
    NetworkReachability reachability = NetworkReachability::ViaLocalNetwork;
    TrimListener trimListener;
};

}  // namespace engine
