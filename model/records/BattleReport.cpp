/*
 * Turns a battle into one text and back. EncodeBattleData lets Writer append tagged sections in
 * the newest version; DecodeBattleData lets Reader hand out the tokens between the colons and
 * passes each tag except VER to readSection, which fills the battle. Values have no names in the
 * text, so the order of reads must mirror the order of writes, and the version decides which
 * tokens to expect. Reader remembers a failure instead of stopping, so helpers may go on with
 * zeros until DecodeBattleData rejects the result at the end.
 */
#include "model/records/BattleReport.h"

#include "base/Texts.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr int kNewestVersion = 16;

using Parts = std::vector<std::string_view>;

template <class Number> Number parse(std::string_view text)
{
    // Text that isn't a number becomes 0 and doesn't mark the Reader as failed.
    const Number number = numberIn<Number>(text).value_or(Number{});
    if constexpr (std::is_floating_point_v<Number>)
        if (!std::isfinite(number)) return {};  // for example "nan"
    return number;
}

/// Builds the text. Each value is followed by a separator.
class Writer {
public:
    std::string text;

    void tag(std::string_view name) { text.append(name) += ':'; }
    template <class Value> void put(Value value, char end = ':')
    {
        constexpr int kSignificantDigits = 15;
        // 32 characters are enough: an int64_t needs at most 20, and a double with 15 digits adds
        // just a sign, a point and an exponent.
        char digits[32];
        const auto result = [&] {
            if constexpr (std::is_floating_point_v<Value>)
                return std::to_chars(digits, std::end(digits), value, std::chars_format::general, kSignificantDigits);
            else return std::to_chars(digits, std::end(digits), int64_t(value));
        }();
        text.append(digits, result.ptr) += end;
    }
    /// Adds values separated by commas, which are read as one list.
    template <class... Values> void putTogether(Values... values)
    {
        (put(values, ','), ...);
        // Each value has left a comma behind. The last one becomes the colon that ends the list: 3
        // and 40 give "3,40:".
        text.back() = ':';
    }
    /// Adds a section with a count and a list.
    template <class Values> void putList(const char* name, const Values& values)
    {
        tag(name);
        put(values.size());
        for (const auto value : values) put(value, ',');
        // Ends the list behind its last comma: 5 and 6 under ATTCARDS give "ATTCARDS:2:5,6,:", and
        // an empty list gives "ATTCARDS:0::". So there is a token for the list in both cases, as
        // Reader::numbers expects.
        text += ':';
    }
};

/// Reads the values between the colons. After a read past the end, none of the results is valid.
class Reader {
public:
    // The tokens are views into `text`, which must outlive the reader.
    explicit Reader(std::string_view text) : m_tokens(split(text, ':')) {}

    bool isAtEnd() const { return m_next >= m_tokens.size(); }
    bool hasFailed() const { return m_hasFailed; }
    void fail() { m_hasFailed = true; }

    std::string_view text()
    {
        // Past the end, the empty result parses as 0, so callers can finish a group of reads and
        // leave the check of hasFailed to later.
        if (!isAtEnd()) return m_tokens[m_next++];
        fail();
        return {};
    }
    int32_t number() { return parse<int32_t>(text()); }
    double decimal() { return parse<double>(text()); }
    Parts list() { return split(text(), ','); }
    /// The number of values that follow.
    int count() { return std::max(0, number()); }
    /// Calls `use` with each of the next `count` lists.
    template <class Use> void eachList(int count, Use use)
    {
        // Stopping at a failure keeps a huge count in a broken text from running on long after the
        // tokens have ended.
        for (; count > 0 && !hasFailed(); --count) use(list());
    }
    enum class NegativeCount { MeansEmpty, IsError };
    /// Reads a count, then a list with at least as many numbers.
    std::vector<int32_t> numbers(NegativeCount negativeCount)
    {
        // Both tokens are taken before any check, so the next read begins behind the list even if
        // the count is negative.
        const int count = number();
        const Parts parts = list();
        if (count < 0 && negativeCount == NegativeCount::IsError) fail();
        // The list may be longer than the count, as putList leaves a comma behind the last value.
        // A shorter one fails, and the loop below then doesn't touch `parts`.
        if (count > int(parts.size())) fail();
        std::vector<int32_t> numbers;
        for (int i = 0; i < count && !hasFailed(); ++i) numbers.push_back(parse<int32_t>(parts[i]));
        return numbers;
    }

private:
    Parts m_tokens;
    size_t m_next = 0;
    // Never reset, so one failure spoils the whole text.
    bool m_hasFailed = false;
};

