/*
 * Creates accounts, logs players in and ties social ids to them, all in the JSON state of the
 * service. "accounts" holds each user id with its sealed password, bans and token hashes; "links"
 * maps the network and social id to the user id that owns them. A client gets password and token
 * from CreateId, fetches further tokens with Login, and shows one in each signed request, where
 * OnSigned calls Authenticate before the handler. A deleted account stays in the state as a marked
 * entry without tokens or links.
 */
#include "backend/services/account_service.h"

#include "backend/query_key.h"
#include "backend/services/control_service.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/iso_date.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace backend {
namespace {

constexpr const char* refusedCredentials = R"({"message":"Invalid authentication credentials"})";
constexpr const char* notOfTheNetwork = "the social id needs a token of its network";
// Of each account: enough for a few devices.
constexpr size_t tokensKept = 20;

// The text is twice as long as the count of bytes: 24 bytes give 48 hex digits.
std::string RandomText(size_t bytes) {
    return engine::ToHex(engine::SecureRandomBytes(bytes));
}

// The same token gives the same hash each time, which is how AccountOfToken finds it again.
std::string TokenHash(const std::string& token) {
    return engine::ToHex(engine::Sha256(token));
}

// "ostrane.json" becomes "ostrane.key" in the same folder. An empty path has to stay empty, for
// replace_extension would make it a file named ".key" in the working directory.
std::filesystem::path KeyFileBeside(std::filesystem::path stateFile) {
    return stateFile.empty() ? stateFile : stateFile.replace_extension(".key");
}

Reply Granted(const Json& more = Json::object()) {
    Json reply = {{"result", "success"}, {"reason", ""}};
    reply.update(more);
    return Reply::Of(reply);
}

Reply Declined(const char* result, const char* reason) {
    return Reply::Of({{"result", result}, {"reason", reason}});
}

// The key of a link, such as "net 42". IsLinked takes it apart at the first space, so the type
// must not contain one.
std::string LinkName(const Json& sent) {
    return sent.at("socialType").get<std::string>() + " " + sent.at("socialId").get<std::string>();
}

// Whether the network says that its user is there. Its tokens end in the sealed number of the person.
bool IsProven(const Json& sent) {
    const std::string token = sent.value("socialToken", ""), network = sent.at("socialType");
    // Only what follows the last dot is decoded. Without a dot rfind gives npos, and adding 1
    // wraps to 0, so the whole token is tried.
    const auto sealed = engine::FromBase64(token.substr(token.rfind('.') + 1));
    const auto person =
        sealed ? engine::AesGcmOpen(*sealed, engine::Sha256(QueryKey()), network) : std::nullopt;
    // Text that isn't Base64, a seal that doesn't open and the number of another person all end in
    // false.
    return person && *person == sent.at("socialId").get<std::string>();
}

}  // namespace

AccountService::AccountService(const Site& site) : Service(site), passwords(KeyFileBeside(site.stateFile)) {
    // The methods below read both keys with at, which throws where one is missing.
    SetInitialState({{"accounts", Json::object()}, {"links", Json::object()}});
    On("GET", "/", [](const Request&) { return Reply::Text("OK"); });
    On("POST", "/auth/CreateId", &AccountService::CreateId);
    On("POST", "/auth/Login", &AccountService::Login);
    OnSigned("/DeleteId", &AccountService::DeleteId);
    OnSigned("/social/GetSocialId", &AccountService::GetSocialId);
    OnSigned("/social/LinkSocialId", &AccountService::LinkSocialId);
    OnSigned("/social/UnlinkSocialId", &AccountService::UnlinkSocialId);
}

// This service refuses a token without an error status: only so does its client see the words.
void AccountService::OnSigned(std::string path, SignedHandler handler) {
    On("POST", std::move(path), [this, handler](const Request& request) {
        std::string userId;
        try {
            userId = Authenticate(request);
        } catch (const Refusal& refusal) {
            return Reply::Text(refusal.what());
        }
        // Called outside the try, so that a Refusal from the handler itself keeps its error
        // status.
        return (this->*handler)(userId, request);
    });
}

std::string AccountService::Authenticate(const Request& request) {
    constexpr std::string_view scheme = "Bearer ";
    const std::string authorization = request.Header("Authorization"), userId = request.Header("userId");
    // An unknown token throws inside AccountOfToken, a live one of another account here; the
    // client gets the same 401 for both.
    if (!authorization.starts_with(scheme) || AccountOfToken(authorization.substr(scheme.size())) != userId)
        throw Refusal(401, refusedCredentials);
    return userId;
}

