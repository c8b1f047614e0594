/*
 * Hashes, encrypts and encodes strings of bytes on top of OpenSSL's EVP calls. The CBC pair shares
 * RunAes and the GCM pair RunGcm: the init function handed to them sets the direction, and the
 * same update and final calls then follow it. A key of the wrong length makes both helpers throw,
 * while input that can't be decrypted or decoded comes back as nullopt. A sealed GCM text carries
 * its nonce and tag, so opening it takes only the key and the associated bytes besides.
 */
#include "engine/core/encoding/crypto.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace engine {
namespace {

const unsigned char* BytesIn(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

unsigned char* BytesOut(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    std::string digest(static_cast<size_t>(EVP_MD_get_size(kind)), '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), BytesOut(digest), nullptr, kind, nullptr))
        throw std::runtime_error("the system refuses this kind of hash");
    return digest;
}

// The length of the key alone picks the cipher. Both lengths are checked here because OpenSSL gets
// bare pointers and would read as many bytes as the cipher needs, whatever the views hold.
const EVP_CIPHER* AesFor(std::string_view key, std::string_view iv) {
    if (iv.size() != aesBlockSize)
        throw std::invalid_argument(fmt::format("an AES vector has 16 bytes, not {}", iv.size()));
    if (key.size() == 16) return EVP_aes_128_cbc();
    if (key.size() == 24) return EVP_aes_192_cbc();
    if (key.size() == 32) return EVP_aes_256_cbc();
    throw std::invalid_argument(fmt::format("an AES key has 16, 24 or 32 bytes, not {}", key.size()));
}

using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

// Gives nullopt when the library refuses a step. What AesFor throws passes through, and the
// context is freed on each way out.
std::optional<std::string> RunAes(decltype(EVP_EncryptInit)* begin, std::string_view input,
                                  std::string_view key, std::string_view iv, AesPadding padding) {
    const CipherContext context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Pkcs7 adds 1 to 16 bytes, so 10 bytes become 16 and 16 become 32. One block more than the
    // input is room enough for both.
    std::string output(input.size() + aesBlockSize, '\0');
    int written = 0, last = 0;
    // The padding is set after begin, because that call resets the context. The final call writes
    // behind what the update has written. It fails when decryption finds bad padding, or when
    // bytes short of a whole block are left over without padding.
    if (!begin(context.get(), AesFor(key, iv), BytesIn(key), BytesIn(iv)) ||
        !EVP_CIPHER_CTX_set_padding(context.get(), padding == AesPadding::Pkcs7) ||
        !EVP_CipherUpdate(context.get(), BytesOut(output), &written, BytesIn(input),
                          static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), BytesOut(output) + written, &last)) {
        return std::nullopt;
    }
    output.resize(static_cast<size_t>(written + last));
    return output;
}

// 12 bytes is the length that OpenSSL expects of a GCM nonce by default, so RunGcm need not set
// it.
constexpr size_t gcmNonceSize = 12, gcmTagSize = 16;

// Turns the bytes in place, and leaves the end with its tag to the caller.
CipherContext RunGcm(decltype(EVP_EncryptInit)* begin, std::string& bytes, std::string_view key,
                     std::string_view nonce, std::string_view associated) {
    if (key.size() != 32)
        throw std::invalid_argument(fmt::format("a GCM key has 32 bytes, not {}", key.size()));
    CipherContext context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int written = 0;
    // The associated bytes must go in before the text, and with no output: they count towards the
    // tag but aren't encrypted. GCM keeps the length of the text, so it can be overwritten where
    // it stands.
    if (!begin(context.get(), EVP_aes_256_gcm(), BytesIn(key), BytesIn(nonce)) ||
        !EVP_CipherUpdate(context.get(), nullptr, &written, BytesIn(associated),
                          static_cast<int>(associated.size())) ||
        !EVP_CipherUpdate(context.get(), BytesOut(bytes), &written, BytesIn(bytes),
                          static_cast<int>(bytes.size()))) {
        throw std::runtime_error("the system refuses AES-GCM");
    }
    return context;
}

// When sealing, this completes the tag; when opening, it compares the tag set before and fails if
// they differ. GCM holds no bytes back, so the buffer only gives the call somewhere to point.
bool EndGcm(const CipherContext& context) {
    unsigned char nothing[aesBlockSize];
    int written = 0;
    return EVP_CipherFinal_ex(context.get(), nothing, &written) == 1;
}

}  // namespace

std::string Sha256(std::string_view bytes) {
    return Digest(bytes, EVP_sha256());
}

std::string Md5(std::string_view bytes) {
    return Digest(bytes, EVP_md5());
}

std::string SecureRandomBytes(size_t count) {
    std::string bytes(count, '\0');
    // A failure must throw: the caller would otherwise take the zeros from the line above for a
    // key or nonce.
    if (RAND_bytes(BytesOut(bytes), static_cast<int>(count)) != 1)
        throw std::runtime_error("the system has no random bytes");
    return bytes;
}

std::string AesEncrypt(std::string_view plain, std::string_view key, std::string_view iv,
                       AesPadding padding) {
    auto cipher = RunAes(EVP_EncryptInit, plain, key, iv, padding);
    if (!cipher) throw std::invalid_argument("AES without padding takes whole blocks of 16 bytes");
    return std::move(*cipher);
}

std::optional<std::string> AesDecrypt(std::string_view cipher, std::string_view key, std::string_view iv,
                                      AesPadding padding) {
    return RunAes(EVP_DecryptInit, cipher, key, iv, padding);
}

std::string AesGcmSeal(std::string_view plain, std::string_view key, std::string_view associated) {
    // A nonce must not repeat under the same key, or GCM loses its protection, so each call draws
    // a new one.
    const std::string nonce = SecureRandomBytes(gcmNonceSize);
    std::string cipher(plain), tag(gcmTagSize, '\0');
    const CipherContext context = RunGcm(EVP_EncryptInit, cipher, key, nonce, associated);
    // The tag exists only once EndGcm has succeeded, so the order of these two calls matters.
    if (!EndGcm(context) ||
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, gcmTagSize, tag.data()) != 1)
        throw std::runtime_error("the system gives no tag for AES-GCM");
    return nonce + cipher + tag;
}