// ---- Results, which later versions extended

void readRewards(Reader& reader, Report_Battle& battle)
{
    const int count = reader.count();
    // Without rewards, the three lists stay unset rather than empty.
    if (count < 1) return;
    battle.randomRewardTypes.emplace();
    battle.randomRewardAmounts.emplace();
    battle.randomRewardFullAmounts.emplace();
    reader.eachList(count, [&](const Parts& parts) {
        // A malformed reward becomes a placeholder, so the three lists keep the same length and
        // their entries stay together. "4,10,25" gives type 4, amount 10 and full amount 25;
        // "4,10" gives 10 for both amounts.
        const bool isValid = parts.size() == 2 || parts.size() == 3;
        battle.randomRewardTypes->push_back(isValid ? Commodities(parse<int32_t>(parts[0])) : Commodities::nothing);
        battle.randomRewardAmounts->push_back(isValid ? parse<int32_t>(parts[1]) : 0);
        // Old texts have only two parts: there the amount is also the full amount.
        battle.randomRewardFullAmounts->push_back(isValid ? parse<int32_t>(parts.back()) : 0);
    });
}

// Reads the fields in the order of the text, which isn't the order in which versions added them:
// barbLevel from version 9 comes before the block from version 8. A field that a version lacks
// must not be read, or the later ones would shift by a token. Before version 5 there are neither
// races nor rewards to read.
void readResults(Reader& reader, int version, Report_Battle& battle)
{
    battle.prestigeReward = reader.decimal();
    battle.coinReward = reader.decimal();
    if (version < 2) return;
    battle.barbsAttacking = reader.number() == 1;
    if (version < 5) return;
    // Version 5 has no races in its text, so they follow from who attacks. Later versions replace
    // them with the values read below.
    battle.attackingRace = battle.barbsAttacking ? eRace::Germanic : eRace::Roman;
    battle.defendingRace = battle.barbsAttacking ? eRace::Roman : eRace::Germanic;
    if (version >= 6) {
        battle.attackingRace = eRace(reader.number());
        battle.defendingRace = eRace(reader.number());
    }
    if (version >= 7) battle.slowmodeCount = reader.number();
    if (version >= 9) battle.barbLevel = reader.number();
    if (version >= 8) {
        // Read for each version in this block to move past the token, even where the value is then
        // replaced.
        battle.gloryReward = reader.number();
        if (version >= 15) battle.gloryRewardHouse = reader.number();
        else battle.gloryReward = -1;  // had another meaning before version 15
        battle.imperialPointReward = reader.number();
        battle.numBuildingsVandalised = reader.number();
        battle.commodityPillaged = reader.number();
        battle.numCommoditiesPillaged = reader.number();
        // Before version 12 the text has one number, so everything pillaged counts as received.
        battle.numCommoditiesPillagedReceived = version >= 12 ? reader.number() : battle.numCommoditiesPillaged;
        battle.cityRazed = reader.number() > 0;
        battle.cityCaptured = reader.number() > 0;
        if (version >= 10) battle.buildingCapturedType = reader.number();
        if (version >= 11) battle.ftueBattle = reader.number() == 1;
        // Versions 8 to 12 get 0 for both costs. Older ones skip this block and keep the record's
        // default of -1.
        battle.IPBattleCost = version >= 13 ? reader.number() : 0;
        battle.DenariiBattleCost = version >= 13 ? reader.number() : 0;
    }
    readRewards(reader, battle);
}

void readTroops(Reader& reader, Report_Battle& battle)
{
    // The whole section is one list with four tables, each a count followed by pairs of type and
    // number. "1,3,20,0,1,3,15,0," means that 20 troops of type 3 attacked and 15 were there at
    // the end, with no defenders in either table.
    const Parts parts = reader.list();
    size_t next = 0;
    const auto number = [&] {
        if (next < parts.size()) return parse<int32_t>(parts[next++]);
        reader.fail();
        return 0;
    };
    // Braced initializers are evaluated from left to right, so the type is taken from the list
    // before the count.
    for (auto* troops :
         {&battle.startingAttackers, &battle.startingDefenders, &battle.endingAttackers, &battle.endingDefenders})
        for (int count = number(); count > 0 && !reader.hasFailed(); --count)
            troops->push_back({.troopType = eTroopType(number()), .count = number()});
}

