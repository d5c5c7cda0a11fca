#pragma once

#include "model/rules/CardEnums.h"

#include <span>

/// A kind of card pack, as the shop sells it for aurei.
struct ShopPack {
    int id;
    const char* name;
    int price;
    CardPacksEnum kind;
};
std::span<const ShopPack> packsOnSale();
const ShopPack* findPack(int id);
const ShopPack* findPack(CardPacksEnum kind);
