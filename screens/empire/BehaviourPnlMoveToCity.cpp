#include "screens/empire/BehaviourPnlMoveToCity.h"

#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/rules/ShardIdentifier.h"

using namespace Loc::General;

void BehaviourPnlMoveToCity::Init(const Choice& march, std::function<void(bool asFriend)> onChosen)
{
    const std::string placeName = client.empire.nameOf(march.targetShardID);
    heading.setText(fill(key_GoToCityTitle(), {placeName.empty() ? key_City() : withoutMarkup(placeName)}));
    root.set("texts",
             QVariantMap{{"friend", Text(key_Defender())},
                         {"enemy", Text(key_Attacker())},
                         {"friendText", Text(march.friendNote.empty() ? key_GoToCityInfoDefender() : march.friendNote)},
                         {"time", Text(key_TimeToReachLocation())}});
    using namespace ShardIdentifier;
    if (!march.enemyNote.empty()) root.set("enemyText", march.enemyNote);
    else if (isPlayerShard(march.targetShardID)) root.set("enemyText", key_GoToCityInfoAttackerCity());
    else if (isSacredSpaceShard(march.targetShardID))
        root.set("enemyText", Loc::EmpireMap::key_SacredSpacesDescription());
    else root.set("enemyText", key_GoToCityInfoAttacker());
    root.set("friendReason", march.friendReason);
    root.set("enemyReason", march.enemyReason);
    root.set("duration", FormatTimeFromSeconds(march.seconds, {.numSignificantvalues = 3, .spaceAroundColons = true}));
    root.on("chosen(int)", [this, onChosen = std::move(onChosen)](int choice) {
        constexpr int kFriend = 0;
        onChosen(choice == kFriend);
        FadeAwayAndDestroyPanel();
    });
}
