#pragma once

#include "base/Credentials.h"

#include <QObject>

#include <map>
#include <string>

namespace engine {

/// Secrets in the keyring of the player's session. Without one they end with the program: never a plain file.
class StoredCredentials : public QObject, public Credentials {
public:
    /// Games that share nothing else name their own `place`, and don't find each other's secrets.
    explicit StoredCredentials(const QString& place = {});

    bool areKept() const override { return m_areKept; }
    /// What was written in this run is answered at once, anything else by the keyring a moment later.
    void read(const std::string& key, Found found) override;
    void write(const std::string& key, const std::string& secret) override;
    void remove(const std::string& key) override;

private:
    template <class Job> Job* job(const std::string& key);

    const QString m_service;
    bool m_areKept = false;
    std::map<std::string, std::string> m_known;
};

}
