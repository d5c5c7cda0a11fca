#include "screens/city/CityCollector.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/CityViewer.h"
#include "client/city/Collecting.h"
#include "client/city/build/BuildingRing.h"
#include "engine/AudioManager.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/PlaceBuilding.h"
#include "model/rules/Buildings.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityLabels.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/Losses.h"
#include "ui/UICanvasManager.h"

#include <QTimer>

#include <algorithm>
#include <utility>

const Shard* CityCollector::shard() const { return m_canvas.client.shards.playingShard(); }

/// Returns the request to collect goods from a building. Its "home building" is the player's forum, which receives the
/// goods; for a house or forum it is the building itself.
CreateWorkerCommandParams CityCollector::requestFor(const Building& building, IPoint tile, Commodities chosen) const
{
    const buildingTypes type = building.Type();
    const bool isHouseOrForum = isHouse(type) || isForum(type);
    CreateWorkerCommandParams request =
        CreateWorkerCommand::orderToCollect(building, isHouseOrForum ? chosen : getCommodityTypeFromBuildingType(type));
    request.homeBuildingID = isHouseOrForum ? building.buildingID : shard()->findForum(m_viewer.player);
    request.boxLocation = tileIndexOf(tile);
    return request;
}

void CityCollector::collect(IPoint tile, Commodities chosen)
{
    const Shard* shard = this->shard();
    const auto building = buildingOn(*shard, tile);
    if (!building) return;
    CreateWorkerCommandParams request = requestFor(*building, tile, chosen);
    const bool isFromHouse = isHouse(building->Type());
    Client& client = m_canvas.client;
    if (isFromHouse && m_requestToHouses.commodity == request.commodity &&
        client.deeds.isOnItsWay<CreateWorkerCommand>(m_requestToHouses))
        return;  // the first request empties all houses

    const Collecting yield = previewCollecting(*shard, client.user.playerNow(), request);
    if (!yield.refusal.empty()) {
        m_view.bubbles().shake(tile);
        return m_labels.ShowMessage(yield.refusal, tile);
    }
    request.amount = yield.amount;
    std::vector<IPoint> emptied{tile};
    if (isFromHouse) emptied = partOfEach(housesWithPoints(*shard, m_viewer.player, request.commodity), anchorOf);
    const auto onReply = [this, tile, emptied](const CreateWorkerCommand_ReturnData& reply) {
        for (const IPoint bubble : emptied) {
            if (reply.Success) m_view.bubbles().showNext(bubble);
            else m_view.bubbles().showAgain(bubble);
        }
        onCollected(reply, tile);
    };
    if (!client.act<CreateWorkerCommand>(request, m_lifetime, onReply)) return;
    if (isFromHouse) m_requestToHouses = request;
    m_canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::CollectResources);
    m_labels.removePrice();
    m_labels.PlayCPCostAnimation(yield.commandPoints, tile);
    showFlight(*shard, tile, request.commodity, yield.amount);
    for (const IPoint bubble : emptied) m_view.bubbles().hideCollected(bubble, /*withOthers=*/bubble != tile);
}

/// Shows the result of a collection. A refused one is taken back: the goods return to their bubble.
void CityCollector::onCollected(const CreateWorkerCommand_ReturnData& reply, IPoint tile)
{
    if (reply.Success) {
        showShares(reply);
        m_canvas.client.guide().happened(GuideEvent::Collected, tile, toInt(reply.commodityType));
        // Prestige comes from all houses at once; their senate points are then collected without a tap.
        constexpr auto kPause = 2500ms;
        if (reply.commodityType == Commodities::Prestige)
            QTimer::singleShot(kPause, this, [this] { collectSenatePoints(); });
        return;
    }
    if (reply.buildingData)  // a refusal contains what the building really holds
        m_canvas.client.shards.writeUntilPublished(
            reply.shardID, reply.updateID, [reply](Shard& shard) { CreateWorkerCommand::correct(shard, reply); });
    m_view.life().stopForumParticles();
    m_canvas.flights().CancelCommodityAnimation();
}

/// Tells the player that the neighbour who owns the building got a share, too, and that goods remain in the building
/// because the store is full.
void CityCollector::showShares(const CreateWorkerCommand_ReturnData& reply)
{
    const Shard* shard = this->shard();
    if (!shard) return;
    const IPoint tile = tileOfIndex(reply.selectedLocation);
    const auto building = buildingOn(*shard, tile);
    const std::string owner = building ? nameOfResident(*shard, building->Player()) : "";
    std::string message;
    if (reply.numResourcesToOwner > 0 && !owner.empty()) {
        message = fill(Loc::SuburbPanel::key_SharedWithNeighbour(),
                       {ui::amountWithIcon(reply.commodityType, reply.numResourcesCollected),
                        ui::amountWithIcon(reply.commodityType, reply.numResourcesToOwner), owner});
    }
    if (reply.newBoxValue > 0) addPart(message, "\n", Loc::General::key_StorageFull());
    if (!message.empty()) m_labels.ShowMessage(message, tile);
}

