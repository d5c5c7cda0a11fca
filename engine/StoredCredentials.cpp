#include "engine/StoredCredentials.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Settings.h"

#include <qt6keychain/keychain.h>

namespace engine {
namespace {

/// Tells from the result of a finished job whether there is no keyring.
bool isKeyringMissing(const QKeychain::Job* job)
{
    return job->error() == QKeychain::NoBackendAvailable || job->error() == QKeychain::NotImplemented ||
           job->error() == QKeychain::OtherError;  // for example, no keyring service runs
}

}

template <class Job> Job* StoredCredentials::makeJob(const std::string& key)
{
    auto* job = new Job(m_service, this);  // deletes itself
    job->setKey(QString::fromStdString(key));
    job->setInsecureFallback(false);
    return job;
}

StoredCredentials::StoredCredentials(const QString& installation)
    : m_service(installation.isEmpty() ? "Pomerium" : "Pomerium " + installation)
{
    // Reads any entry, even one that doesn't exist: only the kind of error matters.
    auto* probe = makeJob<QKeychain::ReadPasswordJob>(kUserName);
    connect(probe, &QKeychain::Job::finished, this, [this](const QKeychain::Job* finished) {
        m_areKept = !isKeyringMissing(finished);
        if (!m_areKept) logInfo("There is no keyring: passwords aren't remembered.");
    });
    probe->start();
}

void StoredCredentials::read(const std::string& key, Found found)
{
    if (const std::string* secret = findIn(m_secrets, key))
        return found(secret->empty() ? std::nullopt : std::optional(*secret));
    auto* reading = makeJob<QKeychain::ReadPasswordJob>(key);
    connect(reading, &QKeychain::Job::finished, this,
            [this, key, found = std::move(found)](const QKeychain::Job* finished) {
                const auto secret = static_cast<const QKeychain::ReadPasswordJob*>(finished)->textData().toStdString();
                // Emplaced, since the secret may have been written again before this answer
                if (!finished->error()) m_secrets.emplace(key, secret);
                const std::string* kept = findIn(m_secrets, key);
                const bool isUnreadable =
                    finished->error() && finished->error() != QKeychain::EntryNotFound && m_areKept;
                if (isUnreadable && !kept) return found(StoredSecret::unreadable());
                found(kept && !kept->empty() ? std::optional(*kept) : std::nullopt);
            });
    reading->start();
}

void StoredCredentials::write(const std::string& key, const std::string& secret)
{
    m_secrets[key] = secret;
    auto* writing = makeJob<QKeychain::WritePasswordJob>(key);
    writing->setTextData(QString::fromStdString(secret));
    connect(writing, &QKeychain::Job::finished, this, [this](const QKeychain::Job* finished) {
        if (m_areKept && finished->error())
            logOnce(LogLevel::Warning, "The keyring took no password: " + finished->errorString().toStdString());
    });
    writing->start();
}

void StoredCredentials::remove(const std::string& key)
{
    m_secrets[key] = {};
    makeJob<QKeychain::DeletePasswordJob>(key)->start();
}

}
