#pragma once

#include <QPointF>

#include <vector>

/// The same line without the points that it passes so closely anyway.
std::vector<QPointF> thinned(const std::vector<QPointF>& line, double tolerance);
