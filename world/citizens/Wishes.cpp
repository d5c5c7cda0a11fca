#include "world/citizens/Wishes.h"

#include "base/ForEach.h"

/// All wishes, in the order in which a citizen thinks of them. Each is a function `void NAME(Turn& turn)` in a file of
/// its family; this line is all that makes it come true.
#define WISHES                                                                                                         \
    (riseInRank), (claimPlaces), (exportGoods), (liveInAlliance), (joinPersonsAlliance), (liveInCity), (liveInSenate), \
        (fillStores), (raidPersons)  // quarrels come last: whoever has nothing worth taking needs no fort

#define DECLARE(wish) void wish(Turn& turn);
FOR_EACH(DECLARE, WISHES)

#define NAME(wish) wish,
static constexpr Wish kAll[] = {FOR_EACH(NAME, WISHES)};

std::span<const Wish> wishes() { return kAll; }
