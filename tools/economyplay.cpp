// Plays a city by the rules with a fast clock, as a diligent player would, and prints when he gets where:
//     economyplay [visits a day] [days]
// It knows tables and formulas only, no map: see docs/balance.md for how its numbers are read.

#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/Houses.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <utility>

namespace {

using enum buildingTypes;

// The prestige in the row of a rank is the price of leaving it: visitCity() looks it up with the
// current rank.
RULE_ROW(RankCost, (int, rank), (int, prestige))
const RuleTable<RankCost> rankCosts("rank-up-costs");

// All times here are in milliseconds.
constexpr int64_t kSecond = 1000, kHour = 3600 * kSecond, kDay = 24 * kHour;
// makeGoods() leaves this many spaces free unless the good has no maker yet, and build() wants a
// larger forum once only these are left.
constexpr int kKeptForNewGoods = 6;  // workers
constexpr int kStockAtMarket = 600;  // cargoes: the price is neither high nor low

// A house or a maker of goods. For a house the type stays House, and the rank is its level, which
// is cast to buildingTypes wherever the rules ask for the type. For a maker the rank is the level
// of its upgrade. Only makers use the store.
struct Site {
    buildingTypes type;
    int rank = 1;
    double stored = 0;
    int64_t busyUntil = 0;
};

// Simulates the city in jumps from visit to visit. produce() adds what has accumulated since the
// last one, then visitCity() collects it, spends it and reports. Whatever can't be paid is noted
// in m_missing, which steers the next researches and, by way of m_scarce, the number of makers.
class Play {
public:
    explicit Play(int visitsADay) : m_visitsADay(visitsADay)
    {
        for (Researches research : getFreebieResearches()) setLevel(research, 1);
        m_stock[toInt(Commodities::Wood)] = 20;
        m_stock[toInt(Commodities::Stone)] = 150;
    }

    void run(int days)
    {
        // With 12 visits a day they are 80 minutes apart, the last at 14 h 40 min, which leaves a
        // gap of 9 h 20 min until the next day. The run ends early when all seven milestones are
        // reached.
        const int64_t awake = 16 * kHour;  // the rest is sleep
        for (int64_t day = 0; day < days && m_milestone < 7; ++day)
            for (int visit = 0; visit < m_visitsADay; ++visit) {
                const int64_t now = day * kDay + awake * visit / m_visitsADay;
                // Has to come before m_now is set, as it needs the time since the last visit.
                produce(now - m_now);
                m_now = now;
                visitCity();
            }
        std::printf("day %4.1f  end: rank %d, best house %d, %d houses, forum %d, %.0f coins\n", double(m_now) / kDay,
                    m_rank, bestHouse(), int(m_houses.size()), m_forum, m_coins);
    }

private:
    int level(Researches research) const { return getResearchLevel(m_researches, research); }
    void setLevel(Researches research, int newLevel)
    {
        for (ResearchItem& item : m_researches)
            if (item.researchItem == research) return void(item.level = newLevel);
        m_researches.push_back({{}, research, newLevel});
    }
    double& stock(Commodities commodity) { return m_stock[size_t(toInt(commodity))]; }
    double cap(Commodities commodity) const
    {
        // The largest purse is too small for a palace: then he plays the cards that stretch it.
        const bool hasCard = commodity == Commodities::fakeCoin &&
                             level(Researches::Coin_Cap) == getNumResearchLevels(Researches::Coin_Cap);
        return getCentralStorageBasedOnResearch(commodity, m_researches) * (hasCard ? 3.0 : 1.0);
    }
    int bestHouse() const
    {
        int best = 0;
        for (const Site& house : m_houses) best = std::max(best, house.rank);
        return best;
    }

