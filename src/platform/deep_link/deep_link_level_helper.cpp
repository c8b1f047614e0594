/*
 * Takes a level number and a version from the activation link and fetches that level's data from
 * the level service. Initialize runs the steps in order, but GetLevelDataFromServer reads the link
 * again through Level and IsCurrentVersion, so it also works when called alone. LinkedLevel holds
 * what was read and fetched last. A failed fetch gives an empty string and leaves the stored data
 * as it was.
 */
#include "platform/deep_link/deep_link_level_helper.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/platform.h"
#include "platform/deep_link/deep_link.h"
#include "platform/http/json_validator.h"
#include "platform/http/service_address.h"

namespace platform {
namespace {

constexpr const char* serverErrorTitle = "서버 에러";

// The defaults stand for the shipped level: without a level in the link nothing here changes and
// nothing is fetched.
struct LinkedLevel : foundation::Singleton<LinkedLevel> {
    std::string version = DeepLinkLevelHelper::CURRENT_VERSION_STRING;
    int level = 0;
    std::string levelData;
};

struct ErrorResponse {
    std::string detail;

    void Fields(engine::JsonFields& fields) { fields("detail", detail); }
};

// Only data is marked as required, and only data is used after reading.
struct SuccessResponse {
    std::string project_path;
    std::string tag;
    engine::JsonObject data;

    void Fields(engine::JsonFields& fields) {
        fields("project_path", project_path);
        fields("tag", tag);
        fields.Required("data", data);
    }
};

// Nothing when the body has not the shape of JSON; and after an alert with that title when it doesn't fit.
template <typename Response>
std::optional<Response> ReadLevelReply(const std::string& body, const char* failureTitle) {
    if (!JsonValidator::Validate(body)) return std::nullopt;
    try {
        return engine::FromJsonText<Response>(body);
    } catch (const engine::JsonError& error) {
        DeepLinkLevelHelper::ShowAlert(failureTitle, "");
        foundation::QorviLogger::Log(error.what());
        return std::nullopt;
    }
}

void ShowLevelFailure(const engine::HttpResponse& response) {
    constexpr int forbidden = 403;
    // A 403 is answered before the body is looked at, with a request to check the VPN settings.
    // For other failures the alert shows the detail that the server sent.
    if (response.status == forbidden)
        return DeepLinkLevelHelper::ShowAlert(serverErrorTitle, "VPN 설정을 확인해주세요.");
    if (const auto reply =
            ReadLevelReply<ErrorResponse>(response.body, "Deserialize Exception. 플랫폼 팀에 문의해주세요"))
        DeepLinkLevelHelper::ShowAlert(serverErrorTitle, reply->detail);
}

}  // namespace

engine::Task<> DeepLinkLevelHelper::Initialize() {
    SetLevel();
    SetVersion();
    co_await GetLevelDataFromServer();
}

// It guards the version too: a link with a version but no level counts as having neither.
bool DeepLinkLevelHelper::HasLevelParam() {
    const auto& params = DeepLinkReceiver::UrlParamDict();
    return params && params->contains(LEVEL_KEY_STRING);
}

void DeepLinkLevelHelper::SetVersion() {
    if (HasLevelParam() && DeepLinkReceiver::UrlParamDict()->contains(VERSION_KEY_STRING))
        LinkedLevel::Instance().version = DeepLinkReceiver::UrlParamDict()->at(VERSION_KEY_STRING);
}

void DeepLinkLevelHelper::SetLevel() {
    if (!HasLevelParam()) return;
    int& level = LinkedLevel::Instance().level;
    // Text that is not a number leaves the former level in place.
    level = engine::ParseNumber(engine::Trim(DeepLinkReceiver::UrlParamDict()->at(LEVEL_KEY_STRING)))
                .value_or(level);
}

// The link is read first, so the answer doesn't depend on an earlier SetVersion. An empty version,
// as in "level=12&version=", also means the shipped level.
bool DeepLinkLevelHelper::IsCurrentVersion() {
    SetVersion();
    const std::string& version = LinkedLevel::Instance().version;
    return version.empty() || version == CURRENT_VERSION_STRING;
}

int DeepLinkLevelHelper::Level() {
    SetLevel();
    return LinkedLevel::Instance().level;
}

const std::string& DeepLinkLevelHelper::LevelData() {
    return LinkedLevel::Instance().levelData;
}

engine::Task<std::string> DeepLinkLevelHelper::GetLevelDataFromServer() {
    const int level = Level();
    // This call also refreshes the stored version that the query below sends. For
    // "play?level=12&version=3" it is false, and the request carries level=12 and version=3 beside
    // the repoid.
    if (IsCurrentVersion()) co_return "";
    const std::string query = engine::EncodeForm({{"repoid", DeepLinkConstant::RepoId()},
                                                  {LEVEL_KEY_STRING, std::to_string(level)},
                                                  {VERSION_KEY_STRING, LinkedLevel::Instance().version}});
    const engine::HttpResponse response = co_await engine::SendHttp({ServiceUrl("levels", "/?" + query)});
    if (!response.IsOk()) {
        ShowLevelFailure(response);
        co_return "";
    }
    const auto reply =
        ReadLevelReply<SuccessResponse>(response.body, "Deserialize Exception. 플랫폼팀에 문의해주세요");
    // ReadLevelReply has already dealt with the reason, so the caller only sees that nothing came.
    if (!reply) co_return "";
    // Only the data part is kept, written out as JSON again; the caller gets a copy of what
    // LevelData returns from now on.
    co_return LinkedLevel::Instance().levelData = engine::ToJsonText(reply->data);
}

void DeepLinkLevelHelper::ShowAlert(const std::string& title, const std::string& message) {
    // There is one button and nothing to decide, so the answer is ignored.
    Platform::SystemAlert(title, message, "OK", "", [](bool) {});
}

}  // namespace platform
