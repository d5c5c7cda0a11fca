/*
 * Ranks the houses by glory and computes each pillar's position, height and flame. gloryMarks()
 * builds an uneven scale from the leader's glory, and heightOnScale() places every house on it.
 */
#include "client/epochs/GloryPillars.h"

#include "base/Find.h"
#include "base/Share.h"
#include "base/ValueAt.h"
#include "model/politics/GloryRounds.h"
#include "model/politics/Members.h"

#include <algorithm>

namespace {

// Rank 0 gets position 3, the middle of seven; ranks 1 and 2 get 2 and 4 beside it.
constexpr size_t kPlaces[] = {3, 2, 4, 1, 5, 0, 6};  // position from the left, by rank
constexpr int kFlames[] = {4, 3, 3, 2, 2, 1, 1};     // size of the flame, by rank in rounds won

}

std::vector<int32_t> gloryMarks(int32_t mostGlory)
{
    constexpr size_t kNumPowers = 3;  // only the highest powers of ten get a mark
    std::vector<int32_t> marks{0};
    std::vector<int32_t> powers;
    // For 2500 the powers are 1, 10, 100 and 1000, and the marks become 0, 10, 100, 1000, 2500,
    // 5000. The 64 bits matter near the top of int32_t, where the next power no longer fits.
    for (int64_t power = 1; mostGlory > 1 && power < mostGlory; power *= 10) powers.push_back(int32_t(power));
    const size_t first = powers.size() > kNumPowers ? powers.size() - kNumPowers : 0;
    marks.insert(marks.end(), powers.begin() + ptrdiff_t(first), powers.end());
    if (mostGlory > 0) marks.push_back(mostGlory);
    const int64_t topOfScale = mostGlory > 0 ? int64_t{mostGlory} * 2 : 1;
    marks.push_back(int32_t(std::min<int64_t>(topOfScale, INT32_MAX)));
    return marks;
}

double heightOnScale(const std::vector<int32_t>& marks, int32_t glory)
{
    const int above = countReached(marks, glory);
    if (above == 0) return 0;
    const int below = above - 1;
    if (above == int(marks.size())) return below;
    // Interpolates between two marks: with those for 2500, a glory of 550 lies halfway from 100 to
    // 1000 and gives 2.5.
    return below + double(glory - marks[below]) / double(marks[above] - marks[below]);
}

std::vector<GloryPillar> gloryPillars(const std::vector<House>& houses)
{
    std::vector<const House*> ranked;
    for (const House& house : houses) ranked.push_back(&house);
    std::ranges::stable_sort(ranked, std::greater(), [](const House* house) { return standingInRound(*house); });
    // Starts from the ranking by glory, so the stable sort lets glory decide between houses with
    // equal rounds.
    std::vector<const House*> byRounds = ranked;
    std::ranges::stable_sort(byRounds, std::greater(), &House::RoundsWon);

    const int mostGlory = ranked.empty() ? 0 : std::max(0, ranked.front()->Points);
    const std::vector<int32_t> marks = gloryMarks(mostGlory);
    // Without any glory the leader's height is 0; the minimum of 1 keeps it usable as a divisor.
    const double leadersHeight = std::max(1.0, heightOnScale(marks, mostGlory));
    // There are always seven pillars: missing houses leave theirs at the defaults, and houses
    // beyond the seventh are left out.
    std::vector<GloryPillar> pillars(std::size(kPlaces));
    for (size_t rank = 0; rank < std::min(ranked.size(), pillars.size()); ++rank) {
        const House& house = *ranked[rank];
        GloryPillar& pillar = pillars[kPlaces[rank]];
        pillar.god = HouseIDForClient(house.HouseID);
        pillar.glory = house.Points;
        pillar.increase = house.YesterdaysGlory;
        pillar.multiplier = house.GloryMultiplier;
        pillar.roundsWon = house.RoundsWon;
        const int rankByRounds = indexIn(byRounds, &house);
        pillar.flame = valueAt(kFlames, rankByRounds, 1);
        pillar.rise = shareOf(heightOnScale(marks, house.Points), leadersHeight);
    }
    return pillars;
}
