#pragma once

#include "client/city/SpriteCollectionStringData.h"

/// A picture that is attached to a bigger one: part of a building, a sign over it, goods on a wharf.
struct SpritePiece {
    SpriteCollectionStringData sprite;
    float x = 0;             // from the main picture's pivot, in its pixels, or from `point`
    float y = 0;             // upwards
    float depth = -1;        // less than 0: in front of the main picture
    const char* point = "";  // attach point of the main picture; if the picture lacks that point, the piece isn't shown
    float scale = 1;
    bool keepsColour = false;  // signs keep their colours when the building is tinted

    bool operator==(const SpritePiece&) const = default;
};
