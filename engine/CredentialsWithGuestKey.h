#pragma once

#include "base/Credentials.h"

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

/// All credentials of the player: those in the keyring, and the key of a guest's account. Each server has accounts of
/// its own, so there is a password and a guest's key for each. The guest's key for a world on this machine is in a file
/// beside the world's data, so it lasts as long as the world and needs no keyring.
class CredentialsWithGuestKey : public Credentials {
public:
    CredentialsWithGuestKey(Credentials& keyring, std::filesystem::path file)
        : m_keyring(keyring),
          m_file(std::move(file)),
          m_server("this machine")
    {
    }
    /// `server` is the address as the player has written it, such as "https://Your.Host/".
    CredentialsWithGuestKey(Credentials& keyring, const std::string& server);

    /// Returns the same text for all ways to write the server's address.
    const std::string& server() const { return m_server; }
    bool areKept() const override { return m_keyring.areKept(); }
    /// Returns false for the guest's key as long as it can't be written, for example because the disk is full.
    bool isKept(const std::string& name) const override;
    void read(const std::string& name, Found found) override;
    void write(const std::string& name, const std::string& secret) override;
    void remove(const std::string& name) override;

    /// Writes the guest's key if it couldn't be written before, for example because the disk was full.
    void writeUnwrittenKey();

private:
    bool isInFile(const std::string& name) const;
    /// Returns the name under which the keyring stores a secret, and then those that earlier versions used.
    std::vector<std::string> keyringNames(const std::string& name) const;
    /// Reads the first of these entries of the keyring that exists.
    void readFirst(std::vector<std::string> names, Found found);

    Credentials& m_keyring;
    const std::filesystem::path m_file;  // empty for servers on other machines
    const std::string m_server;
    const std::string m_writtenServer;  // as the player has written it
    std::string m_unwritten;            // the guest's key, if it couldn't be written to the file yet
};

}
