#include "base/Log.h"

#include <QGuiApplication>

#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    // What Qt says about a template counts as a fault of that template.
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString& text) {
        if (type == QtFatalMsg) std::fprintf(stderr, "%s\n", qPrintable(text)), std::abort();
        if (type == QtWarningMsg || type == QtCriticalMsg) logWarning(text.toStdString());
    });
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