// Goes through the hashes of every account. It needn't look at "deleted", because Delete clears
// the tokens and Login gives such an account no new ones.
std::string AccountService::AccountOfToken(const std::string& accessToken) {
    const Json hash = TokenHash(accessToken);
    for (const auto& [userId, account] : State().at("accounts").items()) {
        const Json& tokens = account.at("tokens");
        if (std::find(tokens.begin(), tokens.end(), hash) != tokens.end()) return userId;
    }
    throw Refusal(401, refusedCredentials);
}

bool AccountService::IsLinked(const std::string& userId, const std::string& socialId) {
    const auto& links = State().at("links").items();
    return std::any_of(links.begin(), links.end(), [&](const auto& link) {
        // Compares the id alone, whatever its network: "net 42" matches the social id "42".
        return link.value() == userId && link.key().substr(link.key().find(' ') + 1) == socialId;
    });
}

AccountService::Credentials AccountService::Create() {
    // Short enough for a tester to type, and the same from run to run.
    Json& accounts = State().at("accounts");
    // Numbers follow the count of entries, so none may be erased: with player-2 gone from three,
    // the next would be player-3 again and overwrite the one that exists.
    const std::string userId = fmt::format("player-{}", accounts.size() + 1);
    // Sealed, it tells Login that it was made here.
    const std::string password = passwords.Seal(userId, RandomText(16));
    // Sealed a second time for the state. PasswordOf undoes this outer seal and gets what the
    // client holds.
    accounts[userId] = {{"password", passwords.Seal(userId, password)},
                        {"deleted", false},
                        {"bans", Json::array()},
                        {"tokens", Json::array()}};
    // Needs the entry above, for Account throws where there is none.
    const std::string accessToken = IssueToken(userId);
    SaveState();
    return {userId, password, accessToken};
}

// Without an end the ban has no "expiredAt", and CurrentBans counts it for good. A ban neither
// ends the tokens nor stops Login, which passes it on to the client.
void AccountService::Ban(const std::string& userId, const std::string& type,
                         std::optional<engine::Moment> until) {
    Json ban = {{"reason", type}, {"startedAt", ToIso8601(UtcNow())}};
    if (until) ban["expiredAt"] = ToIso8601(*until);
    Account(userId).at("bans").push_back(ban);
    SaveState();
}

// The links go too, which frees the social ids for other accounts. ExpireTokens comes last because
// it also saves what was changed before it.
void AccountService::Delete(const std::string& userId) {
    Account(userId)["deleted"] = true;
    Json& links = State().at("links");
    for (auto link = links.begin(); link != links.end();)
        link = *link == userId ? links.erase(link) : std::next(link);
    ExpireTokens(userId);
}

void AccountService::ExpireTokens(const std::string& userId) {
    Account(userId).at("tokens").clear();
    SaveState();
}

void AccountService::Expect(const std::string& userId) {
    if (Account(userId).at("deleted") == true)
        throw std::invalid_argument(fmt::format("the account \"{}\" was deleted", userId));
}

// "ban player-1" uses the default type and has no end; a third word sets the type, a fourth the
// end.
void AccountService::Obey(std::string_view command) {
    const std::vector<std::string_view> parts = engine::Split(engine::Trim(command), ' ');
    const std::vector<std::string> words(parts.begin(), parts.end());
    if (words.size() == 2 && words[0] == "delete") return Delete(words[1]);
    if (words.size() == 2 && words[0] == "expire") return ExpireTokens(words[1]);
    if (words.size() == 2 && words[0] == "ban") return Ban(words[1]);
    if (words.size() == 3 && words[0] == "ban") return Ban(words[1], words[2]);
    if (words.size() == 4 && words[0] == "ban")
        return Ban(words[1], words[2], ReadClockSetting(words[3], UtcNow()));
    throw std::invalid_argument(
        fmt::format("\"{}\" is none of: ban USER [TYPE [UNTIL]], delete USER, expire USER", command));
}

Reply AccountService::CreateId(const Request&) {
    const auto [userId, password, accessToken] = Create();
    return Granted({{"userId", userId}, {"password", password}, {"accessToken", accessToken}});
}

