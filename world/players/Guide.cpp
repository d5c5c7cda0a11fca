#include "world/players/Guide.h"

#include "base/Find.h"
#include "model/actions/Cohorts.h"
#include "model/actions/RankUp.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityValues.h"
#include "model/city/Sectors.h"
#include "model/city/Threats.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/TutorialStages.h"
#include "world/maker/CityMaker.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"

#include <algorithm>

using enum ErrorCodes;
using enum TutorialStates;

namespace {

bool isGuideActive(const Citizen& citizen) { return ::isGuideActive(citizen.tutorialState); }

/// Returns whether the player's forum, or one of the houses, has reached a level.
bool hasUpgraded(const Shard& city, PlayerID player, buildingTypes kind, int level)
{
    return std::ranges::any_of(city.getPlayerBuildings(player), [&](const Building& building) {
        return isSameKind(building.Type(), kind) && building.getLevel() >= level;
    });
}

/// Returns whether the lesson's road is there. The player may have built it before the lesson.
bool hasRoad(const Shard& city, PlayerID player)
{
    const auto forum = city.getPlayerForum(player);
    if (!forum) return false;
    const IPoint tile =
        GetBuildingTopTileRelativeToForum(city, *forum, getTutorialPlace("roadIPoint"), buildingTypes::Road);
    return city.tile(tile).isRoad();
}

/// Returns whether the stage is completed. `call` is the player's last call.
bool isStageCompleted(World& world, const Citizen& citizen, const TutorialStage& stage,
                      std::optional<TutorialCalls> call)
{
    const City* home = world.cities.read(homeOf(citizen));
    if (!home) return false;
    const Shard& city = home->shard;
    const PlayerID player = city.findPlayer(citizen.userID);
    const auto type = valueOf<buildingTypes>(stage.endedByItem).value_or(buildingTypes::Empty);
    const auto deed = valueOf<TutorialCalls>(stage.endedBy);
    if (deed == TutorialCalls::PlaceBuilding) return countBuildingType(city, player, type) >= stage.endedByTarget;
    if (deed == TutorialCalls::MoveBuilding)  // this call also begins upgrades
        return hasUpgraded(city, player, type, stage.endedByTarget);
    if (deed == TutorialCalls::StartResearch)
        // Players without points get the research from grantSkippedResearches().
        return citizen.researchPoints < 1 ||
               isResearchedOrPlanned(citizen, valueOf<Researches>(stage.endedByItem).value_or(Researches::NONE));
    if (deed == TutorialCalls::ApplyFormations) {  // completed when the legion is full, or can't be filled now
        if (citizen.legions.empty()) return true;
        const ApplyFormationsParams refill{.legionID = citizen.legions.front().legionID};
        return ApplyFormations::check(citizen, world.moment(), refill) != kAccepted;
    }
    if (type == buildingTypes::Road && hasRoad(city, player)) return true;
    const bool isDone = call && deed == call;
    // The lesson about ranks is skipped if the player can't rise now.
    const bool cantRise = deed == TutorialCalls::RankUp && RankUp::check(citizen, world.moment()) != kAccepted;
    return isDone || cantRise;
}

/// Fills wells and fish farms for a lesson in which the player empties them.
void fillWellsAndFisheries(Shard& city, PlayerID player)
{
    constexpr int kPlenty = 20 * Building::kThousandths;  // may exceed their capacity; it stays until it is collected
    for (Building building : city.getPlayerBuildings(player))
        if (building.Type() == buildingTypes::Well || building.Type() == buildingTypes::FishFarm)
            building.set_storedCommodities(kPlenty);
}

/// Fills the legion if it has lost all soldiers. Otherwise it couldn't attack, and the player may lack the coins for
/// recruits.
void sendReinforcements(World& world, Citizen& citizen)
{
    if (citizen.legions.empty() || !citizen.legions.front().formations) return;
    Legion& legion = citizen.legions.front();
    if (hasTroops(legion)) return;
    for (Cohort_FormationSetup& cohort : *legion.formations) cohort.currentOccupancy = cohort.softCap;
    updateHealth(legion);
    updateMarker(world, citizen, legion.legionID);
}

void enterStage(World& world, Citizen& citizen, TutorialStates state)
{
    citizen.tutorialState = state;
    City* home = world.city(homeOf(citizen));
    if (!home) return;
    if (state == Build_Collect_Water || state == Build_Upgrade_House_To_Level_3 ||
        state == Build_Upgrade_House_To_Level_5)
        fillWellsAndFisheries(home->shard, home->shard.findPlayer(citizen.userID));
    if (state == Fight_Battle_Hut) {
        // Removes what earlier battles have left of the camps' armies, so that a fresh one defends the hut.
        eraseFrom(citizen.campArmies, home->shard.ShardID, &CampArmy::shardID);
        prepareGuidesHutBattle(home->shard, home->shard.findUserForum(citizen.userID));
    }
    if (isBattleLesson(state)) sendReinforcements(world, citizen);
    // A player who hasn't begun this section yet still needs the barbarians beside the forum.
    if (state != Completed || !hasBegun(citizen.tutorialSectionsActivated, TutorialSections::Fight)) return;
    // A lesson's battle has no time limit. When the guide ends, the battle gets the usual one.
    auto& lock = citizen.battleLock;
    if (lock && lock->setup.ftueBattle) lock->ends = endOfLock(world);
    else removeGuidesBarbarians(home->shard, home->shard.findForumXYForUserID(citizen.userID));
}

void skipCompletedStages(World& world, Citizen& citizen, std::optional<TutorialCalls> call)
{
    for (const TutorialStage* stage = findTutorialStage(citizen.tutorialState);
         stage && isStageCompleted(world, citizen, *stage, call); stage = findTutorialStage(citizen.tutorialState)) {
        enterStage(world, citizen, getNextStage(stage->stage));
        call.reset();  // a call completes at most one stage
    }
    grantSkippedResearches(citizen, citizen.tutorialState);
}

/// Adds cards to the player's account.
void giveCards(World& world, int64_t accountID, Cards card, int amount)
{
    auto account = world.accounts.find(accountID);
    if (!account) return;
    addTo(account->goods.cards, toInt(card), amount);
    world.accounts.save(*account);
}

void givePrize(World& world, Citizen& citizen, const TutorialPrize& prize)
{
    if (prize.prize == Quest_Prize_Type::Cards) return giveCards(world, citizen.accountID, cardOf(prize), prize.amount);
    switch (const auto commodity = goodsOf(prize)) {
    case Commodities::fakeTacticalPoints:  // replaces the remaining points, as the client shows it
        citizen.tacticalPointBase = prize.amount;
        citizen.tacticalPointOverflow = 0;
        return;
    case Commodities::Prestige: return citizen.givePrestige(prize.amount);
    default:
        if (City* home = world.city(homeOf(citizen))) putIntoStore(home->shard, citizen, commodity, prize.amount);
    }
}

/// Begins a section with its stage `first`; NotActive = the section has no lessons.
ErrorCodes startSection(World& world, Citizen& citizen, TutorialSections section, TutorialStates first)
{
    if (isGuideActive(citizen)) return ERROR_CODE_TUTORIAL_ACTION__CANNOT_START_TUTORIAL_AT_THIS_TIME;
    if (hasBegun(citizen.tutorialSectionsActivated, section))
        return ERROR_CODE_TUTORIAL_ACTION__ALREADY_COMPLETED_THAT_TUTORIAL;
    citizen.tutorialSectionsActivated |= toInt(section);
    if (first != NotActive) enterStage(world, citizen, first);
    return kAccepted;
}

}