    // Fills the local stores and adds prestige, taxes and imperial points for the given time.
    // Makers need no inputs here; collect() charges them when the goods are taken.
    void produce(int64_t time)
    {
        // The rules count in steps of ten seconds: an hour has 360.
        const double ticks = double(time) / (10 * kSecond);
        for (Site& site : m_producers) {
            const int steps = getProductionRateFromUpgrade(site.type, site.rank);
            // A negative rate is a divisor: 4 makes 4 thousandths per step, -4 makes a quarter of
            // a thousandth. At a rate of 4 an hour gives 360 * 4 / 1000 = 1.44 units.
            const double made = ticks * (steps < 0 ? -1.0 / steps : steps) / 1000;
            site.stored =
                std::min(site.stored + made,
                         double(getLocalStorageBasedOnUpgrade(getCommodityTypeFromBuildingType(site.type), site.rank)));
        }
        for (const Site& house : m_houses) {
            const int prestige = getHousePrestigeIncomePer10Second(buildingTypes(house.rank), m_shardID);
            // The limit applies to each house and each interval, so long gaps between visits can
            // lose prestige.
            m_prestige += std::min(ticks * prestige, double(getPrestigeCapFromIncome(prestige))) / kPrestigeMultiplier;
            m_tax += ticks * getHouseCoinIncomePer10Seconds(buildingTypes(house.rank)) / 1000;
        }
        // At rank 13 this gives 0.5 * 8^(2/3) = 2 points a day, up to a limit of 6.5.
        if (m_rank >= 7)
            m_imperialPoints =
                std::min(m_imperialPoints + 0.5 * std::pow(m_rank - 5, 2 / 3.0) * double(time) / kDay, 0.5 * m_rank);
        // The forum holds the taxes of all houses together, so the limit comes after the sum.
        // Level 1 is the type Forum itself, hence the - 1.
        m_tax = std::min(m_tax, double(getForumTaxCapacity(buildingTypes(toInt(Forum) + m_forum - 1))));
    }

    // Income comes first, then promotions, since both provide what the sales, studies and
    // buildings afterwards depend on.
    void visitCity()
    {
        // Only the tax is cut at the limit, not coins already above it: with a limit of 1000 and a
        // tax of 50, 980 coins become 1000, but 1200 stay 1200.
        m_coins = std::min(m_coins + m_tax, std::max(m_coins, cap(Commodities::fakeCoin)));
        m_tax = 0;
        for (Site& site : m_producers) collect(site);
        // Several promotions can follow in one visit. The rewards go by the new rank: rising from
        // 1 to 2 brings 3 points and 120 coins, even beyond the limit of the purse.
        while (m_prestige >= rankCosts[m_rank].prestige) {
            m_prestige -= rankCosts[m_rank].prestige;
            m_researchPoints += ++m_rank <= 100 ? 3 : m_rank <= 200 ? 2 : 1;
            m_coins += 100 + 10 * m_rank;
        }
        sell();
        // The single | is intended: it calls both functions in each round, where || would skip
        // building after each successful study. The loop ends when neither finds anything to do,
        // or after 40 rounds.
        for (int i = 0; i < 40 && (research() | build()); ++i) {}
        report();
    }

    // Moves goods from the maker to the central store, as far as there is room and the inputs
    // suffice. The rest stays with the maker for the next visit.
    void collect(Site& site)
    {
        const Commodities commodity = getCommodityTypeFromBuildingType(site.type);
        int units[2];
        const Commodities inputs[2] = {getSourceCommodityFromBuilding(site.type, &units[0]),
                                       getSourceCommodity2FromBuilding(site.type, &units[1])};
        // The stock can be above the limit, so the room must not become negative.
        double taken = std::min(site.stored, std::max(0.0, cap(commodity) - stock(commodity)));
        for (int i = 0; i < 2; ++i) {
            if (inputs[i] == Commodities::nothing) continue;
            buy(inputs[i], taken * units[i] + forHouses(inputs[i]));
            // No purchase can help if the store is too small for the inputs and the reserve.
            // Noting the amount lets research() enlarge the store.
            if (cap(inputs[i]) < taken * units[i] + forHouses(inputs[i]))
                m_missing[inputs[i]] = int(std::ceil(taken * units[i])) + forHouses(inputs[i]);
            // With a stock of 50, a reserve of 20 and 2 units for each product, at most 15 can be
            // taken.
            taken = std::min(taken, std::max(0.0, stock(inputs[i]) - forHouses(inputs[i])) / units[i]);
        }
        // Charged in a second loop, because the second input may still have lowered the amount
        // that the first one allowed.
        for (int i = 0; i < 2; ++i)
            if (inputs[i] != Commodities::nothing) stock(inputs[i]) -= taken * units[i];
        stock(commodity) += taken;
        site.stored -= taken;
    }

