#pragma once

#include "client/store/StoreEnums.h"
#include "ui/Controls.h"

#include <optional>
#include <vector>

namespace ui {

/// Something that is given.
struct Prize {
    std::optional<PrizeBundleItemTypes> kind{};  // none: a city's goods
    Text sprite{};
    Text name{};
    Text count{};
};

/// What is given, in one row.
struct Rewards : Kind<"prizes"> {
    using Kind::Kind;
    void setPrizes(const std::vector<Prize>& prizes) const;
};

/// Goods, packs, cards, toppers, premium currency, card points: as the popup hands them over.
std::vector<Prize> orderedForPopup(std::vector<Prize> prizes);
/// Cards, packs, card points, toppers, premium currency: as an epoch's bundle is leafed through.
std::vector<Prize> orderedForBundle(std::vector<Prize> prizes);

}
