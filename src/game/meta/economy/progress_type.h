#pragma once

#include <string_view>

namespace game {

// The figures of something that is collected: what there is, what the home's icon and the popup have shown of
// it, and what the last level added.
enum class ProgressType { Total, Icon, Popup, Delta };
constexpr std::string_view EnumNames(ProgressType) {
    return "Total, Icon, Popup, Delta";
}

class ICollectProgress {
public:
    virtual ~ICollectProgress() = default;

    virtual int DeltaCount() const = 0;
    virtual int TotalCount() const = 0;
    virtual int IconCount() const = 0;
    virtual int PopupCount() const = 0;
    // Adds what a won level has brought.
    virtual void UpdateProgress(int deltaCount) = 0;
    // The popup has shown the total.
    virtual void UpdatePopupProgress() = 0;
};

}  // namespace game
