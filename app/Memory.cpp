#include "app/Memory.h"

#include <QQmlEngine>
#include <QQuickView>
#include <QTimer>

#ifdef __GLIBC__
#include <malloc.h>
#endif

void keepMemorySmall()
{
#ifdef __GLIBC__
    constexpr int kSmallPiece = 256 * 1024;
    mallopt(M_ARENA_MAX, 2);
    mallopt(M_TRIM_THRESHOLD, kSmallPiece);
    mallopt(M_MMAP_THRESHOLD, kSmallPiece);
#endif
    // Qt joins small pictures on a texture as large as the screen, of which the game's fill a quarter.
    for (const char* side : {"QSG_ATLAS_WIDTH", "QSG_ATLAS_HEIGHT"})
        if (!qEnvironmentVariableIsSet(side)) qputenv(side, "1024");
}

void giveMemoryBack(QQuickView& window)
{
    window.engine()->collectGarbage();
    window.releaseResources();
#ifdef __GLIBC__
    QTimer::singleShot(1'000, &window, [] { malloc_trim(0); });  // what the window lets go leaves with its next frames
#endif
}
