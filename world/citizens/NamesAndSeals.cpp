#include "world/citizens/NamesAndSeals.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/ShieldUnlocks.h"
#include "world/WorldPlan.h"

namespace {

constexpr const char* kMen[] = {"Aulus",   "Decimus", "Gaius",   "Gnaeus", "Lucius",  "Manius",   "Marcus", "Numerius",
                                "Publius", "Quintus", "Servius", "Sextus", "Spurius", "Tiberius", "Titus",  "Vibius"};
constexpr const char* kMensSecondNames[] = {"Petronius", "Albinus", "Varro",  "Livius", "Naso",    "Rufus", "Crispus",
                                            "Caelius",   "Corvus",  "Valens", "Macer",  "Gallus",  "Pansa", "Longus",
                                            "Celer",     "Bassus",  "Silo",   "Tubero", "Sabinus", "Florus"};
constexpr const char* kWomen[] = {"Aemilia", "Aurelia",  "Caecilia", "Claudia", "Cornelia", "Fabia",
                                  "Flavia",  "Hostilia", "Iunia",    "Marcia",  "Numeria",  "Pompeia",
                                  "Quinta",  "Tullia",   "Valeria",  "Vibia"};
constexpr const char* kWomensSecondNames[] = {
    "Vera",   "Prisca",  "Severa", "Sabina", "Maior", "Marcella", "Secunda", "Tertia", "Rufina", "Lucilla",
    "Fausta", "Pulchra", "Galla",  "Silana", "Felix", "Procula",  "Laeta",   "Serena", "Minor",  "Paulina"};

/// Returns a first and a second name. No pair is repeated before all have been used.
template <size_t Firsts, size_t Seconds>
std::string combine(const char* const (&firsts)[Firsts], const char* const (&seconds)[Seconds], size_t number)
{
    const size_t first = number % Firsts;
    return std::string(firsts[first]) + " " + seconds[(first * 5 + number / Firsts) % Seconds];
}

}

int numberOfCitizen(const WorldPlan& plan, int count)
{
    constexpr int kNumNames = int(std::size(kMen) * std::size(kMensSecondNames) * 2);
    static_assert(std::size(kMen) * std::size(kMensSecondNames) == std::size(kWomen) * std::size(kWomensSecondNames));
    const int first = plan.worldID * kNumSimulatedCitizens % kNumNames;
    // An island and its main world have the same first number. The island counts backwards.
    return wrapped(plan.isIsland() ? first - 1 - count : first + count, kNumNames);
}

std::string nameOfCitizen(int number)
{
    // Women and men take turns.
    const auto pair = size_t(number / 2);
    return number % 2 ? combine(kWomen, kWomensSecondNames, pair) : combine(kMen, kMensSecondNames, pair);
}

Bytes sealOfCitizen(int number)
{
    static const auto kSurrounds = GetAvailableShieldSurrounds();
    static const auto kCharges = GetAvailableShieldCharges();
    // Without a cream that looks like white
    static const auto kColours =
        allWhere(GetAvailableShieldColours(), [](ShieldColours colour) { return colour != ShieldColours::cream1; });
    const auto pick = [](const auto& values, int index) { return int16_t(values[size_t(index) % values.size()]); };

    // Of the ten colours each can be told from the one that is five steps away, which the charge has on its background.
    ShieldDefinition seal{.surround = uint8_t(pick(kSurrounds, number)),
                          .surroundColour = pick(kColours, number * 3 + 4),
                          .backgroundColour = pick(kColours, number * 3)};
    seal.charges.push_back(
        {.chargeID = pick(kCharges, number * 8 + number / 20), .colour = pick(kColours, number * 3 + 5)});
    return exportToBytes(seal);
}
