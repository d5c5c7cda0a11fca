#pragma once

#include <QProcess>

class Credentials;
class Settings;

/// A world on this machine, for whoever plays without a server elsewhere: the program beside this one, with its data in
/// the user's own folder. It ends with the game, and starts again should it end before.
class LocalWorld {
public:
    /// Waits until the world listens. `speed` makes its time run faster.
    explicit LocalWorld(const QString& folder, int speed = 1);
    ~LocalWorld();

    /// Empty unless it couldn't start; then why, in a sentence.
    const QString& failure() const { return m_failure; }
    std::string address() const { return m_address.toStdString(); }

    /// The world may have an account of its own. It is filled in on the login form until the player uses another, and
    /// whenever its name stands there.
    void rememberLogin(Settings& settings, Credentials& credentials) const;

    /// $XDG_DATA_HOME/pomerium/world
    static QString defaultFolder();

private:
    void start(int port);
    void listen();
    void readLines();

    QProcess m_process;
    QString m_folder;
    int m_speed;
    QString m_address;
    QString m_failure;
    bool m_hadLogin = false;  // before it started
};
