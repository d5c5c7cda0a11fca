#pragma once

#include <algorithm>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>

// The names of settings that several parts of the program use
inline constexpr const char* kUserName = "UserName";
inline constexpr const char* kOwnUserName = "OwnUserName";  // of the account that the world on this machine has given
inline constexpr const char* kStoresPassword = "ShouldSaveLoginPassword";
inline constexpr const char* kAddressToVerify = "PreVerifyEmail";  // until the player has followed the e-mail's link
inline constexpr const char* kDateOfMessage = "cachedProfileSiteMessageDateTime";  // of the server's message to players
inline constexpr const char* kTimesMessageShown = "NumTimesShownAfterLoginMessage";
inline constexpr const char* kMailDrafts = "MailDrafts";
// The beginnings of names
inline constexpr const char* kUnsavedFort = "UnsavedFort";
inline constexpr const char* kUnansweredBattle = "UnansweredBattle";

/// The player's settings, which are kept between sessions. Passwords and tokens belong into Credentials.
class Settings {
public:
    virtual ~Settings() = default;
    virtual std::optional<std::string> read(const std::string& key) const = 0;
    /// A key about an account, a player or a world ends with its ID, or stands in engine/StoredSettings.cpp: each
    /// server has its own value then. A reset deletes the value, unless client/account/StoredSettingsManager.cpp keeps
    /// it.
    virtual void write(const std::string& key, const std::string& value) = 0;
    virtual void remove(const std::string& key) = 0;
    /// Resets all settings except those whose keys begin with one of `kept`.
    virtual void clearExcept(std::initializer_list<const char*> kept) = 0;

    std::string text(const std::string& key, std::string otherwise = {}) const;
    /// number(), fraction() and flag() also return `otherwise` for a value that isn't a number.
    int64_t number(const std::string& key, int64_t otherwise = 0) const;
    double fraction(const std::string& key, double otherwise = 0) const;
    bool flag(const std::string& key, bool otherwise = false) const { return number(key, otherwise) != 0; }
    void writeNumber(const std::string& key, int64_t value) { write(key, std::to_string(value)); }
    void writeFlag(const std::string& key, bool isOn) { write(key, isOn ? "1" : "0"); }
};

/// Keeps settings until the end of the program, for tests and for players whose settings can't be stored.
class MemorySettings : public Settings {
public:
    std::optional<std::string> read(const std::string& key) const override;
    void write(const std::string& key, const std::string& value) override { m_values[key] = value; }
    void remove(const std::string& key) override { m_values.erase(key); }
    void clearExcept(std::initializer_list<const char*> kept) override
    {
        std::erase_if(m_values, [kept](const auto& value) {
            return std::ranges::none_of(kept, [&](const char* name) { return value.first.starts_with(name); });
        });
    }

private:
    std::map<std::string, std::string> m_values;
};
