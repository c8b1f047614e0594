/*
 * Plays two stores whose whole content lies in the service state: files found by their path, and
 * one JSON tree whose places are found by JSON pointer. Both take the path from the query, and a
 * file's bytes are kept as base64 next to its content type. PublishBundle goes through both by
 * ordinary requests: it uploads the bytes, reads the list of versions, appends one entry and
 * writes the whole list back. The upload comes first, so a refused one leaves no entry for a file
 * that isn't there.
 */
#include "backend/services/cloud_services.h"

#include "backend/backend.h"
#include "engine/core/encoding/crypto.h"
#include "engine/net/url.h"

#include <algorithm>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

Json::json_pointer PlaceInTree(const Request& request) {
    return Json::json_pointer("/" + request.Query("path"));
}

// The library fills an array up to any index that is written to, and makes one for a number below nothing.
void RefuseGap(const Json& tree, const Json::json_pointer& place) {
    // Stands for a holder that doesn't exist yet. Its size is 0, so a new array can begin at index
    // 0 and nowhere else.
    const Json nothing;
    // Goes from the full place up to the root, because a write creates missing holders on the way
    // too.
    for (auto part = place; !part.empty(); part.pop_back()) {
        const auto above = part.parent_pointer();
        const Json& holder = tree.contains(above) ? tree.at(above) : nothing;
        const bool isIndex = part.back().find_first_not_of("0123456789") == std::string::npos;
        // In an object digits are an ordinary key, and a place that exists is merely overwritten.
        if (!isIndex || holder.is_object() || tree.contains(part)) continue;
        // With two elements in the array, "2" appends and "3" is refused. The comparison is of
        // text, so "02" is refused as well.
        if (part.back() != std::to_string(holder.size()))
            throw Refusal(400, fmt::format("{} lies beyond the end of its array", part.to_string()));
    }
}

// Turns a reply other than 200 into an exception, so that a caller with several steps stops at the
// first refusal.
std::string AskCloud(Backend& servers, Request request, const std::string& path) {
    request.query = "path=" + engine::PercentEncode(path);
    const Reply reply = servers.Handle(request).reply;
    if (reply.status != 200)
        throw std::runtime_error(fmt::format("{} refuses {}: {}", request.service, path, reply.body));
    return reply.body;
}

}  // namespace

StorageService::StorageService(const Site& site) : Service(site) {
    On("GET", "/file", &StorageService::Download);
    On("POST", "/file", &StorageService::Upload);
    On("POST", "/type", &StorageService::SetType);
}

Reply StorageService::Download(const Request& request) {
    const Json& file = FileOf(request);
    std::string bytes = engine::FromBase64(file.at("data").get<std::string>()).value();
    // The initialisers run in order, so size and checksum are taken before the bytes are moved
    // into the body.
    return {.headers = {{"Content-Type", file.value("contentType", "application/octet-stream")},
                        {"X-Size", std::to_string(bytes.size())},
                        {"X-Checksum", engine::ToHex(engine::Md5(bytes))}},
            .body = std::move(bytes)};
}

Reply StorageService::Upload(const Request& request) {
    // Replaces the whole entry, with the content type that was set before. A type must therefore
    // be set after the upload.
    State()[request.Query("path")] = {{"data", engine::ToBase64(request.body)}};
    return Reply::Text("OK");
}

Reply StorageService::SetType(const Request& request) {
    FileOf(request)["contentType"] = request.body;
    return Reply::Text("OK");
}

// Returns a reference into the state, through which SetType writes.
Json& StorageService::FileOf(const Request& request) {
    const auto file = State().find(request.Query("path"));
    if (file == State().end()) throw Refusal(404, "no such file");
    return *file;
}

DatabaseService::DatabaseService(const Site& site) : Service(site) {
    On("GET", "/value", &DatabaseService::Read);
    On("POST", "/value", &DatabaseService::Write);
}

Reply DatabaseService::Read(const Request& request) {
    // A missing place reads as null with status 200. PublishBundle relies on it for the first
    // version of a bundle.
    return Reply::Of(State().contains(PlaceInTree(request)) ? State().at(PlaceInTree(request)) : Json());
}

Reply DatabaseService::Write(const Request& request) {
    const Json::json_pointer place = PlaceInTree(request);
    // Must come before the write, which would already have filled the array.
    RefuseGap(State(), place);
    State()[place] = request.JsonBody();
    return Reply::Text("OK");
}

void PublishBundle(Backend& servers, const PublishedBundle& bundle) {
    std::string name = bundle.name;
    // Makes the name one segment of the storage path: version 3 of "dataset/master" goes to
    // "dataset|master/ver_3". The database path below keeps the slash, and so nests the list.
    std::ranges::replace(name, '/', '|');
    AskCloud(servers, {.service = "storage", .method = "POST", .path = "/file", .body = bundle.bytes},
             fmt::format("Assets/AssetBundle/Android/{}/ver_{}", name, bundle.version));

    const std::string list = "storage_metadata/version_data/Android/versionDict/" + name;
    Json versions =
        Json::parse(AskCloud(servers, {.service = "database", .method = "GET", .path = "/value"}, list));
    // Appending to null makes it an array, so a new bundle needs no list beforehand.
    versions.push_back({{"version", bundle.version},
                        {"minAppVersion", bundle.minAppVersion},
                        {"isTestVersion", bundle.isTestVersion}});
    AskCloud(servers, {.service = "database", .method = "POST", .path = "/value", .body = versions.dump()},
             list);
}

}  // namespace backend
