#pragma once

#include <QStringList>

class QQuickItem;

/// What can't be read as it should among the texts below `root`, a line each: cut, larger than their place, shrunk
/// until they are small, or lying over another text.
QStringList tightTexts(QQuickItem& root);
