#pragma once

#include "base/Record.h"
#include "model/rules/EconomyEnums.h"

#include <functional>
#include <vector>

// clang-format off

/// What a GoodsList shows: a commodity and its figure; empty: it has none.
RECORD(GoodsLine, Record, (int, id), (std::string, sprite), (std::string, name), (std::string, value))

// clang-format on

/// All that is traded, in the order of the stores.
std::vector<GoodsLine> listGoods(const std::function<int(Commodities)>& figureOf);
