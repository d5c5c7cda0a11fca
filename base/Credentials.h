#pragma once

#include "base/Find.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>

// The names of secrets that several parts of the program use
inline constexpr const char* kPasswordName = "Password";
inline constexpr const char* kOwnPasswordName = "OwnPassword";  // belongs to kOwnUserName
inline constexpr const char* kGuestKeyName = "GuestAccountDeviceID";

/// The result of reading from a keyring. It distinguishes a missing secret from one that can't be read at present.
struct StoredSecret : std::optional<std::string> {
    StoredSecret(std::optional<std::string> secret = {}) : optional(std::move(secret)) {}
    static StoredSecret unreadable()
    {
        StoredSecret secret;
        secret.isUnreadable = true;
        return secret;
    }
    bool isUnreadable = false;
};

/// Passwords and device IDs in the system's keyring. Without a keyring they are lost at the end of the program.
class Credentials {
public:
    using Found = std::function<void(const StoredSecret& secret)>;

    virtual ~Credentials() = default;
    /// Returns whether secrets are kept after the end of the program. Forms check this before they offer to remember
    /// one.
    virtual bool areKept() const = 0;
    /// Returns the same for a single secret, which a derived class may store outside of the keyring.
    virtual bool isKept(const std::string& /*key*/) const { return areKept(); }
    virtual void read(const std::string& key, Found found) = 0;
    virtual void write(const std::string& key, const std::string& secret) = 0;
    virtual void remove(const std::string& key) = 0;
};

/// Keeps secrets until the end of the program.
class MemoryCredentials : public Credentials {
public:
    bool areKept() const override { return false; }
    void read(const std::string& key, Found found) override
    {
        const std::string* secret = findIn(m_secrets, key);
        found(secret ? std::optional(*secret) : std::nullopt);
    }
    void write(const std::string& key, const std::string& secret) override { m_secrets[key] = secret; }
    void remove(const std::string& key) override { m_secrets.erase(key); }

private:
    std::map<std::string, std::string> m_secrets;
};
