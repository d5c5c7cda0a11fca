#pragma once

#include "base/Credentials.h"

#include <QObject>

#include <map>
#include <string>

namespace engine {

/// Stores secrets in the keyring of the desktop session. Without a keyring they are only kept in memory, never in a
/// plain file.
class StoredCredentials : public QObject, public Credentials {
public:
    /// `installation` separates the secrets of independent installations.
    explicit StoredCredentials(const QString& installation = {});

    bool areKept() const override { return m_areKept; }
    /// Secrets that were read or written before are returned at once, others after an answer of the keyring.
    void read(const std::string& key, Found found) override;
    void write(const std::string& key, const std::string& secret) override;
    void remove(const std::string& key) override;

private:
    template <class Job> Job* makeJob(const std::string& key);

    const QString m_service;
    bool m_areKept = false;
    std::map<std::string, std::string> m_secrets;  // read or written since the start; empty if removed
};

}
