#pragma once

#include "model/records/Shields.h"
#include "model/rules/Player.h"
#include "model/rules/SkinEnums.h"

// Forums whose owners have left the game. There are four kinds; which one stands in a place differs between newcomers.

AncientForumTypes GetWhichAncientForumTypeToShow(PlayerID player, int64_t feedInHomeShardID);
int GetRankOfAncientForum(AncientForumTypes type);
ShieldDefinition GetAncientForumShieldDefinition(AncientForumTypes type);