Reply AccountService::Login(const Request& request) {
    const Json sent = request.JsonBody();
    const std::string userId = sent.at("userId");
    const std::string password = sent.at("password");
    const Reply unknown = Declined("unknown", "there is no such account");
    if (!State().at("accounts").contains(userId)) return unknown;
    // A state that was set back has forgotten accounts, and may have given their ids to others since.
    if (password != PasswordOf(userId))
        return passwords.Open(userId, password) ? unknown : Declined("failure", "wrong password");
    // Asked only after the password has matched, so nobody else learns from Login that the account
    // was deleted.
    if (Account(userId).at("deleted") == true) return Declined("deleted", "the account was deleted");
    return Granted({{"accessToken", IssueToken(userId)}, {"ban_infos", CurrentBans(userId)}});
}

Reply AccountService::DeleteId(const std::string& userId, const Request&) {
    Delete(userId);
    return Granted();
}

// Leads from a social id to its account: the reply carries the owner's id and password, with which
// the client can then call Login.
Reply AccountService::GetSocialId(const std::string& userId, const Request& request) {
    const Json sent = request.JsonBody();
    const std::string owner = State().at("links").value(LinkName(sent), "");
    if (owner.empty()) return Declined("not found", "the social id is not linked");
    // His own he may always ask for: the network's tokens run out, and a start asks without a dialog.
    if (owner != userId && !IsProven(sent)) return Declined("unproven", notOfTheNetwork);
    return Granted({{"userId", owner}, {"password", PasswordOf(owner)}});
}

Reply AccountService::LinkSocialId(const std::string& userId, const Request& request) {
    const Json sent = request.JsonBody();
    if (!IsProven(sent)) return Declined("unproven", notOfTheNetwork);
    Json& links = State().at("links");
    // A free social id counts as the caller's own and passes the check. One that belongs to
    // player-1 moves to player-2 only if player-2 names player-1 as "previousId"; the field must
    // be sent in either case, or the request is answered with 400.
    const std::string owner = links.value(LinkName(sent), userId), previousId = sent.at("previousId");
    if (owner != userId && owner != previousId)
        return Declined("failure", "the social id is another account's");
    links[LinkName(sent)] = userId;
    return Granted();
}

Reply AccountService::UnlinkSocialId(const std::string& userId, const Request& request) {
    const std::string link = LinkName(request.JsonBody());
    Json& links = State().at("links");
    // A social id that nobody has linked and one of another account get the same answer.
    if (links.value(link, "") != userId) return Declined("not found", "the social id is not this account's");
    links.erase(link);
    return Granted();
}

// The reference points into the state, so it is good only for the current request. The check comes
// first so that callers get std::invalid_argument and not the JSON library's own exception.
Json& AccountService::Account(const std::string& userId) {
    Json& accounts = State().at("accounts");
    if (!accounts.contains(userId))
        throw std::invalid_argument(fmt::format("there is no account \"{}\"", userId));
    return accounts.at(userId);
}

std::string AccountService::PasswordOf(const std::string& userId) {
    const auto password = passwords.Open(userId, Account(userId).at("password").get<std::string>());
    // Happens when the key isn't the one that sealed the entry, for instance after the key file
    // was replaced and the state kept.
    if (!password) throw std::runtime_error("the key doesn't open the password of " + userId);
    return *password;
}

// The token itself is only returned; the state gets its hash. Nothing is saved here: Create does
// that itself, and after Login the request's own save does.
std::string AccountService::IssueToken(const std::string& userId) {
    const std::string token = RandomText(24);
    Json& tokens = Account(userId).at("tokens");
    tokens.push_back(TokenHash(token));
    // New ones are added at the end, so the first is the oldest: the 21st token ends the 1st.
    if (tokens.size() > tokensKept) tokens.erase(tokens.begin());
    return token;
}

// Bans that have run out stay in the state and are only left out of the answer.
Json AccountService::CurrentBans(const std::string& userId) {
    Json current = Json::array();
    for (const Json& ban : Account(userId).at("bans")) {
        const auto end = engine::ParseIso8601(ban.value("expiredAt", ""));
        // A ban without a readable end still counts, and one that ends at this very moment no
        // longer does.
        if (!end || *end > UtcNow()) current.push_back(ban);
    }
    return current;
}

}  // namespace backend
