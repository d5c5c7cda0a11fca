#include "engine/StoredSettings.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Texts.h"

#include <QFile>
#include <QStandardPaths>
#include <QUrl>

#include <algorithm>
#include <string_view>

namespace engine {
namespace {

constexpr QLatin1StringView kUserNameOnServer("UserName ");  // followed by the server

/// Returns whether a setting is about an account, a player, a world or a server's message. Each server numbers these on
/// its own, so each has its own value. Most such keys end with the ID; drafts and "EOWData" have IDs in their values.
bool isOfServer(std::string_view key)
{
    constexpr std::string_view kWithoutID[] = {kUserName,   kOwnUserName,   kStoresPassword,   kAddressToVerify,
                                               kMailDrafts, kDateOfMessage, kTimesMessageShown};
    const bool endsWithID = !key.empty() && isDigit(key.back());
    return endsWithID || key.starts_with("EOWData") || contains(kWithoutID, key);
}

/// Renames a damaged file, since QSettings would never write to it. The game then starts with defaults. Returns `file`.
const QString& renameIfDamaged(const QString& file)
{
    if (QSettings(file, QSettings::IniFormat).status() == QSettings::FormatError) {
        QFile::remove(file + ".damaged");
        QFile::rename(file, file + ".damaged");
        logWarning("The settings were damaged and start anew; the old file is " + file.toStdString() + ".damaged");
    }
    return file;
}

}

StoredSettings::StoredSettings(const QString& file) : m_file(renameIfDamaged(file), QSettings::IniFormat) {}

QString StoredSettings::defaultFile()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/pomerium/settings.conf";
}

/// The server's address is encoded, since slashes in a key have a meaning for QSettings.
QString StoredSettings::storedKey(const std::string& key) const
{
    const QString plainKey = QString::fromStdString(key);
    if (m_server.empty() || !isOfServer(key)) return plainKey;
    return plainKey + ' ' + QUrl::toPercentEncoding(QString::fromStdString(m_server));
}

std::vector<std::string> StoredSettings::servers() const
{
    std::vector<std::string> servers;
    for (const QString& key : m_file.allKeys())
        if (key.startsWith(kUserNameOnServer))
            servers.push_back(QUrl::fromPercentEncoding(key.mid(kUserNameOnServer.size()).toLatin1()).toStdString());
    return servers;
}

std::optional<std::string> StoredSettings::read(const std::string& key) const
{
    // Earlier versions stored one value for all servers.
    const auto value = m_file.value(storedKey(key), m_file.value(QString::fromStdString(key)));
    // A value with commas and without quotes, as players may write it into the file, is a list for QSettings.
    return value.isValid() ? std::optional(value.toStringList().join(", ").toStdString()) : std::nullopt;
}

void StoredSettings::write(const std::string& key, const std::string& value)
{
    const QString text = QString::fromStdString(value);
    const QString plainKey = QString::fromStdString(key);
    // A value that an earlier version stored for all servers belongs to this one.
    if (storedKey(key) != plainKey && m_file.value(plainKey) == text) m_file.remove(plainKey);
    m_file.setValue(storedKey(key), text);
    m_file.sync();  // at once, so that nothing is lost in a crash
    if (m_file.status() != QSettings::NoError)
        logOnce(LogLevel::Warning, "Settings can't be written to " + m_file.fileName().toStdString());
}

void StoredSettings::remove(const std::string& key)
{
    m_file.remove(QString::fromStdString(key));
    m_file.remove(storedKey(key));
    m_file.sync();
}

void StoredSettings::clearExcept(std::initializer_list<const char*> kept)
{
    QList<std::pair<QString, QVariant>> values;
    for (const QString& key : m_file.allKeys()) {
        const bool isKept = std::ranges::any_of(kept, [&key](const char* name) { return key.startsWith(name); });
        if (isKept) values.append({key, m_file.value(key)});
    }
    m_file.clear();
    for (const auto& [key, value] : values) m_file.setValue(key, value);
    m_file.sync();
}

}
