#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>

/// What a keyring answers. None that is there, and one that can't be read now, are different answers.
struct StoredSecret : std::optional<std::string> {
    StoredSecret(std::optional<std::string> secret = {}) : optional(std::move(secret)) {}
    static StoredSecret unreadable()
    {
        StoredSecret locked;
        locked.isUnreadable = true;
        return locked;
    }
    bool isUnreadable = false;
};

/// Passwords and device ids, in the system's own keyring. Without a keyring nothing is remembered.
class Credentials {
public:
    using Found = std::function<void(const StoredSecret& secret)>;

    virtual ~Credentials() = default;
    /// Whether secrets outlive the program; a form that offers to remember one asks this first.
    virtual bool areKept() const = 0;
    /// Some are kept elsewhere.
    virtual bool isKept(const std::string& /*key*/) const { return areKept(); }
    virtual void read(const std::string& key, Found found) = 0;
    virtual void write(const std::string& key, const std::string& secret) = 0;
    virtual void remove(const std::string& key) = 0;
};

/// Secrets that end with the program.
class MemoryCredentials : public Credentials {
public:
    bool areKept() const override { return false; }
    void read(const std::string& key, Found found) override
    {
        const auto secret = m_secrets.find(key);
        found(secret != m_secrets.end() ? std::optional(secret->second) : std::nullopt);
    }
    void write(const std::string& key, const std::string& secret) override { m_secrets[key] = secret; }
    void remove(const std::string& key) override { m_secrets.erase(key); }

private:
    std::map<std::string, std::string> m_secrets;
};
