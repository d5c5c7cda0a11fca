#include "world/citizens/Wishes.h"

#include "base/ForEach.h"

/// All wishes, in the order in which a citizen thinks of them. Each is a function `void NAME(Turn& turn)` in a file of
/// its family; this line is all that makes it come true.
#define WISHES                                                                                                         \
    (riseInRank), (claimPlaces), (exportGoods), (liveInAlliance), (joinPersonsAlliance), (liveInCity), (liveInSenate)

#define DECLARE(wish) void wish(Turn& turn);
FOR_EACH(DECLARE, WISHES)

#define NAME(wish) wish,
// Last of all they look for quarrels: whoever has nothing worth taking doesn't need a fort.
void fillStores(Turn& turn);
void raidPersons(Turn& turn);
static constexpr Wish all[] = {FOR_EACH(NAME, WISHES) fillStores, raidPersons};

std::span<const Wish> wishes() { return all; }
