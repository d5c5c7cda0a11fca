/*
 * Answers questions about the guided tutorial from constant rule tables: which section a stage
 * belongs to, what follows it, how many prizes count as claimed and how the tutorial responds to a
 * deed. The order of the stage rows carries meaning, because the next stage is the next row and
 * progress is a row's position. No progress is stored here: callers pass the state and the bits of
 * the started sections, and grantSkippedResearches() alone changes a player.
 */
#include "model/rules/TutorialStages.h"

#include "base/Find.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/TextFilter.h"

#include <algorithm>
#include <map>

namespace {

const RuleTable<TutorialStage> kStages("tutorial-stages");
const RuleTable<TutorialPrize> kPrizes("tutorial-prizes");

RULE_ROW(CallRule, (TutorialCalls, call), (TutorialResponses, fight), (TutorialResponses, build),
         (TutorialResponses, otherwise))
const RuleTable<CallRule> kCalls("tutorial-calls");

RULE_ROW(PlaceRow, (std::string, place), (std::string, map), (double, x), (double, y), (double, z))
const RuleTable<PlaceRow> kPlaces("tutorial-places");

}

const TutorialStage* findTutorialStage(TutorialStates state) { return kStages.find(state); }

const TutorialPrize* findTutorialPrize(TutorialStates state) { return kPrizes.find(state); }

TutorialSections getCurrentSection(TutorialStates state) { return kStages.rowOf(state).section; }

TutorialStates getNextStage(TutorialStates state)
{
    const TutorialStage* stage = findTutorialStage(state);
    const auto& rows = kStages.rows();
    // The order of the tests matters: the last row has no successor, so `stage + 1` is read only
    // after that case is ruled out. A state without a row ends in Completed too.
    const bool hasNext = stage && stage != &rows.back() && (stage + 1)->section == stage->section;
    return hasNext ? (stage + 1)->stage : TutorialStates::Completed;
}

int calcNumRewardStagesClaimed(TutorialStates state, int startedSections)
{
    const TutorialStage* current = findTutorialStage(state);
    // In the current section only the rows above the present stage count; another section counts
    // in full once it has begun. With 5 prizes in a finished section and 3 above the present
    // stage, the result is 5 + 3 + 1 = 9.
    const auto isReached = [&](const TutorialStage& row) {
        const bool isInCurrentSection = current && row.section == current->section;
        return row.givesPrize && (isInCurrentSection ? &row < current : hasBegun(startedSections, row.section));
    };
    const bool isNextCounted = current;  // the next prize of the current section
    return int(std::ranges::count_if(kStages.rows(), isReached)) + isNextCounted;
}

int getTotalTutorialNumPrizes() { return int(std::ranges::count_if(kStages.rows(), &TutorialStage::givesPrize)); }

int countPrizesLeft(TutorialStates state, int startedSections)
{
    // During a section, calcNumRewardStagesClaimed() counts the next prize as claimed already.
    const bool isNextCounted = getCurrentSection(state) != TutorialSections::Unknown;
    // With 12 prizes in all and 9 counted, one of them the next, 12 - 9 + 1 = 4 are left.
    return getTotalTutorialNumPrizes() - calcNumRewardStagesClaimed(state, startedSections) + isNextCounted;
}

bool isAskedFor(TutorialStates state, TutorialCalls deed, buildingTypes type)
{
    const TutorialStage* stage = findTutorialStage(state);
    // An item that names no building type gives an empty optional, which equals no type.
    return stage && stage->endedBy == nameOf(deed) && valueOf<buildingTypes>(stage->endedByItem) == type;
}

void grantSkippedResearches(Player& player, TutorialStates state)
{
    const TutorialStage* currentStage = findTutorialStage(state);
    if (!currentStage) return;
    for (const TutorialStage& row : kStages.rows()) {
        // Stops at the present stage, whose own research the player still has to start.
        if (row.stage == state) return;
        if (row.section != currentStage->section || row.endedBy != nameOf(TutorialCalls::StartResearch)) continue;
        const auto research = valueOf<Researches>(row.endedByItem);
        if (!research || isResearchedOrPlanned(player, *research)) continue;
        completeResearch(player, *research);
        // Missing points are forgiven: with 2 points and 3 researches to grant, the player ends at
        // 0.
        player.researchPoints = std::max(0, player.researchPoints - 1);  // a research costs one
    }
}

TutorialResponses filterTutorialEvents(TutorialCalls call, TutorialStates state)
{
    const CallRule* rule = kCalls.find(call);
    if (!rule) return TutorialResponses::Open;
    switch (getCurrentSection(state)) {
    case TutorialSections::Fight: return rule->fight;
    case TutorialSections::Build: return rule->build;
    default: return rule->otherwise;
    }
}

std::optional<TutorialCalls> tutorialCallOf(std::string_view callName)
{
    static const auto kCallsByName = [] {
        // Only the deed MapChange has another name than its call.
        std::map<std::string, TutorialCalls, std::less<>> calls{{"manageroad", TutorialCalls::MapChange}};
        for (const auto& [name, value] : enumNames<TutorialCalls>().entries())
            calls.emplace(inSmallLetters(name), TutorialCalls(value));
        return calls;
    }();
    const TutorialCalls* call = findIn(kCallsByName, callName);
    return call ? std::optional(*call) : std::nullopt;
}

IPoint getTutorialPlace(std::string_view name)
{
    const auto* row = findIn(kPlaces.rows(), name, &PlaceRow::place);
    if (!row) return {};
    // The conversion cuts fractions off towards zero: 12.7 becomes 12 and -3.5 becomes -3.
    return IPoint(int(row->x), int(row->map == "battle" ? row->z : row->y));  // on battlefields y is the height
}
