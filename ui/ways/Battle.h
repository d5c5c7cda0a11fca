#pragma once

#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <functional>

namespace ui::ways {

/// The field of the battle that is shown, by its cells.
struct Battle {
    /// Something may be put there, and follows the field. Whoever asks deletes it.
    std::function<Item(double x, double y)> PinOn = [](double, double) { return Item(); };
    Way<double, double> LookAt;
};

}
