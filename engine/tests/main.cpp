/*
 * Starts Qt before GoogleTest so that all tests run with an application object in place.
 */
#include "engine/tests/QtMessages.h"

#include <QGuiApplication>

#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    // Created first and kept until main returns, because Qt's event processing, which waitFor
    // relies on, needs an application object.
    QGuiApplication application(argc, argv);
    logQtMessages();
    // Removes the arguments GoogleTest recognises from argv, so it has to run before the tests
    // start.
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
