#include "client/city/pages/BuildingPicture.h"

#include "client/city/BuildingLooks.h"
#include "client/city/BuildingSprites.h"
#include "client/city/ForumLook.h"
#include "client/city/MonumentLooks.h"
#include "model/rules/Buildings.h"

#include <algorithm>

std::vector<SpritePiece> picturePieces(buildingTypes type, int upgradeRank)
{
    using enum SpriteCollection;
    std::vector<SpritePiece> pieces;
    if (isForum(type)) {
        pieces = forumPieces(getForumLevel(type));
    } else {
        SpriteCollectionStringData main =
            isWharf(type) ? GetWharfSprite(upgradeRank) : GetBuildingString(type, upgradeRank);
        if (type == buildingTypes::ExitArch) main = {Terrain, "Arch_A_3x3"};
        if (type == buildingTypes::StoneCircle) main = {Terrain, "StandingStone_6x6_2"};
        if (!main.isShown()) main = GetPlotSpriteStringCollection(type);  // nothing stands there yet
        if (type == buildingTypes::Barracks) pieces = barracksPieces(upgradeRank, 0);
        if (type == buildingTypes::Docks) pieces = dockPieces(upgradeRank, DockSide::South, false);
        if (isMonument(type) && upgradeRank > 0) {
            MonumentLook look = lookOfMonument(type, upgradeRank);
            if (look.main.isShown()) main = look.main;
            pieces = std::move(look.pieces);
        }
        pieces.insert(pieces.begin(), {main, 0, 0, 0});
    }
    // A smaller depth lies nearer to the eye.
    std::stable_sort(pieces.begin() + 1, pieces.end(),
                     [](const SpritePiece& a, const SpritePiece& b) { return a.depth > b.depth; });
    return pieces;
}