    /// What the next house will ask for is not to be spent.
    int forHouses(Commodities commodity) const
    {
        // The needs are indexed from 0: what a house of rank 5 needs to rise is at index 4.
        return getHouseCommodityIndex(commodity) ? getHouseCommodityUpgradeAmount(commodity, lowestHouse() - 1) : 0;
    }

    /// Goods of the villages come from the market.
    void buy(Commodities commodity, double wanted)
    {
        // Never buys more than the store can hold, and nothing if the stock already covers the
        // wish.
        const double missing = std::min(wanted, cap(commodity)) - stock(commodity);
        if (missing <= 0 || !IsBarbShardOnlyCommodity(commodity) || !isCommodityAvailableForRank(commodity, m_rank))
            return;
        const double price = getResourceTradeFullCost(commodity, getResourceTradeBaseCost(commodity), true,
                                                      kStockAtMarket * getCargoSizes(commodity), false);
        // One purchase spends at most half of the coins: 400 coins at a price of 2 buy up to 100
        // units. The caller therefore has to check the stock afterwards.
        const double bought = std::min(missing, m_coins / 2 / price);
        m_coins -= bought * price;
        stock(commodity) += bought;
    }

    /// What the houses don't need goes to the market, as far as the imperial points for its ships go: the dearest
    /// first.
    void sell()
    {
        // Each round sells three cargoes of one good for one imperial point. The purse is checked
        // only before a sale, so the last one may overfill it.
        while (m_imperialPoints >= 1 && m_coins < cap(Commodities::fakeCoin)) {
            Commodities best = Commodities::nothing;
            double most = 0;
            // Relies on the order of the enumeration: the makers of all goods considered here lie
            // between these two.
            for (int type = toInt(Well); type <= toInt(CushionsMaker); ++type) {
                const Commodities commodity = getCommodityTypeFromBuildingType(buildingTypes(type));
                const int units = getCargoSizes(commodity);
                const double worth = units * getResourceTradeFullCost(commodity, getResourceTradeBaseCost(commodity),
                                                                      false, kStockAtMarket * units, false);
                // With cargoes of 10 and a reserve of 20 at least 50 must be in stock. Goods are
                // compared by the worth of a cargo, not of a unit.
                if (isCommodityAvailableForRank(commodity, m_rank) &&
                    stock(commodity) - forHouses(commodity) >= 3 * units && worth > most)
                    most = worth, best = commodity;
            }
            if (best == Commodities::nothing) return;
            stock(best) -= 3 * getCargoSizes(best);
            m_coins += 3 * most;
            --m_imperialPoints;
        }
    }

    // Starts a research if a point is left, no other is running, and level and rank permit it. The
    // new level counts at once, while m_studyUntil only delays the next study. Returns false
    // without changing anything otherwise.
    bool study(Researches research)
    {
        if (research == Researches::NONE || m_researchPoints < 1 || m_now < m_studyUntil ||
            level(research) >= getNumResearchLevels(research))
            return false;
        const int needed = getRankNeededForNextResearch(m_researches, research);
        if (needed < 0 || needed > m_rank) return false;
        setLevel(research, level(research) + 1);
        const Researches attached = getAttachedResearch(research);
        // The attached research comes along for free, but only to its first level.
        if (attached != Researches::NONE && level(attached) == 0) setLevel(attached, 1);
        --m_researchPoints;
        m_studyUntil = m_now + getResearchDuration(m_completed++, level(research), research, 1);
        return true;
    }

