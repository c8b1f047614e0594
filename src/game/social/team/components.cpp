#include "game/social/team/components.h"

#include "engine/scene/template_library.h"
#include "game/social/team/chat/chat_message_elements.h"
#include "game/social/team/chat/team_chat_list_item.h"
#include "game/social/team/chat/team_chat_ui.h"
#include "game/social/team/main_page_team_tab_button.h"
#include "game/social/team/popups/common_two_button_popup.h"
#include "game/social/team/popups/input_name_popup.h"
#include "game/social/team/popups/team_edit_popup.h"
#include "game/social/team/popups/team_info_popup.h"
#include "game/social/team/popups/team_member_list_item.h"
#include "game/social/team/popups/team_tutorial_popup.h"
#include "game/social/team/solo/team_create_ui.h"
#include "game/social/team/solo/team_list_item.h"
#include "game/social/team/solo/team_list_ui.h"
#include "game/social/team/team_scene_handler.h"
#include "game/social/team/team_screen.h"
#include "game/social/team/team_tab.h"
#include "game/social/team/widgets/gauges.h"
#include "game/social/team/widgets/input_field_checker.h"
#include "game/social/team/widgets/message_box.h"
#include "game/social/team/widgets/team_edit_holder.h"
#include "game/social/team/widgets/team_info_holder.h"
#include "game/social/team/widgets/team_top_node_handler.h"
#include "game/social/team/widgets/troupel_loading.h"
#include "game/social/team/widgets/troupel_locked_ui.h"

namespace game {

void RegisterTeamComponents() {
    using engine::RegisterComponent;
    RegisterComponent<MainPageTeamTabButton>("MainPageTeamTabButton");
    RegisterComponent<TeamTab>("TeamTab");
    RegisterComponent<TeamTutorialPopup>("TeamTutorialPopup");
    RegisterComponent<troupel::CommonTwoButtonPopup>("CommonTwoButtonPopup");
    RegisterComponent<troupel::GaugeWithText>("GaugeWithText");
    RegisterComponent<troupel::InputFieldChecker>("InputFieldChecker");
    RegisterComponent<troupel::InputNamePopup>("InputNamePopup");
    RegisterComponent<troupel::JobPositionTag>("JobPositionTag");
    RegisterComponent<troupel::MessageBox>("MessageBox");
    RegisterComponent<troupel::MessageBoxAnim>("MessageBoxAnim");
    RegisterComponent<troupel::MyTeamUI>("MyTeamUI");
    RegisterComponent<troupel::SelectBadgePopup>("SelectBadgePopup");
    RegisterComponent<troupel::TeamChatListItem>("TeamChatListItem");
    RegisterComponent<troupel::TeamChatNormal>("TeamChatNormal");
    RegisterComponent<troupel::TeamChatRequestHeart>("TeamChatRequestHeart");
    RegisterComponent<troupel::TeamChatRequestJoin>("TeamChatRequestJoin");
    RegisterComponent<troupel::TeamChatSystem>("TeamChatSystem");
    RegisterComponent<troupel::TeamChatUI>("TeamChatUI");
    RegisterComponent<troupel::TeamCreateUI>("TeamCreateUI");
    RegisterComponent<troupel::TeamEditHolder>("TeamEditHolder");
    RegisterComponent<troupel::TeamEditPopup>("TeamEditPopup");
    RegisterComponent<troupel::TeamInfoHolder>("TeamInfoHolder");
    RegisterComponent<troupel::TeamInfoPopup>("TeamInfoPopup");
    RegisterComponent<troupel::TeamListItem>("TeamListItem");
    RegisterComponent<troupel::TeamListUI>("TeamListUI");
    RegisterComponent<troupel::TeamMemberListItem>("TeamMemberListItem");
    RegisterComponent<troupel::TeamSceneHandler>("TeamSceneHandler");
    RegisterComponent<troupel::TeamSearchUI>("TeamSearchUI");
    RegisterComponent<troupel::TeamTopNodeHandler>("TeamTopNodeHandler");
    RegisterComponent<troupel::TroupelLoading>("TroupelLoading");
    RegisterComponent<troupel::TroupelLockedUI>("TroupelLockedUI");
    // The game has namesakes of these.
    RegisterComponent<troupel::CustomScaleAnimation>("Troupel_CustomScaleAnimation");
    RegisterComponent<troupel::Gauge>("Troupel_Gauge");
    RegisterComponent<troupel::HoverBubble>("Troupel_HoverBubble");
    RegisterComponent<troupel::TeamTab>("Troupel_TeamTab");
}

}  // namespace game
