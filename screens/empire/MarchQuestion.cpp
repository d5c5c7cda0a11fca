/*
 * Checks whether a legion can march to a place as a friend or an enemy, and lets the player choose
 * between the two. askHowToMarch() collects a refusal and an advice for either role, opens the
 * panel with them, and hands the finished order to `march` once the player has chosen. If the
 * advice holds a doubt, confirmMarch() asks again first. A legion that is still in its city is
 * judged through a copy that stands before the city, so the real one stays where it is until then.
 */
#include "screens/empire/MarchQuestion.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/Deeds.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/PlacesInDanger.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/LegionOrders.h"
#include "model/rules/Belongings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/BehaviourPnlMoveToCity.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <array>

using namespace Loc::EmpireMap;

namespace {

/// What to know before a march to a place, as its friend or its enemy.
struct Advice {
    std::string note;   // what the legion finds there
    std::string doubt;  // why the march may achieve nothing; the player has to confirm it then
};

Advice adviceForFriend(const Client& client, int64_t targetShardID, DateTime::Duration timeOfMarch)
{
    const Places& places = client.things.places;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // What counts is the moment of arrival, not the present: barbarians who will have left by then
    // don't make the march worthwhile.
    const bool areBarbariansThere = places.areBarbariansAt(targetShardID, now + timeOfMarch);
    if (ShardIdentifier::isClaimableShard(targetShardID) && places.ownerOf(targetShardID) < 1) {
        std::string note = key_NobodyToHelp();
        // The hint to come as an enemy is given only if the selected city could really claim the
        // place.
        if (whyNoClaim(client, targetShardID).empty()) note += " " + key_ClaimAsEnemy();
        // Nobody owns the place, so there is nobody to help. Barbarians who are there on arrival
        // still give the legion a fight, hence no doubt in that case.
        return {.note = note, .doubt = areBarbariansThere ? "" : note};
    }
    const DateTime::Duration untilStrike = timeUntilStrike(client.user, targetShardID, now);
    // With a strike in 600 s and a march of 900 s the legion comes too late. That is only a note,
    // so the player needn't confirm. A value of 0 or less means that no strike is ahead.
    if (untilStrike > 0s && untilStrike < timeOfMarch)
        return {fill(key_LegionComesTooLate(), {FormatTimeFromSeconds(untilStrike / 1s, kInSentence)})};
    return untilStrike > 0s || areBarbariansThere ? Advice{key_BarbariansHoldItThere()} : Advice();
}

Advice adviceForEnemy(const Client& client, const Legion& legion, int64_t targetShardID, DateTime::Duration timeOfMarch)
{
    // The same reason serves as note and as doubt, but the doubt adds the options that remain,
    // since the player reads it in a separate dialog.
    if (const std::string useless = whyMarchIsUseless(client, legion, targetShardID, timeOfMarch); !useless.empty()) {
        std::string doubt = useless;
        addPart(doubt, "\n", explainEnemyOptions(client, targetShardID));
        return {useless, doubt};
    }
    if (!ShardIdentifier::isClaimableShard(targetShardID)) return {};
    // The march has a use even though a claim is impossible, so the options are explained without
    // a doubt.
    if (!whyNoClaim(client, targetShardID).empty()) return {explainEnemyOptions(client, targetShardID)};
    const bool isFree = client.things.places.ownerOf(targetShardID) < 1;
    return isFree && ShardIdentifier::hasEntrances(targetShardID) ? Advice{key_ClaimBeforeEntering()} : Advice();
}

/// Explains why the legion can't march. If barbarians hold the legion where it stands, the text names that place, as
/// the panel that asks how to march only names the goal.
std::string whyNoMarch(const Client& client, const Legion& legion, const MoveLegionParams& request)
{
    // The legion must be one of the player's, as findLegion() has to find its ID in the copy.
    Player player = client.user;  // only this copy's legion has left its city
    *findLegion(player, legion.legionID) = legion;
    const Moment moment = client.deeds.moment();
    const ErrorCodes refusal = MoveLegion::check(player, client.things.places, moment, request);
    if (refusal == kAccepted) return {};
    // The figures come from the same player copy, moment and request as the check, so the text
    // fits the refusal.
    return refusal == ErrorCodes::ERROR_CODE_MOVE_LEGION__INVASION_PRESENT
               ? fill(key_BarbariansHoldLegionAt(), {client.empire.nameOf(legion.destShard)})
               : explain(refusal, MoveLegion::figures(refusal, player, moment, request));
}

}

