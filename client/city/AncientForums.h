#pragma once

#include "model/records/Shields.h"
#include "model/rules/Player.h"
#include "model/rules/SkinEnums.h"

#include <string>

class ShardResources;

// Forums whose owners have left the game. There are four kinds; which one stands in a place differs between newcomers.

AncientForumTypes GetWhichAncientForumTypeToShow(PlayerID player, int64_t feedInHomeShardID);
int GetRankOfAncientForum(AncientForumTypes type);
/// Returns the name of the forum's owner; "Ancient forum" if there is none.
std::string nameOfOwner(const ShardResources& slot);
ShieldDefinition GetAncientForumShieldDefinition(AncientForumTypes type);