    // Estimates a service without a map: 5 permitted buildings with an effect of 10 each give 0.6
    // * 5 * 10 = 30.
    double serviceLevel(Commodities service) const
    {
        // Each house is reached by some of the buildings that the player may have.
        const int places = getServicesNumPlacedBuildings(level(findResearch(ResearchGroups::ServiceNumPlace, service)));
        return 0.6 * places *
               getServicesEffects(level(findResearch(ResearchGroups::ServiceAmountSupplied, service)),
                                  service == Commodities::Beauty ? Gardens_Large_1 : Empty);
    }

    // Tries the researches from the most to the least urgent and returns after the first that
    // starts. While one is running, every study() fails, and the function falls through to the
    // end.
    bool research()
    {
        if (study(Researches::Maximum_Houses)) return true;
        const int next = lowestHouse();
        // Enlarges the purse in good time: with a limit of 1000, as soon as the next level costs
        // more than 800.
        if (getBuildingCoinCost(buildingTypes(next + 1)) > cap(Commodities::fakeCoin) * 0.8 &&
            study(Researches::Coin_Cap))
            return true;
        for (Commodities commodity : getCommodityOrder()) {
            const int needed = getHouseCommodityUpgradeAmount(commodity, next - 1);
            if (needed == 0) continue;
            if (isService(commodity)) {
                if (serviceLevel(commodity) >= needed) continue;
                const Researches places = findResearch(ResearchGroups::ServiceNumPlace, commodity);
                // The first three levels of the number of buildings come before their effect,
                // further ones after it. The || stops at the first study that starts.
                if ((level(places) < 3 && study(places)) ||
                    study(findResearch(ResearchGroups::ServiceAmountSupplied, commodity)) || study(places))
                    return true;
            } else if ((cap(commodity) < 1.5 * needed &&
                        study(getCentralStorageResearchTypeFromCommodity(commodity))) ||
                       (!IsBarbShardOnlyCommodity(commodity) &&
                        level(getProductionResearchFromCommodity(commodity)) == 0 &&
                        study(getProductionResearchFromCommodity(commodity)))) {
                return true;
            }
        }
        for (const auto& [material, needed] : m_missing) {
            const Researches production = getProductionResearchFromCommodity(material);
            if ((cap(material) < needed && study(getCentralStorageResearchTypeFromCommodity(material))) ||
                (level(production) == 0 && !IsBarbShardOnlyCommodity(material) && study(production)))
                return true;
        }
        // Hands the list to makeGoods() and empties it, so that goods which are no longer short
        // drop out at the next exchange.
        m_scarce = std::exchange(m_missing, {});
        constexpr int savings = 30;  // points for what a house will ask for
        if (m_researchPoints <= savings) return false;
        for (Researches research : getResearchOrder(m_rank, m_researches, false, false))
            if ((getResearchGroup(research) == ResearchGroups::Production ||
                 getResearchGroup(research) == ResearchGroups::Resources) &&
                study(research))
                return true;
        return false;
    }

    // Returns 1 without houses, so that callers can use the rank minus 1 as an index. 64 is the
    // highest rank.
    int lowestHouse() const
    {
        int lowest = 64;
        for (const Site& house : m_houses) lowest = std::min(lowest, house.rank);
        return m_houses.empty() ? 1 : lowest;
    }

    // Checks everything before the second loop deducts anything, so a refusal costs nothing. Goods
    // bought on the way remain in stock, however, and a missing good is noted with the full amount
    // needed.
    bool pay(const std::vector<BuildingUpgradeData>& costs)
    {
        for (const auto& [commodity, needed] : costs) {
            if (commodity == Commodities::fakeCoin) {
                if (m_coins < needed) return false;
                continue;
            }
            buy(commodity, needed);
            if (stock(commodity) < needed) return m_missing[commodity] = needed, false;
        }
        for (const auto& [commodity, needed] : costs)
            (commodity == Commodities::fakeCoin ? m_coins : stock(commodity)) -= needed;
        return true;
    }
    static std::vector<BuildingUpgradeData> costsOf(buildingTypes type, int factor = 1)
    {
        std::vector<BuildingUpgradeData> costs;
        for (const auto& [commodity, amount] : getBuildingCosts(type)) costs.push_back({commodity, amount * factor});
        return costs;
    }

