#include "engine/CredentialsWithGuestKey.h"

#include "base/Files.h"
#include "base/Log.h"

#include <QFile>
#include <QSaveFile>
#include <QUrl>

namespace engine {
namespace {

/// Returns the address with its host in small letters, without the usual port and without slashes at its end.
std::string withoutVariations(const std::string& address)
{
    QUrl url(QString::fromStdString(address));
    if (url.scheme() == "https" && url.port() == 443) url.setPort(-1);
    std::string text = url.toString().toStdString();
    while (text.ends_with('/')) text.pop_back();
    return text;
}

}

CredentialsWithGuestKey::CredentialsWithGuestKey(Credentials& keyring, const std::string& server)
    : m_keyring(keyring),
      m_server(withoutVariations(server)),
      m_writtenServer(server)
{
}

bool CredentialsWithGuestKey::isInFile(const std::string& name) const
{
    return name == kGuestKeyName && !m_file.empty();
}

std::vector<std::string> CredentialsWithGuestKey::keyringNames(const std::string& name) const
{
    if (name == kPasswordName) return {name + " " + m_server, name};
    if (name == kGuestKeyName && m_file.empty())  // earlier versions kept a slash behind the address
        return {name + " " + m_server, name + " " + m_writtenServer, name + " " + m_writtenServer + "/", name};
    return {name};
}

bool CredentialsWithGuestKey::isKept(const std::string& name) const
{
    return isInFile(name) ? m_unwritten.empty() : m_keyring.isKept(name);
}

void CredentialsWithGuestKey::read(const std::string& name, Found found)
{
    if (isInFile(name)) {
        if (!m_unwritten.empty()) return found(std::optional(m_unwritten));
        std::string secret = contentOf(m_file);  // one line or several
        if (secret.ends_with('\n')) secret.pop_back();
        if (!secret.empty()) return found(std::optional(secret));
    }
    readFirst(keyringNames(name), std::move(found));
}

void CredentialsWithGuestKey::readFirst(std::vector<std::string> names, Found found)
{
    const std::string first = names.front();
    names.erase(names.begin());
    m_keyring.read(first, [this, names = std::move(names), found = std::move(found)](const StoredSecret& secret) {
        if (secret || secret.isUnreadable || names.empty()) found(secret);
        else readFirst(names, found);
    });
}

void CredentialsWithGuestKey::write(const std::string& name, const std::string& secret)
{
    if (!isInFile(name)) {
        m_keyring.write(keyringNames(name).front(), secret);
        if (name != kPasswordName) return;
        // Earlier versions stored one password for all servers. No other server is offered it any more once the one to
        // which it belongs is known.
        return m_keyring.read(name, [&keyring = m_keyring, name, secret](const StoredSecret& earlier) {
            if (earlier && *earlier == secret) keyring.remove(name);
        });
    }
    m_unwritten = secret;
    writeUnwrittenKey();
    if (!m_unwritten.empty()) logError("The guest's key can't be written to " + m_file.string() + ".");
}

void CredentialsWithGuestKey::writeUnwrittenKey()
{
    if (m_unwritten.empty()) return;
    QSaveFile file(QString::fromStdString(m_file.string()));
    const QByteArray line = QByteArray::fromStdString(m_unwritten + "\n");
    // On a full disk only flush() fails; commit() alone would replace the file by an empty one.
    if (file.open(QFile::WriteOnly) && file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) &&
        file.write(line) == line.size() && file.flush() && file.commit())
        m_unwritten.clear();
}

void CredentialsWithGuestKey::remove(const std::string& name)
{
    if (isInFile(name)) {
        m_unwritten.clear();
        std::error_code error;
        std::filesystem::remove(m_file, error);
    }
    for (const std::string& entry : keyringNames(name)) m_keyring.remove(entry);
}

}
