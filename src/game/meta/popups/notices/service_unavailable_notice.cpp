/*
 * Tells players of server maintenance in two ways: a helper that swaps the text of an existing
 * connection label, and a view that shows or hides its own notice. Both ask OstraneHelper about a
 * list of needed services and share the wording of GetMaintenanceText. The helper keeps each
 * label's first text so that it can be put back, and the view polls each frame but redraws only on
 * a change.
 */
#include "game/meta/popups/notices/service_unavailable_notice.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/backend.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

using platform::OstraneHelper;

OstraneHelper::Services KeepersOfProgress() {
    OstraneHelper::Services services = OstraneHelper::OwnServices();
    services.push_back(platform::imprinta::ImprintaConfig::Url());
    return services;
}

// Remembers what labels said before an outage text replaced it, for as long as the labels exist.
struct NoConnectionLabels : foundation::Singleton<NoConnectionLabels> {
    struct Original {
        engine::Handle<engine::TextLabel> label;
        std::string text;
    };

    // The text is recorded on first sight, so this must be called before the label is changed. The
    // reference points into the vector and holds only until the next call.
    const std::string& OriginalOf(engine::TextLabel& label) {
        // Entries whose label is gone are dropped first, which keeps the list from growing as
        // popups come and go.
        std::erase_if(originalTexts, [](const Original& each) { return !each.label; });
        const auto known =
            std::ranges::find(originalTexts, &label, [](const Original& each) { return each.label.Get(); });
        if (known != originalTexts.end()) return known->text;
        originalTexts.push_back({&label, label.Text()});
        return originalTexts.back().text;
    }

    std::vector<Original> originalTexts;
};

}  // namespace

std::string ServiceUnavailableTextHelper::GetMaintenanceText(const Services& needed) {
    const auto end = OstraneHelper::ServiceUnavailableUntilUtc(needed);
    // The end may be unknown even during an outage, and then the text names no time.
    if (!end) return "Server maintenance in progress.\nPlease try again later.";
    return "Server maintenance in progress.\nPlease try again after " +
           foundation::ToText(end->ToLocal(), "M/d HH:mm") + ".";
}

void ServiceUnavailableTextHelper::ApplyNoConnectionText(const engine::SceneObject* root,
                                                         const Services& needed) {
    auto* const label = root ? root->GetBelow<engine::TextLabel>() : nullptr;
    if (!label) return;
    const std::string& original = NoConnectionLabels::Instance().OriginalOf(*label);
    label->SetText(OstraneHelper::IsServiceUnavailable(needed) ? GetMaintenanceText(needed) : original);
}

void ServiceUnavailableNoticeView::EachFrame() {
    // Before the first Refresh the stored state is empty, which differs from both true and false
    // and so leads to a refresh.
    if (lastIsServiceUnavailable != OstraneHelper::IsServiceUnavailable(KeepersOfProgress())) Refresh();
}

void ServiceUnavailableNoticeView::Refresh() {
    if (!visual) return;
    const OstraneHelper::Services needed = KeepersOfProgress();
    const bool isUnavailable = OstraneHelper::IsServiceUnavailable(needed);
    lastIsServiceUnavailable = isUnavailable;
    if (isUnavailable && messageTMP)
        messageTMP->SetText(ServiceUnavailableTextHelper::GetMaintenanceText(needed));
    visual->SetActive(isUnavailable);
}

void ServiceUnavailableNoticeView::Describe(engine::Fields& fields) {
    fields.Add("visual", visual).Add("messageTMP", messageTMP);
}

}  // namespace game
