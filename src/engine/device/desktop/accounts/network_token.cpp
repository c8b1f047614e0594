/*
 * Makes tokens of two parts, a beginning and the person's id sealed under one key that the whole
 * process shares.
 */
#include "engine/device/desktop/accounts/network_token.h"

#include "engine/core/encoding/crypto.h"

namespace engine {
namespace {

std::string& NetworksKey() {
    static std::string key = Sha256("");
    return key;
}

}  // namespace

void NetworkToken::SetKey(std::string_view secret) {
    // Hashing makes a key of fixed length from a secret of any length.
    NetworksKey() = Sha256(secret);
}

Secret NetworkToken::Issue(const std::string& network, std::string_view personId) {
    return Issue(network, personId, Secret(ToHex(SecureRandomBytes(16))));
}

Secret NetworkToken::Issue(const std::string& network, std::string_view personId, const Secret& beginning) {
    // Base64 has no dot, so the last dot parts the two even when the beginning contains some.
    return Secret(beginning.Reveal() + "." + ToBase64(AesGcmSeal(personId, NetworksKey(), network)));
}

}  // namespace engine
