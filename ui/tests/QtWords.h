#pragma once

#include "base/Log.h"

#include <QString>

#include <cstdio>
#include <cstdlib>

/// What Qt says about a template counts as a fault of that template: it goes where our own log goes.
inline void logWhatQtSays()
{
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString& text) {
        if (type == QtFatalMsg) {
            std::fprintf(stderr, "%s\n", qPrintable(text));
            std::abort();
        }
        if (text.startsWith("PulseAudioService")) return;  // this machine has no loudspeaker: no template's fault
        // Qt 6.8 says so of every picture in a text that is there at once.
        if (text.startsWith("QQuickPixmap: connectFinished()")) return;
        if (type == QtWarningMsg || type == QtCriticalMsg) logWarning(text.toStdString());
    });
}
