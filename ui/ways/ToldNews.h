#pragma once

#include "model/Topic.h"

#include <cstdint>
#include <set>
#include <tuple>

namespace ui::ways {

/// What a player has been told of unasked: the panels that tell it end with the map and begin anew after a battle.
struct ToldNews {
    /// True once for each letter, report or line of the chat.
    bool isFirst(int64_t userID, Topic kind, int64_t id) { return told.emplace(userID, kind, id).second; }

    std::set<std::tuple<int64_t, Topic, int64_t>> told;
};

}
