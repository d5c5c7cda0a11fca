#include "engine/StoredCredentials.h"

#include "base/Log.h"

#include <qt6keychain/keychain.h>

namespace engine {
namespace {

bool isMissing(const QKeychain::Job* job)
{
    return job->error() == QKeychain::NoBackendAvailable || job->error() == QKeychain::NotImplemented ||
           job->error() == QKeychain::OtherError;
}

}

template <class Job> Job* StoredCredentials::job(const std::string& key)
{
    auto* job = new Job(m_service, this);  // deletes itself
    job->setKey(QString::fromStdString(key));
    job->setInsecureFallback(false);
    return job;
}

StoredCredentials::StoredCredentials(const QString& place)
    : m_service(place.isEmpty() ? "Pomerium" : "Pomerium " + place)
{
    auto* probe = job<QKeychain::ReadPasswordJob>("UserName");
    connect(probe, &QKeychain::Job::finished, this, [this](const QKeychain::Job* done) {
        m_areKept = !isMissing(done);
        if (!m_areKept) logInfo("There is no keyring: passwords are not remembered.");
    });
    probe->start();
}

void StoredCredentials::read(const std::string& key, Found found)
{
    if (const auto known = m_known.find(key); known != m_known.end())
        return found(known->second.empty() ? std::nullopt : std::optional(known->second));
    auto* reading = job<QKeychain::ReadPasswordJob>(key);
    connect(reading, &QKeychain::Job::finished, this,
            [this, key, found = std::move(found)](const QKeychain::Job* done) {
                const auto secret = static_cast<const QKeychain::ReadPasswordJob*>(done)->textData().toStdString();
                // emplace, since the secret may have been written again before this answer
                if (!done->error()) m_known.emplace(key, secret);
                const auto known = m_known.find(key);
                const bool isThere = done->error() != QKeychain::EntryNotFound;
                if (done->error() && isThere && m_areKept && known == m_known.end())
                    return found(StoredSecret::unreadable());
                found(known != m_known.end() && !known->second.empty() ? std::optional(known->second) : std::nullopt);
            });
    reading->start();
}

void StoredCredentials::write(const std::string& key, const std::string& secret)
{
    m_known[key] = secret;
    auto* writing = job<QKeychain::WritePasswordJob>(key);
    writing->setTextData(QString::fromStdString(secret));
    connect(writing, &QKeychain::Job::finished, this, [this](const QKeychain::Job* done) {
        if (m_areKept && done->error())
            logOnce(LogLevel::Warning, "The keyring took no password: " + done->errorString().toStdString());
    });
    writing->start();
}

void StoredCredentials::remove(const std::string& key)
{
    m_known[key] = {};
    job<QKeychain::DeletePasswordJob>(key)->start();
}

}
