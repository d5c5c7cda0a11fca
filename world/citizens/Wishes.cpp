#include "world/citizens/Wishes.h"

#include "base/ForEach.h"

/// All activities of simulated citizens, in the order in which they are tried in each turn. Each is a function `void
/// NAME(Turn& turn)` in a file of this folder, and only has to be listed here.
#define WISHES                                                                                                         \
    (riseInRank), (buildInSuburb), (claimPlaces), (exportGoods), (actInAlliance), (joinPersonsAlliance), (actInCity),  \
        (actInSenate), (fillStores), (donate), (trainTroops), (strikeBack), (speakInChat), (helpFriend),               \
        (speakForAlliance), (answerLetters)

#define DECLARE(wish) void wish(Turn& turn);
FOR_EACH(DECLARE, WISHES)

#define NAME(wish) wish,
static constexpr Wish kAll[] = {FOR_EACH(NAME, WISHES)};

std::span<const Wish> wishes() { return kAll; }
