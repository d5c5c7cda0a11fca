#include "ui/Losses.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/actions/ImportExport.h"
#include "model/actions/TownClaims.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "ui/IconTags.h"

#include <algorithm>

using namespace Loc::General;

namespace ui {

Question questionAboutLostGoods(const std::string& warning, const std::vector<Loss>& losses, Action goOn)
{
    std::string goods;
    for (const auto& [commodity, amount] : losses) addPart(goods, "  ", exactAmountWithIcon(commodity, amount));
    return questionAboutLoss(warning, goods, std::move(goOn));
}

Question questionAboutLoss(const std::string& warning, const std::string& loss, Action goOn)
{
    return {.heading = key_Warning(),
            .message = withColon(warning) + "\n\n" + loss + "\n\n" + key_AreYouSureYouWantToContinue(),
            .answers = yesOrNo(std::move(goOn), /*isDangerous=*/true),
            .advisor = AdvType::sntr};
}

std::string describeLossesOfMove(const Client& client, int64_t cityShardID, int64_t newShardID)
{
    using namespace Loc::EmpireMap;
    const Places& places = client.things.places;
    const auto isInSacredSpace = [=](const Legion& legion) {
        return legion.homeShard == cityShardID && ShardIdentifier::isSacredSpaceShard(legion.currentShard);
    };
    const auto isBusyElsewhere = [=](const Legion& legion) {  // on the empire map, or inside a place
        const int64_t place = placeOf(legion);
        const bool comesAnyway = place == cityShardID || place == newShardID;
        return legion.homeShard == cityShardID && place > 0 && !comesAnyway && !isInSacredSpace(legion);
    };
    const auto isBringingGoods = [=](const TradeShipment& ship) {
        return ImportExport::isBringing(ship, cityShardID, ship.CommodityType);
    };
    std::string text;
    if (contains(client.user.explorers.ShardExplorersForShardID(cityShardID), ExplorerStates::Collect,
                 &Explorer::State))
        addPart(text, " ", key_CollectorsReturnEmpty());
    if (std::ranges::any_of(client.user.Player::legions, isBusyElsewhere)) addPart(text, " ", key_MovingEndsMarches());
    if (std::ranges::any_of(client.user.Player::legions, isInSacredSpace)) addPart(text, " ", key_MovingEndsVisit());
    if (std::ranges::any_of(client.things.ships, isBringingGoods))
        addPart(text, " ", fill(key_MovingLeavesShips(), {client.empire.nameOf(cityShardID)}));
    if (!places.ownedBy(cityShardID).empty() && !client.game.isOnFeedInWorld())  // newcomers can't claim places
        addPart(text, " ", fill(key_MovingLeavesPlaces(), {client.empire.nameOf(cityShardID)}));
    if (const int points = countPointsInClaims(places, cityShardID); points > 0)
        addPart(text, " ",
                fill(key_MovingLeavesClaims(), {exactAmountWithIcon(Commodities::fakeImperialPoints, points)}));
    return text;
}

}
