#include "app/Memory.h"

#include <QQmlEngine>
#include <QQuickView>
#include <QTimer>

#ifdef __GLIBC__
#include <malloc.h>
#endif

void limitMemory()
{
#ifdef __GLIBC__
    constexpr int kMaxPools = 2;                // threads share them
    constexpr int kReturnedBytes = 256 * 1024;  // freed pieces from this size on are returned at once
    mallopt(M_ARENA_MAX, kMaxPools);
    mallopt(M_TRIM_THRESHOLD, kReturnedBytes);
    mallopt(M_MMAP_THRESHOLD, kReturnedBytes);
#endif
    // Qt collects small pictures on a texture of the screen's size, of which the game only needs a quarter.
    for (const char* variable : {"QSG_ATLAS_WIDTH", "QSG_ATLAS_HEIGHT"})
        if (!qEnvironmentVariableIsSet(variable)) qputenv(variable, "1024");
}

void releaseMemory(QQuickView& window)
{
    window.engine()->collectGarbage();
    window.releaseResources();
#ifdef __GLIBC__
    // The window only frees its resources with the next frames.
    QTimer::singleShot(std::chrono::seconds{1}, &window, [] { malloc_trim(0); });
#endif
}