void readFormation(const Parts& parts, int version, Report_Battle& battle)
{
    const size_t numParts = version == 0 ? 8 : 2;  // version 0 has more parts after the two that are needed
    // A formation with another number of parts is left out without failing the report.
    if (parts.size() != numParts) return;
    Cohort_FormationSetup& formation = battle.attackerDefs.emplace_back(Cohort_FormationSetup{
        .troopType = TroopTypes(parse<int32_t>(parts[0])), .currentOccupancy = parse<int32_t>(parts[1])});
    // The text doesn't carry softCap, so it is derived from the troop type.
    formation.softCap = getFormationNumTroops(eTroopType(formation.troopType));
}

void readTactical(const Parts& parts, int version, Report_Battle& battle)
{
    constexpr size_t kNumParts = 6;
    if (parts.size() != kNumParts) return;
    // The text has triggerTick third, ahead of x and y, hence the indices 3, 4 and 2 in this
    // order.
    TacticalSetup& tactical =
        battle.tacticals.emplace_back(TacticalSetup{.powerType = eTacticalPowers(parse<int32_t>(parts[0])),
                                                    .objectID = parse<int32_t>(parts[1]),
                                                    .x = parse<int32_t>(parts[3]),
                                                    .y = parse<int32_t>(parts[4]),
                                                    .triggerTick = parse<int32_t>(parts[2])});
    // Six parts are needed in all versions, but before version 4 the last one is ignored and
    // `data` keeps its default.
    if (version >= 4) tactical.data = parse<int32_t>(parts[5]);
}

/// Returns false if the tag doesn't begin a section.
bool readSection(std::string_view tag, Reader& reader, int version, Report_Battle& battle)
{
    if (tag == "CFS") {
        reader.eachList(reader.count(), [&](const Parts& parts) { readFormation(parts, version, battle); });
    } else if (tag == "TACT") {
        reader.eachList(reader.count(), [&](const Parts& parts) { readTactical(parts, version, battle); });
    } else if (tag == "ATTRES") {
        // The levels are tokens of their own, separated by colons, unlike the numbers in the card
        // sections.
        for (int count = reader.count(); count > 0 && !reader.hasFailed(); --count)
            battle.attackTroopResearch.push_back(reader.number());
    } else if (tag == "SETDATA") {
        // Created before reading, so a section without bytes gives an empty list and not an unset
        // one.
        battle.armySetupData.emplace();
        for (const int32_t byte : reader.numbers(Reader::NegativeCount::IsError))
            battle.armySetupData->push_back(uint8_t(byte));
    } else if (tag == "ATTCARDS") {
        battle.attackerCards = reader.numbers(Reader::NegativeCount::MeansEmpty);
    } else if (tag == "DEFCARDS") {
        battle.defenderCards = reader.numbers(Reader::NegativeCount::MeansEmpty);
    } else if (tag == "MISC") {
        readResults(reader, version, battle);
    } else if (tag == "RPT") {
        readTroops(reader, battle);
    } else {
        // FIN has no content but counts as a section, so a text cut off before it comes out one
        // short. The caller passes over any other token.
        return tag == "FIN";
    }
    return true;
}

void writeResults(Writer& out, const Report_Battle& battle)
{
    out.tag("MISC");
    out.put(battle.prestigeReward);
    out.put(battle.coinReward);
    // The order must match the one in readResults, which reads all of these for kNewestVersion.
    // The cast to int64_t lets flags, enums and numbers share one list.
    for (const int64_t value :
         {int64_t{battle.barbsAttacking}, int64_t(battle.attackingRace), int64_t(battle.defendingRace),
          int64_t{battle.slowmodeCount}, int64_t{battle.barbLevel}, int64_t{battle.gloryReward},
          int64_t{battle.gloryRewardHouse}, int64_t{battle.imperialPointReward}, int64_t{battle.numBuildingsVandalised},
          int64_t{battle.commodityPillaged}, int64_t{battle.numCommoditiesPillaged},
          int64_t{battle.numCommoditiesPillagedReceived}, int64_t{battle.cityRazed}, int64_t{battle.cityCaptured},
          int64_t{battle.buildingCapturedType}, int64_t{battle.ftueBattle}, int64_t{battle.IPBattleCost},
          int64_t{battle.DenariiBattleCost}})
        out.put(value);

    // Rewards are written as far as all three lists reach: the lengths 3, 3 and 2 give two
    // rewards, and an unset list gives none.
    const bool hasRewards = battle.randomRewardTypes && battle.randomRewardAmounts && battle.randomRewardFullAmounts;
    const size_t count = hasRewards ? std::min({battle.randomRewardTypes->size(), battle.randomRewardAmounts->size(),
                                                battle.randomRewardFullAmounts->size()})
                                    : 0;
    out.put(count);
    for (size_t i = 0; i < count; ++i)
        out.putTogether(toInt((*battle.randomRewardTypes)[i]), (*battle.randomRewardAmounts)[i],
                        (*battle.randomRewardFullAmounts)[i]);
}

}

