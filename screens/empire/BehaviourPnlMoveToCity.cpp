/*
 * Fills the panel that asks how a legion should march, and passes the answer to the caller.
 * Everything shown comes from the Question, apart from the place's name and the usual
 * descriptions, so the caller works out the reasons and the time beforehand.
 */
#include "screens/empire/BehaviourPnlMoveToCity.h"

#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/rules/ShardIdentifier.h"

using namespace Loc::General;

void BehaviourPnlMoveToCity::Init(const Question& question, std::function<void(bool asFriend)> onChosen)
{
    const std::string placeName = client.empire.nameOf(question.targetShardID);
    heading.setText(fill(key_GoToCityTitle(), {placeName.empty() ? key_City() : placeName}));
    root.set("texts", QVariantMap{{"friend", Text(key_Defender())},
                                  {"enemy", Text(key_Attacker())},
                                  {"time", Text(key_TimeToReachLocation())}});
    root.set("friendText", question.friendNote.empty() ? key_GoToCityInfoDefender() : question.friendNote);
    using namespace ShardIdentifier;
    // A note from the caller goes before the usual text, which depends on the kind of place: a
    // city, a sacred space or anything else.
    if (!question.enemyNote.empty()) root.set("enemyText", question.enemyNote);
    else if (isPlayerShard(question.targetShardID)) root.set("enemyText", key_GoToCityInfoAttackerCity());
    else if (isSacredSpaceShard(question.targetShardID))
        root.set("enemyText", Loc::EmpireMap::key_SacredSpacesDescription());
    else root.set("enemyText", key_GoToCityInfoAttacker());
    root.set("friendReason", question.friendReason);
    root.set("enemyReason", question.enemyReason);
    root.set("duration", FormatTimeFromSeconds(question.timeOfMarch / 1s, kCountdown));
    // The callback is moved into the handler, as it is needed after Init() has returned. Side 0
    // means friend, and any other number means enemy.
    root.onTapped("chosen(int)", [this, onChosen = std::move(onChosen)](int side) {
        constexpr int kFriend = 0;
        onChosen(side == kFriend);
        FadeAwayAndDestroyPanel();
    });
}
