#pragma once

#include <QProcess>

class Credentials;
class Settings;

/// A world on this machine, for players without a server elsewhere: the program beside this one, with its data in the
/// user's folder. It ends with the game, and is restarted if it ends earlier.
class LocalWorld {
public:
    /// Returns when the world accepts connections. `speed` is how many times faster its time runs.
    explicit LocalWorld(const QString& folder, int speed = 1);
    ~LocalWorld();

    /// Why the world couldn't start; empty if it has.
    const QString& failure() const { return m_failure; }
    std::string address() const { return m_address.toStdString(); }

    /// Enters the account that the world has created for its first player, if any, into the login form, unless the
    /// player has used another one.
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
