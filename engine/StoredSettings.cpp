#include "engine/StoredSettings.h"

#include "base/Log.h"

#include <QFile>
#include <QStandardPaths>

namespace engine {
namespace {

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

std::optional<std::string> StoredSettings::read(const std::string& key) const
{
    const auto value = m_file.value(QString::fromStdString(key));
    // A value with commas and without quotes, as players may write it into the file, is a list for QSettings.
    return value.isValid() ? std::optional(value.toStringList().join(", ").toStdString()) : std::nullopt;
}

void StoredSettings::write(const std::string& key, const std::string& value)
{
    m_file.setValue(QString::fromStdString(key), QString::fromStdString(value));
    m_file.sync();  // at once, so that nothing is lost in a crash
    if (m_file.status() != QSettings::NoError)
        logOnce(LogLevel::Warning, "Settings can't be written to " + m_file.fileName().toStdString());
}

void StoredSettings::remove(const std::string& key)
{
    m_file.remove(QString::fromStdString(key));
    m_file.sync();
}

void StoredSettings::clearExcept(std::initializer_list<const char*> kept)
{
    QList<std::pair<QString, QVariant>> values;
    for (const char* key : kept)
        if (m_file.contains(key)) values.append({key, m_file.value(key)});
    m_file.clear();
    for (const auto& [key, value] : values) m_file.setValue(key, value);
    m_file.sync();
}

}
