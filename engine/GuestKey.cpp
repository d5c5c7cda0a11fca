#include "engine/GuestKey.h"

#include "base/Log.h"

#include <QFile>
#include <QSaveFile>

#include <fstream>

namespace engine {
namespace {

constexpr const char* kGuestKey = "GuestAccountDeviceID";

}

bool GuestKey::isInFile(const std::string& key) const { return key == kGuestKey && !m_file.empty(); }

std::string GuestKey::keyringName(const std::string& key) const
{
    return key == kGuestKey && !m_server.empty() ? key + " " + m_server : key;
}

bool GuestKey::isKept(const std::string& key) const
{
    return isInFile(key) ? m_unwritten.empty() : m_keyring.isKept(key);
}

void GuestKey::read(const std::string& key, Found found)
{
    if (key != kGuestKey) return m_keyring.read(key, std::move(found));
    if (isInFile(key)) {
        if (!m_unwritten.empty()) return found(std::optional(m_unwritten));
        std::string secret;
        if (std::ifstream file(m_file); std::getline(file, secret) && !secret.empty())
            return found(std::optional(secret));
        return m_keyring.read(key, std::move(found));  // earlier versions stored it there
    }
    m_keyring.read(keyringName(key), [this, key, found = std::move(found)](const StoredSecret& secret) {
        if (secret || secret.isUnreadable) found(secret);
        else m_keyring.read(key, found);  // earlier versions stored it there
    });
}

void GuestKey::write(const std::string& key, const std::string& secret)
{
    if (!isInFile(key)) return m_keyring.write(keyringName(key), secret);
    m_unwritten = secret;
    tryAgain();
    if (!m_unwritten.empty()) logError("The guest's key can't be written to " + m_file.string() + ".");
}

void GuestKey::tryAgain()
{
    if (m_unwritten.empty()) return;
    QSaveFile file(QString::fromStdString(m_file.string()));
    const QByteArray line = QByteArray::fromStdString(m_unwritten + "\n");
    if (file.open(QFile::WriteOnly) && file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) &&
        file.write(line) == line.size() && file.commit())
        m_unwritten.clear();
}

void GuestKey::remove(const std::string& key)
{
    if (isInFile(key)) {
        m_unwritten.clear();
        std::error_code error;
        std::filesystem::remove(m_file, error);
    }
    m_keyring.remove(key);  // also an entry of earlier versions
    if (keyringName(key) != key) m_keyring.remove(keyringName(key));
}

}
