#include "game/meta/popups/notices/service_unavailable_notice.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "platform/account/ostrane_helper.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

struct NoConnectionLabels : foundation::Singleton<NoConnectionLabels> {
    struct Original {
        engine::Handle<engine::TextLabel> label;
        std::string text;
    };

    const std::string& OriginalOf(engine::TextLabel& label) {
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

std::string ServiceUnavailableTextHelper::GetMaintenanceText() {
    const auto end = platform::OstraneHelper::ServiceUnavailableUntilUtc();
    if (!end) return "Server maintenance in progress.\nPlease try again later.";
    return "Server maintenance in progress.\nPlease try again after " +
           foundation::ToText(end->ToLocal(), "M/d HH:mm") + ".";
}

void ServiceUnavailableTextHelper::ApplyNoConnectionText(const engine::SceneObject* root) {
    auto* const label = root ? root->GetBelow<engine::TextLabel>() : nullptr;
    if (!label) return;
    const std::string& original = NoConnectionLabels::Instance().OriginalOf(*label);
    label->SetText(platform::OstraneHelper::IsServiceUnavailable() ? GetMaintenanceText() : original);
}

void ServiceUnavailableNoticeView::EachFrame() {
    if (lastIsServiceUnavailable != platform::OstraneHelper::IsServiceUnavailable()) Refresh();
}

void ServiceUnavailableNoticeView::Refresh() {
    if (!visual) return;
    const bool isUnavailable = platform::OstraneHelper::IsServiceUnavailable();
    lastIsServiceUnavailable = isUnavailable;
    if (isUnavailable && messageTMP) messageTMP->SetText(ServiceUnavailableTextHelper::GetMaintenanceText());
    visual->SetActive(isUnavailable);
}

void ServiceUnavailableNoticeView::Describe(engine::Fields& fields) {
    fields.Add("visual", visual).Add("messageTMP", messageTMP);
}

}  // namespace game
