#include "game/meta/popups/notices/notice_popups.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

namespace game {

void NoticePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickQuit", [this] { OnClickQuit(); });
}

void RegisterNoticeComponents() {
    engine::RegisterComponent<InternetConnectionPopup>("InternetConnectionPopup");
    engine::RegisterComponent<NoAdsPopup>("NoAdsPopup");
}

}  // namespace game