void CityCollector::showPriceAt(QPointF pixel)
{
    const Shard* shard = this->shard();
    const IPoint tile = shard ? m_view.bubbleAt(pixel) : IPoint::minusOne();
    if (!setIfDifferent(m_pointedAt, tile)) return;
    const auto building = shard ? buildingOn(*shard, tile) : std::nullopt;
    if (!building || m_viewer.is(building->Player())) return m_labels.removePrice();
    const CreateWorkerCommandParams request = requestFor(*building, tile, Commodities::nothing);
    const Collecting yield = previewCollecting(*shard, m_canvas.client.user.playerNow(), request);
    std::string note;
    if (yield.amount < building->storedUnits())  // the store has no room for all
        note = "+" + ui::amountWithIcon(request.commodity, yield.amount);
    const std::string owner = yield.forOwner > 0 ? nameOfResident(*shard, building->Player()) : "";
    if (!owner.empty()) addPart(note, "\n", fill(Loc::SuburbPanel::key_NeighbourGetsAsMuch(), {owner}));
    m_labels.ShowPrice(yield.commandPoints, note, tile);
}

void CityCollector::collectSenatePoints()
{
    if (!m_view.isVisible() || !shard()) return;  // the player has left the city
    const auto houses = housesWithPoints(*shard(), m_viewer.player, Commodities::SenatePoints);
    if (!houses.empty()) collect(anchorOf(houses.front()), Commodities::SenatePoints);  // from all houses at once
}

/// Lets sprites fly: points to their counter, goods to the player's forum and to that of the ground's owner.
void CityCollector::showFlight(const Shard& shard, IPoint tile, Commodities commodity, int amount)
{
    const QPointF from = m_view.mapToScene(m_view.bubblePixel(tile));
    if (goesToTopBar(commodity)) return m_canvas.flights().GoToUIAnimation(commodity, amount, from);
    const PlayerID owner = shard.getOwnerDataXY(tile);
    const bool hasOtherOwner = owner != m_viewer.player && shard.findForum(owner) != 0;
    const int numSprites = numFlyingSprites(amount, /*isOwnGround=*/!hasOtherOwner);
    const auto flyTo = [&](PlayerID player, int count) {
        const auto forum = shard.getPlayerForum(player);
        if (!forum) return;
        const QPointF centre = middleOfGround(tileOf(*forum), getBuildingSize(forum->Type()));
        m_canvas.flights().FlyCommodityToForum(count, commodity, from, m_view.inWindow(centre));
        constexpr double kFirstArrival = 1.2;  // seconds until the first sprite reaches the forum
        m_view.life().PlayForumParticle(centre, kFirstArrival);
    };
    const int spritesToOwner = hasOtherOwner ? numSprites / 2 : 0;
    if (spritesToOwner > 0) flyTo(owner, spritesToOwner);
    flyTo(m_viewer.player, numSprites - spritesToOwner);
}

void CityCollector::ClearScrub(IPoint tile, const ClearableTile& clearable,
                               std::optional<PlaceBuildingParams> replacement)
{
    const std::vector<Loss> losses = lossesOfClearing(clearable, *shard(), m_canvas.client.user);
    const auto isAgreed = [this](const Loss& loss) { return m_mayBeLost.contains(loss.commodity); };
    // While the guide is present, no question interrupts its lessons: they ask the player to clear tiles.
    if (std::ranges::all_of(losses, isAgreed) || m_canvas.client.guide().isPresent())
        return orderClearing(tile, clearable, replacement);
    const auto onAgreement = m_lifetime.guard([=, this] {
        for (const Loss& loss : losses) m_mayBeLost.insert(loss.commodity);
        orderClearing(tile, clearable, replacement);
    });
    ui::CreateQuestionPanel(
        m_canvas, ui::questionAboutLostGoods(Loc::General::key_WarningAboutLossOfScrubRuinComs(), losses, onAgreement));
}

void CityCollector::orderClearing(IPoint tile, const ClearableTile& clearable,
                                  const std::optional<PlaceBuildingParams>& replacement)
{
    const bool isScrub = clearable.kind == RoadRuinOrScrub::scrub;
    CreateWorkerCommandParams request =
        CreateWorkerCommand::orderToClear(tile, isScrub ? Commodities::scrub : Commodities::fakeRuin);
    request.ignoreRuinScrubStorage = true;  // ClearScrub() has settled whether goods may be lost
    const ClearableTile gain = withYieldThatFits(clearable, *shard(), m_canvas.client.user);
    const int64_t city = shard()->ShardID;
    m_canvas.client.act<CreateWorkerCommand>(request, m_lifetime, [=, this](const auto& reply) {
        // The player may have turned to another city, where nothing must be placed.
        if (!reply.Success || !m_canvas.client.shards.playingShard(city)) return;
        using engine::SoundEffectTypes;
        m_canvas.audio.PlaySoundEffect(isScrub ? SoundEffectTypes::ClearScrub : SoundEffectTypes::ClearDebris);
        m_labels.PlayCPCostAnimation(clearable.commandPoints, tile);
        for (const auto& [goods, amount] : {std::pair(Commodities::Wood, gain.wood), {Commodities::Stone, gain.stone}})
            if (amount > 0) showFlight(*shard(), tile, goods, amount);
        if (replacement) m_canvas.client.act<PlaceBuilding>(*replacement, m_lifetime);
    });
}
