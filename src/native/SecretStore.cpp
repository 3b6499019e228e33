#include "native/SecretStore.h"

#include "base/Log.h"
#include "base/WholeFile.h"
#include "native/Cipher.h"
#include "native/Keyring.h"
#include "native/Sodium.h"

namespace qv {

SecretStore::SecretStore(std::filesystem::path folder, Keyring keyring) : folder_(std::move(folder)) {
    if (!folder_.empty()) folder_ = std::filesystem::absolute(folder_).lexically_normal();
    if (keyring == Keyring::None) keyring_ = false;
}

bool SecretStore::save(const std::string& name, const std::string& secret) {
    const bool kept = keyringAnswers() && keyring::save(folder_, name, secret);
    Value secrets = readFile();
    if (kept && !secrets[name].present()) return true;
    secrets.set(name, kept ? Value() : Value(secret));  // the file keeps no older one beside the keyring's
    return writeFile(secrets) || kept;
}

std::optional<std::string> SecretStore::read(const std::string& name) {
    if (keyringAnswers())
        if (auto secret = keyring::read(folder_, name)) return secret;
    const Value secret = readFile()[name];
    return secret.present() ? std::optional(secret.text()) : std::nullopt;
}

void SecretStore::remove(const std::string& name) {
    if (keyringAnswers()) keyring::remove(folder_, name);
    Value secrets = readFile();
    if (!secrets[name].present()) return;
    secrets.erase(name);
    writeFile(secrets);
}

bool SecretStore::keyringAnswers() {
    if (!keyring_) keyring_ = keyring::answers();
    return *keyring_;
}

std::string SecretStore::key() {
    const auto file = folder_ / "secrets.key";
    if (auto key = readWholeFile(file); key && !key->empty()) return *key;
    sodium::start();
    std::string key(32, '\0');
    randombytes_buf(key.data(), key.size());
    return writeWholeFile(file, key, Readers::OnlyUser) ? key : std::string();
}

Value SecretStore::readFile() {
    const std::optional<std::string> enciphered = readWholeFile(folder_ / "secrets");
    if (!enciphered) return Value::record();
    const std::optional<std::string> text = decryptData(*enciphered, key());
    const std::optional<Value> secrets = text ? Value::parse(*text) : std::nullopt;
    if (secrets) return *secrets;
    warDebug_errorlog("remembered passwords cannot be read; they have to be typed again");
    return Value::record();
}

bool SecretStore::writeFile(const Value& secrets) {
    const std::string fileKey = key();
    return !fileKey.empty() &&
           writeWholeFile(folder_ / "secrets", encryptData(secrets.json(), fileKey), Readers::OnlyUser);
}

}  // namespace qv
