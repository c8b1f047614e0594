#pragma once

namespace game {

struct UserBundleData;

// The model of an offer. It keeps its state in the preferences, and has its own members in the cloud's
// record.
class IBundleItem {
public:
    virtual ~IBundleItem() = default;

    virtual void UploadData(UserBundleData& data) const = 0;
    virtual void SaveData(const UserBundleData& data) = 0;
    // Removes what SaveData would not overwrite.
    virtual void ClearDataBeforeSaveToClient() {}
};

}  // namespace game
