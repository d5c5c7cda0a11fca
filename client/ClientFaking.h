#pragma once

#include "model/shard/Shard.h"

#include <functional>

/// Changes that the server has granted but not yet published. Each is written into the shard image at once, and again
/// over every update that still lacks it.
class ClientFaking {
public:
    using Change = std::function<void(Shard&)>;

    /// `lastWithout` is the last update that does not hold the change yet, as the reply names it.
    void apply(Shard& shard, int64_t lastWithout, Change change);

    /// After an update has overwritten the image.
    void replay(Shard& shard);

    void clear() { m_entries.clear(); }

private:
    struct Entry {
        int64_t lastWithout;
        Change change;
    };
    std::vector<Entry> m_entries;
};
