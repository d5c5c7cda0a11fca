#pragma once

#include <QTest>

/// Returns the touch screen of all tests. Qt never deletes such a device.
inline QPointingDevice* fingers()
{
    static auto* device = QTest::createTouchDevice();
    return device;
}
