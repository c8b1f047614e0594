#include "platform/cloud_save/backend.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/cloud_save/object_ext.h"
#include "platform/core/module_guard.h"
#include "platform/rest/signed_reply.h"

namespace platform::imprinta {
namespace {

using foundation::QorviLogger;

struct BackendSettings : foundation::Singleton<BackendSettings> {
    const std::string apiRootUrl = ImprintaConfig::Url();
    const float timeOutSec = static_cast<float>(ImprintaConfig::TimeOutSec());
};

void LogCall(const std::string& text) {
    QorviLogger::Log("Imprinta :: Backend :: " + text);
}

template <typename Record>
Backend::Call<Record> CallRestApi(std::string path, std::string body, BackendHeaderHandler handler) {
    const BackendSettings& settings = BackendSettings::Instance();
    const std::string apiUrl = settings.apiRootUrl + path;
    const RestReply<Record> reply =
        co_await PostForJson<Record>({.url = apiUrl,
                                      .body = std::move(body),
                                      .timeoutSec = settings.timeOutSec,
                                      .headers = handler.Headers(),
                                      .packing = handler.UseGzip() ? RestPacking::Gzip : RestPacking::Plain,
                                      .largestReply = engine::HttpRequest::longReply});
    LogCall("apiUrl : " + apiUrl);
    LogCall("resultStr : " + reply.text);
    LogCall("error text : " + reply.error.text);
    if (!ValidateApiResponse(reply, "Imprinta", apiUrl + "::fail deserialize : ")) co_return std::nullopt;
    co_return reply.record;
}

std::string LoggedJson(const std::string& name, const engine::JsonValue& param) {
    const std::string json = param.ToText();
    LogCall(name + " param : " + json);
    return json;
}

std::string FormText(const char* announcement, const engine::JsonValue& param) {
    QorviLogger::Log(announcement);
    std::string form = ObjectExt::ToUriString(param);
    QorviLogger::Log("------------ after transform to uriForm");
    return form;
}

}  // namespace

void ImprintaConfig::Fields(engine::JsonFields& fields) {
    ServiceConfig::Fields(fields);
    fields("useAnonymousSync", useAnonymousSync);
}

BackendHeaderHandler::BackendHeaderHandler(ApiRequestType requestType, const engine::Secret& accessToken)
    : requestType(requestType), header(accessToken) {
    if (!UseGzip()) return;
    header.SetHeader(BackendRequestHeader::CONTENT_TYPE, "application/x-www-form-urlencoded");
    header.SetHeader(BackendRequestHeader::CONTENT_ENCODING, "gzip");
}

void BackendHeaderHandler::SetUserId(const std::string& userId) {
    foundation::Assertion::Check(!userId.empty(),
                                 "Imprinta :: Backend :: SetUserId : userId is null or empty");
    header.SetHeader(BackendRequestHeader::USER_ID, userId);
    LogCall("SetUserId : " + userId);
}

Backend::Call<LoadDataIfNotEqualResult> Backend::LoadDataIfNotEqual(const std::string& userId,
                                                                    const Secret& accessToken,
                                                                    const LoadDataIfNotEqualParam& param) {
    CheckTexts("Backend.LoadDataIfNotEqual", {{"accessToken", accessToken.Reveal()}});
    const std::string json = LoggedJson("LoadDataIfNotEqualParam", engine::ToJson(param));
    BackendHeaderHandler handler(ApiRequestType::Json, accessToken);
    handler.SetUserId(userId);
    return CallRestApi<LoadDataIfNotEqualResult>("/LoadDataIfNotEqual", json, handler);
}

Backend::Call<LoadDataResult> Backend::LoadData(const Secret& accessToken, const LoadDataParam& param) {
    CheckTexts("Backend.LoadData", {{"accessToken", accessToken.Reveal()}});
    return CallRestApi<LoadDataResult>("/LoadData", LoggedJson("LoadDataParam", engine::ToJson(param)),
                                       {ApiRequestType::Json, accessToken});
}

Backend::Call<ReplaceDataIfNotEqualResult> Backend::ReplaceDataIfNotEqual(
    const Secret& accessToken, const ReplaceDataIfNotEqualParam& param) {
    CheckTexts("Backend.ReplaceDataIfNotEqual", {{"accessToken", accessToken.Reveal()}});
    const std::string form = FormText("<color=cyan>transform to uriForm : from ReplaceDataIfNotEqual</color>",
                                      engine::ToJson(param));
    QorviLogger::Log("<color=cyan>Imprinta :: Backend :: ReplaceDataIfNotEqual param : " + form + "</color>");
    return CallRestApi<ReplaceDataIfNotEqualResult>("/ReplaceDataIfNotEqual", form,
                                                    {ApiRequestType::Gzip, accessToken});
}

Backend::Call<UpdateDataResult> Backend::UpdateData(const Secret& accessToken, const UpdateDataParam& param) {
    CheckTexts("Backend.UpdateData", {{"accessToken", accessToken.Reveal()}});
    const std::string form = FormText("transform to uriForm : from UpdateData", engine::ToJson(param));
    LogCall("UpdateData param : " + form);
    return CallRestApi<UpdateDataResult>("/UpdateData", form, {ApiRequestType::Gzip, accessToken});
}

Backend::Call<UpdateDeviceIdResult> Backend::UpdateDeviceId(const Secret& accessToken,
                                                            const UpdateDeviceIdParam& param,
                                                            const std::string& userId) {
    CheckTexts("Backend.UpdateDeviceId", {{"accessToken", accessToken.Reveal()}});
    BackendHeaderHandler handler(ApiRequestType::Json, accessToken);
    if (!userId.empty()) handler.SetUserId(userId);
    return CallRestApi<UpdateDeviceIdResult>("/UpdateDeviceId",
                                             LoggedJson("UpdateDevicId", engine::ToJson(param)), handler);
}

}  // namespace platform::imprinta
