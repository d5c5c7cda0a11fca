#pragma once

#include "base/Settings.h"

#include <QSettings>

#include <string>
#include <vector>

namespace engine {

/// Settings in a file. If it can't be written, a warning is logged, and the settings last until the program ends.
class StoredSettings : public Settings {
public:
    explicit StoredSettings(const QString& file);
    /// Returns the file in the user's folder: $XDG_CONFIG_HOME/pomerium/settings.conf.
    static QString defaultFile();

    /// From now on "UserName" and all that is stored about an account, a player or a world belong to this server, since
    /// others have accounts and worlds of their own.
    void setServer(const std::string& server) { m_server = server; }
    /// Returns the servers on which the player has a name.
    std::vector<std::string> servers() const;

    std::optional<std::string> read(const std::string& key) const override;
    void write(const std::string& key, const std::string& value) override;
    void remove(const std::string& key) override;
    void clearExcept(std::initializer_list<const char*> kept) override;

private:
    QString storedKey(const std::string& key) const;

    QSettings m_file;
    std::string m_server;  // empty before setServer()
};

}
