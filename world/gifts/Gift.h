#pragma once

#include "world/accounts/Accounts.h"

#include <optional>
#include <string_view>

/// What an account gets for a code, an epoch or an invited friend.
struct Gift {
    int32_t vavurod = 0;
    int32_t cardPoints = 0;
    std::vector<CardCount> cards;  // by card type
    std::vector<CardCount> packs;  // packs of cards, by their ID in the shop
    std::vector<int32_t> toppers;
};

void give(AccountGoods& goods, const Gift& gift, DateTime now);

/// Read lists such as "Random 5, Premium 1" and "1330 2, 601 1". Return nothing when an entry doesn't exist.
std::optional<std::vector<CardCount>> readPacks(std::string_view text);
std::optional<std::vector<CardCount>> readCards(std::string_view text);
/// Reads a list such as "1016, 1019" in the same way.
std::optional<std::vector<int32_t>> readToppers(std::string_view text);
