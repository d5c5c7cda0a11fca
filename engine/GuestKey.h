#pragma once

#include "base/Credentials.h"

#include <filesystem>
#include <string>

namespace engine {

/// Keeps the guests of different servers apart, each with a key of its own. The guest of a world on this machine has
/// the key beside that world's data: it is lost only with them, also where there is no keyring. Everything else is the
/// keyring's.
class GuestKey : public Credentials {
public:
    GuestKey(Credentials& keyring, std::filesystem::path file) : m_keyring(keyring), m_file(std::move(file)) {}
    GuestKey(Credentials& keyring, const std::string& server) : m_keyring(keyring), m_server(server) {}

    bool areKept() const override { return m_keyring.areKept(); }
    /// A key that didn't fit on the disk isn't, until tryAgain() has found room for it.
    bool isKept(const std::string& key) const override;
    void read(const std::string& key, Found found) override;
    void write(const std::string& key, const std::string& secret) override;
    void remove(const std::string& key) override;

    void tryAgain();

private:
    bool isInFile(const std::string& key) const;
    std::string nameOf(const std::string& key) const;

    Credentials& m_keyring;
    const std::filesystem::path m_file;  // empty for a server elsewhere
    const std::string m_server;
    std::string m_unwritten;  // what the file should hold
};

}
