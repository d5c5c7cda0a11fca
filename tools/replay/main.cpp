// Repeats a battle from a recording or a report, and prints who has won. With --map a test legion attacks a predefined
// enemy instead.

#include "base/Files.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "battle/Battle.h"
#include "battle/BattleReplay.h"
#include "battle/Cell.h"
#include "battle/Rows.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/records/BattleReport.h"
#include "model/records/GameSettingsDataCore.h"
#include "model/rules/Legions.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "tools/replay/BattlePicture.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace battle;

namespace {

// In ticks
constexpr int kPowerPeriod = 5 * kTicksPerSecond;
constexpr int kHashPeriod = 10 * kTicksPerSecond;

struct Options {
    std::string file;
    int map = -1;
    int level = 10;  // of all the attacker's researches
    int cohorts = 12;
    std::string troops = "romanlegionary,romanLightInf,romanArcher,romanHeavyCav,romanSapper,romanVelite";
    int tick = -1;  // when the battle is stopped and its picture is drawn; -1 = at the end
    std::string picture;
    std::string save;  // file for the recorded battle
    bool printsHashes = false;
};

constexpr const char* kHelp =
    R"(Usage:
pomerium-replay FILE [--picture OUT.png [--tick N]]    a recorded battle, or a report of the server
pomerium-replay --map ID [--level N] [--cohorts N] [--troops romanArcher,romanSapper,...] [--save FILE]
pomerium-replay --hashes FILE    the battle's state every ten seconds, in the format of the tests)";

/// By hand, as this program works without Qt.
std::optional<Options> parse(int argc, char** argv)
{
    Options options;
    for (int i = 1; i < argc; ++i) {
        const std::string argument = argv[i];
        if (argument == "--hashes") {
            options.printsHashes = true;
            continue;
        }
        if (!argument.starts_with("--")) {
            options.file = argument;
            continue;
        }
        if (++i == argc) return {};
        const int number = numberIn<int>(argv[i]).value_or(0);
        if (argument == "--map") options.map = number;
        else if (argument == "--level") options.level = number;
        else if (argument == "--cohorts") options.cohorts = number;
        else if (argument == "--troops") options.troops = argv[i];
        else if (argument == "--tick") options.tick = number;
        else if (argument == "--picture") options.picture = argv[i];
        else if (argument == "--save") options.save = argv[i];
        else return {};
    }
    const bool hasFile = !options.file.empty();
    const bool hasMap = options.map >= 0;
    if (hasFile == hasMap) return {};  // exactly one of them is needed
    return options;
}

/// Returns nothing for an unknown map or troop, after naming it.
std::optional<BattleSetup> againstMap(const Options& options)
{
    const auto defenders = SBattleMapDefinitions::createShardArmy(options.map);
    if (!defenders) {
        logError("There is no map " + std::to_string(options.map) + ".");
        return {};
    }
    BattleSetup setup{.defenders = *defenders};
    setup.attackersResearch.assign(kAttackerResearches, options.level);
    setup.countdownTicks = 0;
    std::vector<eTroopType> kinds;
    for (const std::string_view name : split(options.troops, ',')) {
        const auto kind = valueOf<eTroopType>(name);
        if (!kind) {
            logError("There is no troop \"" + std::string(name) + "\".");
            return {};
        }
        kinds.push_back(*kind);
    }
    if (kinds.empty()) return {};
    // Barbarians and Romans can't attack together, so the first troop decides.
    const bool isBarbarian = isValidPlayerAttackTroopType(kinds[0], /*barbsAttacking=*/true);
    setup.barbsAttacking = isBarbarian;
    for (int i = 0; i < options.cohorts; ++i)
        fillCohort(setup.formations.emplace_back(), TroopTypes(kinds[i % kinds.size()]));
    return setup;
}

bool usePower(SBattles& battle, eTacticalPowers power, float x, float y)
{
    TacticalSetup input{.powerType = power, .x = int(x * kInputUnits), .y = int(y * kInputUnits)};
    return battle.addClientSideEvent(input).has_value();
}

/// Uses one tactical power after the other, each on another troop: healing and rallying on one of the attacker's, the
/// others on one of the defender's.
void useNextPower(SBattles& battle)
{
    const int turn = battle.gameTick() / kPowerPeriod;
    constexpr int kNumPowers = 10;  // numbered from 1
    const auto power = eTacticalPowers(turn % kNumPowers + 1);
    constexpr int kTroopStep = 37;  // distributes the powers over the troops
    EntityDisplay troop;
    for (int i = 0; i < kTroopSlots; ++i)
        if (battle.updateDisplayEntity((turn * kTroopStep + i) % kTroopSlots, troop) &&
            (troop.player == kAttacker) == helpsTroops(power)) {
            usePower(battle, power, troop.pos.X, troop.pos.Z);
            return;
        }
}

/// Returns whether the report contains the same losses as the repeated battle.
bool hasSameLosses(const std::vector<ReportTroopData>& reported, const std::vector<BattleResults>& results)
{
    return std::ranges::equal(reported, results, [](const ReportTroopData& expected, const BattleResults& result) {
        return expected.troopType == result.troopType && expected.count == result.ending;
    });
}

void print(const char* side, const std::vector<BattleResults>& results)
{
    std::printf("%s\n", side);
    for (const BattleResults& row : results)
        std::printf("  %s %d -> %d\n", wordOf(row.troopType).c_str(), row.starting, row.ending);
}

}

