#pragma once

#include <QPointF>

#include <vector>

/// Returns the line without points that are closer than `tolerance` to the simplified line.
std::vector<QPointF> thinned(const std::vector<QPointF>& line, double tolerance);