    // A team is free once its time has passed. The caller gets a pointer to that time, in order to
    // book the team by setting it.
    int64_t* freeTeam()
    {
        for (int64_t& team : m_teams)
            if (team <= m_now) return &team;
        return nullptr;
    }

    // Does at most one thing for each call, in this order: a new house, a rise of one of the
    // lowest houses, a larger forum, makers of goods. Nothing happens without a free team, though
    // new houses and new makers don't occupy it.
    bool build()
    {
        int64_t* team = freeTeam();
        if (!team) return false;
        if (int(m_houses.size()) < getBuildingMaxPerShard(House, m_researches, m_shardID) &&
            pay(costsOf(House, getHouseMultipleMultiplier(int(m_houses.size()))))) {
            m_houses.push_back({House});
            return true;
        }
        // Only houses of the lowest rank may rise, which keeps them close together.
        for (Site& house : m_houses)
            if (house.rank == lowestHouse() && house.rank < 64 && house.busyUntil <= m_now && grow(house)) {
                // Computed before the rank goes up, since the duration depends on the old one. The
                // house counts with its new rank at once; the time only blocks its next rise and
                // the team.
                house.busyUntil = *team =
                    m_now + getBuildingUpgradeTime(buildingTypes(house.rank), house.rank, m_shardID, 1);
                ++house.rank;
                return true;
            }
        const int spaces = getBuildingWorkerSpaces(buildingTypes(toInt(Forum) + m_forum - 1));
        const auto nextForum = buildingTypes(toInt(Forum) + m_forum);
        // The forum grows when the workers run short, with 20 spaces from 14 makers on, or when
        // the purse is over 90% full.
        if (m_forum < 50 &&
            (int(m_producers.size()) + kKeptForNewGoods >= spaces || m_coins > cap(Commodities::fakeCoin) * 0.9) &&
            pay(costsOf(nextForum))) {
            *team = m_now + getBuildingUpgradeTime(nextForum, m_forum, m_shardID, 1);
            ++m_forum;
            return true;
        }
        return makeGoods(*team, spaces);
    }

    // Services only have to be strong enough, goods and coins are paid. The rank itself is raised
    // by the caller.
    bool grow(const Site& house)
    {
        std::vector<BuildingUpgradeData> costs;
        for (Commodities commodity : getCommodityOrder()) {
            const int needed = getHouseCommodityUpgradeAmount(commodity, house.rank - 1);
            if (isService(commodity) && serviceLevel(commodity) < needed) return false;
            if (needed > 0 && !isService(commodity)) costs.push_back({commodity, needed});
        }
        // Coins come last, so that pay() checks them after it has bought missing goods with them.
        costs.push_back({Commodities::fakeCoin, int(getBuildingCoinCost(buildingTypes(house.rank + 1)))});
        return pay(costs);
    }