int main(int argc, char** argv)
{
    const auto options = parse(argc, argv);
    if (!options) {
        logError(kHelp);
        return 2;
    }
    BattleSetup setup;
    std::optional<Report_Battle> reported;
    if (options->map >= 0) {
        const auto chosen = againstMap(*options);
        if (!chosen) return 1;
        setup = *chosen;
    } else {
        const std::string text = contentOf(options->file);
        Report report;
        if (fromJson(text, report)) reported = ReportsCommonFunctions::DecodeBattleData(report);
        if (const auto reportedSetup = reported ? setupFromReport(*reported, GameSettingsDataCore()) : std::nullopt)
            setup = *reportedSetup;
        else if (!fromJson(text, setup) || setup.formations.empty()) {
            logError(options->file + " isn't a recorded battle.");
            return 1;
        }
    }
    const auto [battle, error] = setUpBattle(setup);
    if (!battle) {
        logError(error);
        return 1;
    }
    const bool isRecorded = bool(setup.tacticals);  // otherwise this program plays the attacker
    if (!isRecorded) placeAll(*battle, /*tacticalPoints=*/1000, /*isCaptainInFront=*/false);

    const auto start = std::chrono::steady_clock::now();
    while (!battle->gameOver() && battle->gameTick() != options->tick) {
        battle->update();
        if (!isRecorded && battle->gameTick() % kPowerPeriod == 0) useNextPower(*battle);
        if (options->printsHashes && (battle->gameTick() % kHashPeriod == 0 || battle->gameOver()))
            std::printf("%d %lx\n", battle->gameTick(), battle->stateHash());
    }
    const auto time = std::chrono::steady_clock::now() - start;

    if (options->printsHashes) return 0;

    // In the order of the values of gameOver(): 0, kAttacker, kDefender
    constexpr const char* kOutcomes[] = {"The battle isn't over", "The attacker wins", "The defender wins"};
    std::printf("%s after %d seconds (tick %d), fought in %.1f ms\n", kOutcomes[battle->gameOver()],
                battle->gameTick() / kTicksPerSecond, battle->gameTick(), double(time / 1.0ms));
    print("Attacker", battle->getAttackerResults());
    print("Defender", battle->getDefenderResults());
    std::printf("State %lx\n", battle->stateHash());
    if (reported) {
        const bool isSame = hasSameLosses(reported->endingAttackers, battle->getAttackerResults()) &&
                            hasSameLosses(reported->endingDefenders, battle->getDefenderResults());
        std::printf("The report contains %s losses\n", isSame ? "the same" : "other");
        if (!isSame) return 1;
    }
    if (!options->picture.empty() && !drawBattle(*battle, setup.defenders.armyMapID, options->picture)) return 1;
    if (!options->save.empty() && !save(options->save, bytesOf(toJson(battle->record()) + "\n"))) return 1;
    return 0;
}
