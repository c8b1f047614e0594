/*
 * Fills a back end with its services, each a type registered under a name. Some names are written
 * here, others come from the class's own constant. Code elsewhere finds a service by its type
 * through Get, so a new one has to be added here before others can ask for it.
 */
#include "backend/services/all_services.h"

#include "backend/backend.h"
#include "backend/rankings/competition_service.h"
#include "backend/rankings/leaderboard_service.h"
#include "backend/services/account_service.h"
#include "backend/services/cloud_save_service.h"
#include "backend/services/cloud_services.h"
#include "backend/services/common_db_service.h"
#include "backend/services/control_center_service.h"
#include "backend/services/control_service.h"
#include "backend/services/country_service.h"
#include "backend/services/cross_promotion_service.h"
#include "backend/services/entry_service.h"
#include "backend/services/event_log_service.h"
#include "backend/services/gift_service.h"
#include "backend/services/level_service.h"
#include "backend/services/log_dump_service.h"
#include "backend/services/player_record_service.h"
#include "backend/services/remote_config_service.h"
#include "backend/services/sdk_config_service.h"
#include "backend/services/store_update_service.h"
#include "backend/services/time_services.h"
#include "backend/sheets/sheet_service.h"
#include "backend/sheets/solver_log_service.h"
#include "backend/team/chat_service.h"
#include "backend/team/team_service.h"

namespace backend {

void AddAllServices(Backend& servers) {
    // The operator's program recognises a back end's folder by the file ostrane.json, so a change
    // to this name has to be made there too.
    servers.Add<AccountService>(AccountService::name);
    // It asks AccountService only while it answers a request, not in its constructor, so the order
    // of these two lines doesn't matter to it.
    servers.Add<CloudSaveService>("imprinta");
    servers.Add<CommonDbService>("commondb");
    servers.Add<CompetitionService>(CompetitionService::name);
    // The stand-alone server asks for this one at its start to restore the clock, and for
    // ChatService to wake the teammates.
    servers.Add<ControlService>(ControlService::name);
    servers.Add<ControlCenterService>("controlcenter");
    servers.Add<CountryService>("country");
    servers.Add<DatabaseService>("database");
    servers.Add<CrossPromotionService>("crosspromotion");
    servers.Add<EntryService>("entry");
    servers.Add<EventLogService>("eventlog");
    // The operator's gifts go through this service, and messages and levels through
    // ControlCenterService.
    servers.Add<GiftService>("hollicot");
    servers.Add<LeaderboardService>(LeaderboardService::name);
    servers.Add<LevelService>("levels");
    servers.Add<LogDumpService>("logdumps");
    servers.Add<NtpService>(NtpService::name);
    servers.Add<PlayerRecordService>("pivrel");
    servers.Add<RemoteConfigService>("remoteconfig");
    servers.Add<StorageService>("storage");
    servers.Add<SdkConfigService>("sdkconfig");
    servers.Add<SheetService>(SheetService::name);
    servers.Add<SolverLogService>(SolverLogService::name);
    servers.Add<StoreUpdateService>("storeupdate");
    // A type of its own beside StoreUpdateService, so that Get can tell the two apart.
    servers.Add<StoreUpdateTestService>("storeupdate-test");
    servers.Add<TeamService>(TeamService::name);
    servers.Add<ChatService>(ChatService::name);
    servers.Add<TimeFunctionService>("timefunction");
    servers.Add<TimeService>("time");
}

}  // namespace backend
