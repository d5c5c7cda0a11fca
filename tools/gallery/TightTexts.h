#pragma once

#include <QStringList>

class QQuickItem;

/// Returns the texts below `root` that are hard to read, one in each line: cut off, larger than their place, shrunk too
/// much, or overlapping another text.
QStringList tightTexts(QQuickItem& root);
