#include "ui/tests/QtWords.h"

#include <QGuiApplication>

#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    logWhatQtSays();
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
