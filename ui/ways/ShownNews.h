#pragma once

#include "model/Topic.h"

#include <cstdint>
#include <set>
#include <tuple>

namespace ui::ways {

/// News that has been shown to players. It is stored here because the panels that show it are created again with each
/// map.
struct ShownNews {
    /// Records that a letter, report or line of the chat has been shown. Returns false if it had been shown already.
    bool recordOnce(int64_t userID, Topic kind, int64_t id) { return shown.emplace(userID, kind, id).second; }

    std::set<std::tuple<int64_t, Topic, int64_t>> shown;
};

}
