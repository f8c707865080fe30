/*
 * Encrypts short texts with AES-256-GCM for storage and turns them back. Protect() and Reveal()
 * share a random key in a file of the persistent data folder; the first creates it when needed,
 * the second only reads it. The stored form is hex digits of nonce, tag and encrypted bytes, in
 * that order, and both methods depend on this layout.
 */
#include "online/StoredText.h"

#include "base/Errors.h"
#include "base/Hex.h"
#include "core/platform/StorageFolders.h"

#include <array>
#include <charconv>
#include <fcntl.h>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unistd.h>
#include <vector>

namespace
{

using Bytes = std::vector<uint8_t>;
using Key = std::array<uint8_t, 32>;
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

// The length that GCM in OpenSSL expects by default, so it is not set on the context.
constexpr size_t NonceSize = 12;
constexpr size_t TagSize = 16;

std::string KeyFile()
{
    return platform::StorageFolders::Current().persistentData + "/account.key";
}

std::optional<Key> ReadKey()
{
    Key key;
    const int file = open(KeyFile().c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return std::nullopt;
    const ssize_t size = read(file, key.data(), key.size());
    close(file);
    // A file that is too short counts as no key, and Protect() then makes a new one.
    return size == std::ssize(key) ? std::optional(key) : std::nullopt;
}

Key MakeKey()
{
    Key key;
    // It has to go first, because O_EXCL below refuses an existing file. Texts protected with the
    // old key can no longer be revealed.
    unlink(KeyFile().c_str()); // one that is damaged
    const int file = open(KeyFile().c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
    // The key must be on disk before anything is encrypted with it, or a crash could leave text
    // that nothing opens. If a step fails, the next ReadKey() turns down the incomplete file.
    const bool written = file >= 0 && RAND_bytes(key.data(), static_cast<int>(key.size())) == 1 &&
                         write(file, key.data(), key.size()) == std::ssize(key) && fsync(file) == 0;
    if (file >= 0)
        close(file);
    if (!written)
        throw base::Error("The key of the player's account cannot be written to " + KeyFile());
    return key;
}

/// As far as they are hex digits.
Bytes FromHexDigits(std::string_view text)
{
    Bytes bytes;
    for (uint8_t byte = 0; text.size() >= 2; text.remove_prefix(2))
    {
        // Both characters must be used up: "4g" stops after the 4 and ends the reading.
        if (std::from_chars(text.data(), text.data() + 2, byte, 16).ptr != text.data() + 2)
            break;
        bytes.push_back(byte);
    }
    return bytes;
}

} // namespace

std::string StoredText::Protect(std::string_view text)
{
    const auto stored = ReadKey();
    const Key key = stored ? *stored : MakeKey();
    // Nonce, tag, and what was encrypted
    Bytes bytes(NonceSize + TagSize + text.size());
    uint8_t* encrypted = bytes.data() + NonceSize + TagSize;
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int size = 0;
    // Each call draws a new nonce, since GCM must not see the same one twice under one key. The
    // tag exists only after the final step, so it is fetched last.
    if (RAND_bytes(bytes.data(), NonceSize) != 1 ||
        EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), bytes.data()) != 1 ||
        EVP_EncryptUpdate(cipher.get(), encrypted, &size, reinterpret_cast<const uint8_t*>(text.data()),
                          static_cast<int>(text.size())) != 1 ||
        EVP_EncryptFinal_ex(cipher.get(), encrypted + size, &size) != 1 ||
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, bytes.data() + NonceSize) != 1)
        throw base::Error("The player's account cannot be encrypted");
    // Five characters of text become 33 bytes, thus 66 digits.
    return base::ToHex(bytes);
}

std::optional<std::string> StoredText::Reveal(std::string_view protectedText)
{
    const auto key = ReadKey();
    Bytes bytes = FromHexDigits(protectedText);
    // Exactly 28 bytes is allowed: that is an empty text.
    if (!key || bytes.size() < NonceSize + TagSize)
        return std::nullopt;
    std::string text(bytes.size() - NonceSize - TagSize, '\0');
    auto* decrypted = reinterpret_cast<uint8_t*>(text.data());
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int size = 0;
    // The tag has to be set before the final step, which compares it. With a wrong key or altered
    // bytes that step fails, and what was decrypted by then is dropped.
    const bool genuine =
        EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key->data(), bytes.data()) == 1 &&
        EVP_DecryptUpdate(cipher.get(), decrypted, &size, bytes.data() + NonceSize + TagSize,
                          static_cast<int>(text.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, bytes.data() + NonceSize) == 1 &&
        EVP_DecryptFinal_ex(cipher.get(), decrypted + size, &size) == 1;
    return genuine ? std::optional(text) : std::nullopt;
}