bool canMarch(const Client& client, Legion legion, int64_t targetShardID)
{
    // `legion` is passed by value, so this moves a copy only.
    if (isInCity(legion)) standBefore(legion, legion.currentShard, client.serverClock.getCurrentSystemTime());
    return std::ranges::any_of(std::array{true, false}, [&](bool asFriend) {
        return whyNoMarch(client, legion,
                          {.legionID = legion.legionID, .targetShardID = targetShardID, .asFriend = asFriend})
            .empty();
    });
}

void askHowToMarch(ui::UICanvasManager& canvas, const Legion& legion, int64_t targetShardID,
                   std::function<void(const MoveLegionParams&)> march)
{
    const Client& client = canvas.client;
    Legion traveller = legion;
    // This has to come before planMarch() and the checks, which all judge the legion as it stands
    // outside.
    if (isInCity(traveller)) standBefore(traveller, legion.currentShard, client.serverClock.getCurrentSystemTime());
    const March plan = planMarch(client.things.places, client.user, traveller, targetShardID);
    BehaviourPnlMoveToCity::Question question{.targetShardID = targetShardID, .timeOfMarch = plan.time};
    MoveLegionParams request{.legionID = legion.legionID, .targetShardID = targetShardID, .asFriend = true};
    question.friendReason =
        ShardIdentifier::isSacredSpaceShard(targetShardID) ? key_OnlyAsEnemy() : whyNoMarch(client, traveller, request);
    // From here on the request is that of an enemy. onChosen sets the role again for the order.
    request.asFriend = false;
    question.enemyReason = plan.canBeHostile ? whyNoMarch(client, traveller, request) : key_OnlyAsFriend();

    const Advice forFriend = adviceForFriend(client, targetShardID, plan.time);
    const Advice forEnemy =
        plan.canBeHostile ? adviceForEnemy(client, traveller, targetShardID, plan.time) : Advice{question.enemyReason};
    question.friendNote = forFriend.note;
    // This replaces the note from the advice, so it must come after it. The doubt stays as it is.
    if (!isAlive(legion) && targetShardID != legion.homeShard) question.friendNote = key_BeatenLegionGuardsNothing();
    question.enemyNote = forEnemy.note;
    request.ownerShardID = client.things.places.ownerOf(targetShardID);  // the server refuses if it has changed
    // The answer comes after this function has returned, so request and advice are copied. The
    // canvas is held by reference and must outlive the panel.
    const auto onChosen = [=, &canvas, march = std::move(march)](bool asFriend) {
        MoveLegionParams order = request;
        order.asFriend = asFriend;
        const std::string& doubt = asFriend ? forFriend.doubt : forEnemy.doubt;
        if (doubt.empty()) march(order);
        else confirmMarch(canvas, doubt, [=] { march(order); });
    };
    canvas.open<BehaviourPnlMoveToCity>(question, onChosen);
}

void confirmMarch(ui::UICanvasManager& canvas, const std::string& doubt, ui::Action march)
{
    using namespace Loc::General;
    // Cancel has no action, so `march` runs only on the other answer.
    ui::CreateQuestionPanel(
        canvas,
        {.message = doubt + "\n\n" + key_AreYouSureYouWantToContinue(),
         .answers = {{.text = Loc::Tooltips::key_LegionUIMarchTitle(), .action = std::move(march), .isDangerous = true},
                     {key_Cancel()}}});
}
