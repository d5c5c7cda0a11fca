#pragma once

#include "base/ValueAt.h"

#include <QObject>
#include <QSize>
#include <QString>

#include <vector>

class QScreen;
class QWindow;
class Settings;

namespace engine {

/// The window's size and mode. Changes take effect with ApplyChanges() and can be reverted until then.
class WindowManager {
public:
    enum Mode { ExclusiveFullScreen, FullScreenWindow, MaximizedWindow, Windowed };

    WindowManager(QWindow& window, Settings& settings);

    /// Returns the available sizes, from 1024 x 768 up to the screen's own.
    const std::vector<QSize>& Resolutions() const { return m_resolutions; }
    /// Returns a size in pixels. The desktop may count larger units, as on most 4K screens.
    QString ResolutionToString(QSize size) const;

    /// Returns the size of the screen on which the window is.
    QSize ScreenSize() const;

    int CurrentResolutionIndex() const { return m_resolution; }
    Mode currentFullScreenMode() const;
    void SetResolution(int index);
    void SetFullscreenMode(Mode mode) { m_mode = mode; }

    /// Changes the window and stores the choice.
    void ApplyChanges();

    /// Shows the window as it was when the program last ended. At the first start it is maximised.
    void show();

    /// Returns the sizes for a screen; a separate function for tests without one.
    static std::vector<QSize> resolutionsOf(QSize screen);

    // Unused part of the agreed interface:
    void SetNextResolution() { m_resolution = wrapped(m_resolution + 1, int(m_resolutions.size())); }
    void SetPreviousResolution() { m_resolution = wrapped(m_resolution - 1, int(m_resolutions.size())); }
    bool HasResolutionValueChanged() const { return m_resolution != m_appliedResolution; }
    bool HasFullscreenValueChanged() const { return m_mode != m_appliedMode; }
    void RevertChanges();

private:
    void applyMode();
    void fitToScreen();
    /// Keeps the window's size within this screen, also when the screen changes.
    void watchScreen(QScreen* screen);

    QWindow& m_window;
    Settings& m_settings;
    std::vector<QSize> m_resolutions;
    // Indexes of m_resolutions
    int m_resolution;
    int m_appliedResolution;
    Mode m_mode;
    Mode m_appliedMode;
    QObject m_listener;  // ends all connections together with this object
    QMetaObject::Connection m_screenSizeConnection;
};

}
