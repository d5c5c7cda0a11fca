#pragma once

#include "ui/GoodsRow.h"

#include <functional>
#include <vector>

// clang-format off

/// An entry of a GoodsList: a commodity and its figure, which may be empty.
RECORD(GoodsLine, GoodsRow, (std::string, figure))

// clang-format on

/// Returns all tradable goods, in the order of the stores. `figureOf` returns the figure of a commodity; 0 = none.
std::vector<GoodsLine> listGoods(const std::function<int(Commodities)>& figureOf);