ErrorCodes answerGuideAction(World& world, Citizen& citizen, const TutorialActionParams& request,
                             TutorialAction_ReturnData& reply)
{
    reply.action = request.tutorialAction;
    reply.lastState = citizen.tutorialState;
    reply.updateID = world.updateID();
    City* home = world.city(homeOf(citizen));
    switch (request.tutorialAction) {
    case TutorialActions::Start_Fight: {
        const ErrorCodes refusal = startSection(world, citizen, TutorialSections::Fight, Fight_Battle);
        if (refusal != kAccepted || !home) return refusal;
        const int plot = home->shard.findUserForum(citizen.userID);
        prepareGuidesBattles(home->shard, plot,
                             citizen.legions.empty() ? 0 : citizen.legions.front().currentShardEntityID);
        reply.legions = citizen.legions;
        return kAccepted;
    }
    case TutorialActions::Start_Build: {
        const ErrorCodes refusal = startSection(world, citizen, TutorialSections::Build, Build_House);
        if (refusal == kAccepted) skipCompletedStages(world, citizen, {});
        return refusal;
    }
    case TutorialActions::Start_Explorer: return startSection(world, citizen, TutorialSections::Explorer, NotActive);
    case TutorialActions::Start_Administrate:
        return startSection(world, citizen, TutorialSections::Administrate, NotActive);
    case TutorialActions::AdvanceStage: {
        const TutorialStage* stage = findTutorialStage(citizen.tutorialState);
        const bool isAtEnd = citizen.tutorialState == Build_Card_Complete_1;
        const bool mustWaitForForum = isAtEnd && !(home && hasForumOfLesson(home->shard, citizen.userID));
        if (!stage || stage->endedBy != nameOf(TutorialActions::AdvanceStage) || mustWaitForForum)
            return ERROR_CODE_TUTORIAL_ACTION__CANNOT_START_TUTORIAL_AT_THIS_TIME;
        if (const TutorialPrize* prize = findTutorialPrize(stage->stage)) {
            givePrize(world, citizen, *prize);
            reply.cardChanges = prize->prize == Quest_Prize_Type::Cards;
        }
        enterStage(world, citizen, isAtEnd ? Completed : getNextStage(stage->stage));
        skipCompletedStages(world, citizen, {});
        return kAccepted;
    }
    case TutorialActions::QuitTutorial: endGuide(world, citizen); return kAccepted;
    default: return ERROR_CODE_TUTORIAL_ACTION__UNKNOWN_ACTION;
    }
}

void endGuide(World& world, Citizen& citizen)
{
    citizen.tutorialSectionsActivated |= kSectionsWithLessons;
    enterStage(world, citizen, Completed);
}

void endGuidesOfSettlers(World& mainWorld)
{
    for (Citizen* settler : mainWorld.citizens.findAll([](const Citizen& player) { return isGuideActive(player); })) {
        settler->tutorialSectionsActivated |= kSectionsWithLessons;
        settler->tutorialState = Completed;
    }
}

bool isBlockedByGuide(const Citizen& citizen, std::string_view call)
{
    if (!isGuideActive(citizen)) return false;
    const auto guidedCall = tutorialCallOf(call);
    return guidedCall && filterTutorialEvents(*guidedCall, citizen.tutorialState) == TutorialResponses::Blocked;
}

void advanceGuide(World& world, Citizen& citizen, std::string_view call)
{
    if (isGuideActive(citizen)) skipCompletedStages(world, citizen, tutorialCallOf(call));
}
