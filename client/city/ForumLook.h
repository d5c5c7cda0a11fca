#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/SkinEnums.h"

#include <string>
#include <vector>

/// The pictures of a forum of rank 1 … 50. The first piece is the ground.
std::vector<SpritePiece> forumPieces(int forumRank);

/// The pillar beside a forum, from bottom to top; offsets from the forum's pivot. Height and style show the owner's
/// rank; the owner chooses the statue on top.
std::vector<SpritePiece> pillarPieces(int rank, ForumTopperIDs topper);

/// The name of the topper's picture in panels; empty for unknown toppers.
std::string pictureOfTopper(ForumTopperIDs topper);

// Unused part of the agreed interface:

/// Number of drums in a complete pillar of that rank.
int GetHeightLimit(int rank);
