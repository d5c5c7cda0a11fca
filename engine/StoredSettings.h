#pragma once

#include "base/Settings.h"

#include <QSettings>

namespace engine {

/// Settings in a file. If it can't be written, a warning is logged, and the settings last until the program ends.
class StoredSettings : public Settings {
public:
    explicit StoredSettings(const QString& file);
    /// Returns the file in the user's folder: $XDG_CONFIG_HOME/pomerium/settings.conf.
    static QString defaultFile();

    std::optional<std::string> read(const std::string& key) const override;
    void write(const std::string& key, const std::string& value) override;
    void remove(const std::string& key) override;
    void clearExcept(std::initializer_list<const char*> kept) override;

private:
    QSettings m_file;
};

}