    /// Builds a maker of each good as it opens, and improves the one that is furthest behind.
    bool makeGoods(int64_t& team, int spaces)
    {
        std::map<buildingTypes, int> count;
        for (const Site& site : m_producers) ++count[site.type];
        for (int type = toInt(Well); type <= toInt(IronMine); ++type) {
            const auto maker = buildingTypes(type);
            if (!isProductionBuilding(maker) && !isPrimaryResourceBuilding(maker)) continue;
            const Commodities commodity = getCommodityTypeFromBuildingType(maker);
            // A scarce good may have up to six makers instead of one, as far as the rules permit.
            const bool isScarce = stock(commodity) < forHouses(commodity) || m_scarce.contains(commodity);
            // With 20 spaces and 14 makers a second maker of a good is refused, while the first of
            // a new good is still possible. pay() must remain the last condition, because it takes
            // the money.
            if (count[maker] >= std::min(isScarce ? 6 : 1, getBuildingMaxPerShard(maker, m_researches, m_shardID)) ||
                int(m_producers.size()) + (count[maker] ? kKeptForNewGoods : 0) >= spaces || !pay(costsOf(maker)))
                continue;
            m_producers.push_back({maker});
            return true;
        }
        Site* last = nullptr;
        for (Site& site : m_producers)
            if (site.busyUntil <= m_now && site.rank < MAX_PRODUCTION_BUILDING_LEVEL &&
                (!last || site.rank < last->rank))
                last = &site;
        // A long job would keep the houses waiting.
        const bool isLong = last && getBuildingUpgradeTime(last->type, last->rank, m_shardID, 1) > 8 * kHour;
        // A job of more than 8 hours starts only while all teams are free.
        if (isLong && std::ranges::count_if(m_teams, [&](int64_t until) { return until > m_now; }) > 0) return false;
        if (!last || !pay(getProductionBuildingUpgradeCosts(last->type, last->rank, m_shardID, 0).costs)) return false;
        // The reference books the team that build() has found.
        last->busyUntil = team = m_now + getBuildingUpgradeTime(last->type, last->rank, m_shardID, 1);
        ++last->rank;
        return true;
    }

    void report()
    {
        static constexpr struct {
            int house;
            const char* name;
        } milestones[] = {{1, "first house"},  {10, "tenth hovel"},       {23, "first insula"}, {31, "first domus"},
                          {41, "first villa"}, {49, "first grand villa"}, {57, "first palace"}};
        // Prints every milestone passed since the last visit. The number 7 is the size of the
        // table and also ends run().
        for (; m_milestone < 7 && bestHouse() >= milestones[m_milestone].house; ++m_milestone)
            std::printf("day %5.1f  %-18s rank %4d, %2d houses, forum %2d, %8.0f coins\n", double(m_now) / kDay,
                        milestones[m_milestone].name, m_rank, int(m_houses.size()), m_forum, m_coins);
        // The reports get rarer: they are due after 1, 2, 4, 8 hours and so on, and appear at the
        // first visit after that.
        for (; m_now >= m_nextReport; m_nextReport = std::max(m_nextReport * 2, m_nextReport + kHour))
            std::printf("day %5.1f    (house %d … %d, rank %d)\n", double(m_now) / kDay, lowestHouse(), bestHouse(),
                        m_rank);
    }

    const int m_visitsADay;
    const int64_t m_shardID = ShardIdentifier::createIdentifier(1, 1, 1, ShardType::PLAYER_LEVEL_1_MAINLAND, 3);
    int64_t m_now = 0, m_studyUntil = 0, m_nextReport = kHour;
    // The time until which each team is busy; 0 means free from the start.
    int64_t m_teams[BASE_BUILD_TEAMS] = {};
    // Indexed by the number of the commodity, which has to stay below 128. Coins are kept apart in
    // m_coins.
    std::array<double, 128> m_stock{};
    std::vector<ResearchItem> m_researches;
    std::vector<Site> m_houses, m_producers;
    std::map<Commodities, int> m_missing, m_scarce;  // what something would have cost
    double m_coins = 500, m_tax = 0, m_prestige = 0, m_imperialPoints = 0;
    int m_rank = 1, m_researchPoints = 5, m_completed = 0, m_forum = 1, m_milestone = 0;
};

}

int main(int argc, char** argv)
{
    if (const std::string fault = loadRules(); !fault.empty()) return std::puts(fault.c_str()), 1;
    // Text that is no number counts as 0: that becomes one visit a day, or no days at all, which
    // prints just the final line.
    Play(argc > 1 ? std::max(1, std::atoi(argv[1])) : 12).run(argc > 2 ? std::atoi(argv[2]) : 2000);
}
