#pragma once

#include "base/Log.h"

#include <QString>

#include <cstdio>
#include <cstdlib>

/// Writes Qt's messages to the game's log, so that warnings about QML files are found like other faults.
inline void logQtMessages()
{
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString& text) {
        if (type == QtFatalMsg) {
            std::fprintf(stderr, "%s\n", qPrintable(text));
            std::abort();
        }
        // The machine has no sound device, which isn't the QML file's fault.
        if (text.startsWith("PulseAudioService")) return;
        // Qt 6.8 prints this warning for every picture in a text that loads immediately.
        if (text.startsWith("QQuickPixmap: connectFinished()")) return;
        if (type == QtWarningMsg || type == QtCriticalMsg) logWarning(text.toStdString());
    });
}
