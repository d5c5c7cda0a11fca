#pragma once

#include <QProcess>

class Credentials;
class Settings;

/// A world on this machine, for players without a server elsewhere. It runs in a program of its own, pomerium-world,
/// which ends with the game and is restarted if it ends earlier.
class LocalWorld {
public:
    /// Starts the world and waits until it accepts connections or has failed. `speed` is how many times faster its time
    /// runs.
    explicit LocalWorld(const QString& folder, int speed = 1);
    ~LocalWorld();

    /// Why the world couldn't start; empty if it has.
    const QString& failure() const { return m_failure; }
    std::string address() const { return m_address.toStdString(); }

    /// Stores the login of the account that POMERIUM_USER has named, if it was set. The login form then contains it,
    /// unless the player has used another account.
    void rememberLogin(Settings& settings, Credentials& credentials) const;

    /// $XDG_DATA_HOME/pomerium/world
    static QString defaultFolder();

private:
    void start(int port);
    void copyWarnings();
    void readLines();

    QProcess m_process;
    QString m_folder;
    int m_speed;
    QString m_address;
    QString m_failure;
    bool m_hadLogin = false;  // before this start the folder contained the login of the first player
};
