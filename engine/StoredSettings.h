#pragma once

#include "base/Settings.h"

#include <QSettings>

namespace engine {

/// Settings in the user's own folder, $XDG_CONFIG_HOME/pomerium/settings.conf. Where that can't be written they last as
/// long as the program, and the log says so.
class StoredSettings : public Settings {
public:
    StoredSettings();
    explicit StoredSettings(const QString& file);

    std::optional<std::string> read(const std::string& key) const override;
    void write(const std::string& key, const std::string& value) override;
    void remove(const std::string& key) override;
    void clearExcept(std::initializer_list<const char*> kept) override;

private:
    QSettings m_file;
};

}
