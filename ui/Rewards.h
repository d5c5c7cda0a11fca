#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// A prize for Rewards.qml, with its picture and amount. See ui/Prizes.h for those that Prize.qml shows.
struct Prize {
    Text sprite{};
    Text name{};
    Text count{};
};

/// Prizes in one row.
struct Rewards : Kind<"prizes"> {
    using Kind::Kind;
    void setPrizes(const std::vector<Prize>& prizes) const
    {
        QVariantList shown;
        for (const auto& [sprite, name, count] : prizes)
            shown << QVariantMap{{"sprite", sprite}, {"name", name}, {"count", count}};
        set("prizes", shown);
    }
};

}
