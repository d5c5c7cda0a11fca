#include "engine/WindowManager.h"

#include "base/Find.h"
#include "base/Settings.h"

#include <QScreen>
#include <QTimer>
#include <QWindow>

#include <algorithm>
#include <chrono>

using namespace std::chrono_literals;

namespace engine {
namespace {

constexpr int kMinWidth = 1024;
constexpr int kMinHeight = 768;
constexpr const char* kResolutionSetting = "resolution";
constexpr const char* kModeSetting = "fullscreen-mode-int";

}

std::vector<QSize> WindowManager::resolutionsOf(QSize screen)
{
    constexpr QSize kCommonSizes[] = {{1024, 768},  {1280, 800},  {1366, 768},  {1600, 900},
                                      {1920, 1080}, {1920, 1200}, {2560, 1440}, {3840, 2160}};
    std::vector<QSize> sizes = allWhere(kCommonSizes, [screen](QSize size) { return size == size.boundedTo(screen); });
    const bool isLargeEnough = screen.width() >= kMinWidth && screen.height() >= kMinHeight;
    if (isLargeEnough && sizes.back() != screen) sizes.push_back(screen);
    if (sizes.empty()) sizes.emplace_back(kMinWidth, kMinHeight);
    return sizes;
}

WindowManager::WindowManager(QWindow& window, Settings& settings) : m_window(window), m_settings(settings)
{
    m_resolutions = resolutionsOf(window.screen() ? ScreenSize() : QSize());
    const int largest = int(m_resolutions.size()) - 1;
    m_resolution = int(std::clamp<int64_t>(settings.number(kResolutionSetting, largest), 0, largest));
    m_mode = Mode(std::clamp<int64_t>(settings.number(kModeSetting, MaximizedWindow), 0, Windowed));
    m_appliedResolution = m_resolution;
    m_appliedMode = m_mode;
    QObject::connect(&window, &QWindow::screenChanged, &m_listener, [this](QScreen* screen) { watchScreen(screen); });
    watchScreen(window.screen());
}

QString WindowManager::ResolutionToString(QSize size) const
{
    const QSize pixels = size * m_window.devicePixelRatio();
    return QString("%1 x %2").arg(pixels.width()).arg(pixels.height());
}

QSize WindowManager::ScreenSize() const
{
    const auto* screen = m_window.screen();
    return screen ? screen->size() : m_window.size();
}

/// Reads the mode from the window, since the player may have changed it by the window's frame.
WindowManager::Mode WindowManager::currentFullScreenMode() const
{
    const bool isFullScreen = m_mode < MaximizedWindow;  // has no frame
    if (isFullScreen) return m_mode;
    return m_window.windowStates().testFlag(Qt::WindowMaximized) ? MaximizedWindow : Windowed;
}

void WindowManager::SetResolution(int index) { m_resolution = std::clamp(index, 0, int(m_resolutions.size()) - 1); }

void WindowManager::ApplyChanges()
{
    m_settings.writeNumber(kResolutionSetting, m_resolution);
    m_settings.writeNumber(kModeSetting, m_mode);
    m_appliedResolution = m_resolution;
    m_appliedMode = m_mode;
    applyMode();
}

void WindowManager::show() { applyMode(); }

void WindowManager::watchScreen(QScreen* screen)
{
    QObject::disconnect(m_screenSizeConnection);
    if (screen)
        m_screenSizeConnection =
            QObject::connect(screen, &QScreen::availableGeometryChanged, &m_listener, [this] { fitToScreen(); });
    fitToScreen();
}

/// Shrinks the window if it and its frame don't fit on the screen, for example after moving to a smaller one.
void WindowManager::fitToScreen()
{
    const auto* screen = m_window.screen();
    if (!screen) return;
    // At most three quarters of the screen, so that players can shrink the window on small screens, too.
    m_window.setMinimumSize(QSize(kMinWidth, kMinHeight).boundedTo(screen->availableSize() * 3 / 4));
    if (currentFullScreenMode() != Windowed) return;
    const QSize inside = screen->availableGeometry().marginsRemoved(m_window.frameMargins()).size();
    m_window.resize(m_window.size().boundedTo(inside));
}

void WindowManager::applyMode()
{
    fitToScreen();
    switch (m_appliedMode) {
    case ExclusiveFullScreen:  // current desktops don't distinguish it
    case FullScreenWindow: return m_window.showFullScreen();
    case MaximizedWindow:
        m_window.resize(m_window.minimumSize());  // the size after leaving the maximised state
        return m_window.showMaximized();
    case Windowed: break;
    }
    const QSize size = m_resolutions[m_appliedResolution];
    // Otherwise the desktop may place the window with its former size, even after the next change.
    m_window.resize(size);
    m_window.showNormal();
    m_window.resize(size);  // again, since a maximised window ignores the first change
    QTimer::singleShot(300ms, &m_listener, [this] { fitToScreen(); });  // by then the desktop has added the frame
}

// Unused part of the agreed interface:

void WindowManager::RevertChanges()
{
    m_resolution = m_appliedResolution;
    m_mode = m_appliedMode;
}

}