namespace ReportsCommonFunctions {

Report EncodeBattleData(const Report_Battle& battle)
{
    Writer out;
    // The version has to come first, because DecodeBattleData needs it to read the sections behind
    // it.
    out.tag("VER");
    out.put(kNewestVersion);
    out.tag("CFS");
    out.put(battle.attackerDefs.size());
    for (const Cohort_FormationSetup& formation : battle.attackerDefs)
        out.putTogether(toInt(formation.troopType), formation.currentOccupancy);
    out.tag("TACT");
    out.put(battle.tacticals.size());
    for (const TacticalSetup& tactical : battle.tacticals)
        out.putTogether(toInt(tactical.powerType), tactical.objectID, tactical.triggerTick, tactical.x, tactical.y,
                        tactical.data);
    out.tag("ATTRES");
    out.put(battle.attackTroopResearch.size());
    for (const int32_t level : battle.attackTroopResearch) out.put(level);
    out.putList("SETDATA", elementsOf(battle.armySetupData));
    out.putList("ATTCARDS", battle.attackerCards);
    out.putList("DEFCARDS", battle.defenderCards);
    writeResults(out, battle);
    out.tag("RPT");
    for (const auto* troops :
         {&battle.startingAttackers, &battle.startingDefenders, &battle.endingAttackers, &battle.endingDefenders}) {
        out.put(troops->size(), ',');
        for (const ReportTroopData& row : *troops) {
            out.put(toInt(row.troopType), ',');
            out.put(row.count, ',');
        }
    }
    // The last value has left a comma, so this colon is what ends the list of troops.
    out.text += ":FIN";

    // Copies just the Report part of the battle. The fields that Report_Battle adds travel in
    // dataString.
    Report report = battle;
    // Both as in a new report, whatever `battle` has. The server sets `headerOnly` to false when it stores the report.
    report.headerOnly = true;
    report.read = false;
    report.dataString = std::move(out.text);
    return report;
}

std::optional<Report_Battle> DecodeBattleData(const Report& report)
{
    if (report.dataString.empty()) return {};
    Report_Battle battle;
    static_cast<Report&>(battle) = report;
    Reader reader(report.dataString);
    constexpr int kNumSections = 9;  // with "FIN", without "VER"; versions before 3 lack one
    int version = 0;                 // of a text without "VER"
    int numSections = kNumSections;
    int numRead = 0;
    while (!reader.isAtEnd() && !reader.hasFailed()) {
        const std::string_view tag = reader.text();
        if (tag == "VER") {
            version = reader.number();
            numSections = version < 3 ? kNumSections - 1 : kNumSections;
            // Both flags come from the version, not from a field in the text: version 15 sets the
            // first and not the second.
            battle.FIXUP_ChargeOverridesShields = version >= 14;
            battle.FIXUP_ArcherDamage = version >= 16;
            continue;
        }
        if (readSection(tag, reader, version, battle)) ++numRead;
        // Anything behind FIN is ignored.
        if (tag == "FIN") break;
    }
    if (reader.hasFailed() || numRead != numSections) return {};
    return battle;
}

// Unused part of the agreed interface:

int32_t getInt32FromString(std::string_view text) { return parse<int32_t>(text); }
int64_t getInt64FromString(std::string_view text) { return parse<int64_t>(text); }
double getDoubleFromString(std::string_view text) { return parse<double>(text); }
// Parsed as a double and narrowed afterwards, so about seven significant digits remain.
float getFloatFromString(std::string_view text) { return float(parse<double>(text)); }

}
