#pragma once

#include "model/layer/IPoint.h"

namespace battle {

constexpr int kMapSize = 64;  // cells along each edge of a battlefield
constexpr int kMapCells = kMapSize * kMapSize;
constexpr int kInputUnits = 1000;                 // inputs contain thousandths of a cell
constexpr int kMapEdge = kMapSize * kInputUnits;  // the length of an edge in inputs

/// Column and row. Row 0 is the defender's end.
using Cell = IPoint;

constexpr bool onMap(int x, int y) { return x >= 0 && x < kMapSize && y >= 0 && y < kMapSize; }
constexpr bool onMap(Cell cell) { return onMap(cell.x, cell.y); }
constexpr int indexOf(int x, int y) { return x + y * kMapSize; }
constexpr int indexOf(Cell cell) { return indexOf(cell.x, cell.y); }

}
