#pragma once

#include "model/rules/CardEnums.h"

#include <span>

/// A card pack that the shop sells for aurei.
struct ShopPack {
    int id;
    const char* name;
    int price;
    CardPacksEnum kind;
};
std::span<const ShopPack> packsOnSale();
const ShopPack* findPack(int id);
const ShopPack* findPack(CardPacksEnum kind);