std::optional<std::string> AesGcmOpen(std::string_view sealed, std::string_view key,
                                      std::string_view associated) {
    // An empty text seals to 12 + 16 = 28 bytes. Anything shorter would make the subtraction below
    // wrap around.
    if (sealed.size() < gcmNonceSize + gcmTagSize) return std::nullopt;
    std::string plain(sealed.substr(gcmNonceSize, sealed.size() - gcmNonceSize - gcmTagSize));
    std::string tag(sealed.substr(sealed.size() - gcmTagSize));
    const CipherContext context =
        RunGcm(EVP_DecryptInit, plain, key, sealed.substr(0, gcmNonceSize), associated);
    // Here the tag goes in before EndGcm, which checks it. Until then the decrypted bytes are
    // unproven, so a failure drops them.
    if (EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, gcmTagSize, tag.data()) != 1 ||
        !EndGcm(context))
        return std::nullopt;
    return plain;
}

std::string ToHex(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes)
        text += fmt::format("{:02x}", static_cast<unsigned char>(byte));
    return text;
}

std::string ToBase64(std::string_view bytes) {
    // Each group of three bytes, even one begun, takes four letters: 1 byte gives (1 + 2) / 3 * 4
    // = 4, and 4 bytes give 8.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    // The call also writes a closing zero, which falls on the string's own terminator.
    EVP_EncodeBlock(BytesOut(text), BytesIn(bytes), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string letters(text);
    std::erase_if(letters, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    // The library reads "=" as zeros wherever it stands, and skips some signs at the end.
    const size_t end = std::min(
        letters.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/"),
        letters.size());
    const size_t padding = letters.size() - end;
    // With the foreign letters ruled out, the rest from `end` on must be at most two "=" and
    // nothing else. Empty text passes and gives no bytes.
    if (letters.size() % 4 != 0 || padding > 2 || letters.find_first_not_of('=', end) != letters.npos)
        return std::nullopt;
    std::string bytes(letters.size() / 4 * 3, '\0');
    EVP_DecodeBlock(BytesOut(bytes), BytesIn(letters), static_cast<int>(letters.size()));
    // The library decodes each "=" to a zero byte. "QQ==" yields 3 bytes, of which 3 - 2 = 1 is
    // real.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace engine
