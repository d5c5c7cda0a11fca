#pragma once

#include "client/city/SpritePiece.h"

#include <vector>

/// What a forum of rank 1 … 50 is put together from. The first piece is the ground.
std::vector<SpritePiece> forumPieces(int forumRank);

/// The column beside a forum: its height and style tell the owner's rank, the statue on top is the one he chose.
/// From bottom to top; offsets from the forum's pivot.
std::vector<SpritePiece> pillarPieces(int rank, int forumTopperID);

// The game doesn't use this yet.

/// Drums of a pillar of that rank when it is full.
int GetHeightLimit(int rank);
