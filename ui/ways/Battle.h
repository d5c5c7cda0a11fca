#pragma once

#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <functional>

namespace ui::ways {

/// The battlefield that is shown; positions are cells.
struct Battle {
    /// Creates an item that follows this position. The caller deletes it.
    std::function<Item(double x, double y)> PinOn = [](double, double) { return Item(); };
    Way<double, double> LookAt;
};

}
