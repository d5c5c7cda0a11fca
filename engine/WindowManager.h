#pragma once

#include <QObject>
#include <QSize>
#include <QString>

#include <vector>

class QScreen;
class QWindow;
class Settings;

namespace engine {

/// The window's size and mode as the player chose them. A choice counts once it is applied; until then it can be taken
/// back.
class WindowManager {
public:
    enum Mode { ExclusiveFullScreen, FullScreenWindow, MaximizedWindow, Windowed };

    WindowManager(QWindow& window, Settings& settings);

    /// What the screen can show, from 1024 x 768 up to its own size, each once.
    const std::vector<QSize>& Resolutions() const { return m_resolutions; }
    static QString ResolutionToString(QSize size) { return QString("%1 x %2").arg(size.width()).arg(size.height()); }

    /// Which the window fills in every mode but Windowed.
    QSize ScreenSize() const;

    int CurrentResolutionIndex() const { return m_resolution; }
    Mode currentFullScreenMode() const;
    void SetResolution(int index);
    void SetFullscreenMode(Mode mode) { m_mode = mode; }

    /// Shows it and keeps it for the next start.
    void ApplyChanges();

    /// The window as it was left. At the first start it fills the screen but for the desktop's own bars.
    void show();

    /// Splits out what a screen offers, for tests without one.
    static std::vector<QSize> resolutionsOf(QSize screen);

    // The game doesn't use these yet.
    void SetNextResolution() { m_resolution = (m_resolution + 1) % int(m_resolutions.size()); }
    void SetPreviousResolution()
    {
        m_resolution = (m_resolution + int(m_resolutions.size()) - 1) % int(m_resolutions.size());
    }
    bool HasResolutionValueChanged() const { return m_resolution != m_appliedResolution; }
    bool HasFullscreenValueChanged() const { return m_mode != m_appliedMode; }
    void RevertChanges();

private:
    void place();
    void fitToScreen();
    void follow(QScreen* screen);

    QWindow& m_window;
    Settings& m_settings;
    std::vector<QSize> m_resolutions;
    int m_resolution, m_appliedResolution;
    Mode m_mode, m_appliedMode;
    QObject m_listener;
    QMetaObject::Connection m_screenSize;
};

}
