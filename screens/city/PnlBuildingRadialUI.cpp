#include "screens/city/PnlBuildingRadialUI.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Texts.h"
#include "battle/forts/Forts.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/RoadLines.h"
#include "client/city/pages/BuildingPage.h"
#include "client/city/pages/UpgradePage.h"
#include "client/player/PlayerInCity.h"
#include "client/world/Game.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/Placement.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/Towns.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/shard/Tiles.h"
#include "screens/city/BuildingOrders.h"
#include "screens/city/BuildingTroubles.h"
#include "screens/city/CityCollector.h"
#include "screens/city/CityLabels.h"
#include "screens/city/RingTexts.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/modes/DrawRoadsMode.h"
#include "screens/city/modes/MoveBuildingMode.h"
#include "screens/city/modes/MoveRoadMode.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/City.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Profile.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

using enum BuildingPanelFunctions;
using namespace Loc::General;
namespace Tips = Loc::Tooltips;

namespace {

// Numbers of buttons that BuildingPanelFunctions doesn't have; its own numbers are lower.
constexpr int kCancel = 100;
constexpr int kAccept = 101;
constexpr int kMove = 102;
constexpr const char* kGrey = "#6f6259";
// In units of the canvas
constexpr double kGapToBuilding = 44;
constexpr double kVisibleChange = 6;  // the buttons move when the radius changes by more than this
constexpr double kHalfButton = 48;
constexpr double kWidestRing = 290;
constexpr double kNarrowestRing = 130;
constexpr double kNarrowestRingOfTile = 104;
constexpr double kRadiusForRoads = 90;

}

void PnlBuildingRadialUI::Init()
{
    connect(&m_map.view(), &CityMapView::cameraMoved, this, [this] { follow(); });
    connect(&m_map, &CityMap::carried, this, [this] {
        // Once the building has left its tile, only cancelling and confirming make sense.
        if (m_purpose == Purpose::Building || m_purpose == Purpose::Tile) {
            SetupButtonsForPlacement();
            Q_EMIT canvas.modes.changed();  // the displays around the map make room from now on
            return;
        }
        updatePlacement();
        follow();
    });
    // The store that pays in a town may be in another city.
    onChange({Topic::City, Topic::Cities}, [this] { update(); });
    constexpr auto kGuidesPace = 0.1s;  // the guide changes its mind without any notice
    every(kGuidesPace, [this] { showCancelButton(); });
    connect(&canvas.modes, &ui::MapModes::changed, this, [this] {
        if (m_purpose == Purpose::Placement && !placement()) TryToDestroy();
    });
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] {
        // A panel that covers the map closes the ring, except during a placement.
        const bool isChosen = m_purpose == Purpose::Building || m_purpose == Purpose::Tile;
        if (isChosen && canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone()) TryToDestroy();
    });
}

const Shard* PnlBuildingRadialUI::shard() const { return client.shards.playingShard(); }
PlacementMode* PnlBuildingRadialUI::placement() const { return canvas.modes.as<PlacementMode>(); }

void PnlBuildingRadialUI::startRing(Purpose purpose, IPoint tile, int size, bool keepsButtons)
{
    m_purpose = purpose;
    m_tile = tile;
    m_size = size;
    hasShownBarbTriggerWarning = false;
    m_shownRadius = 0;
    if (keepsButtons) m_ring.renew();
    else m_ring.ClearAll();
}

void PnlBuildingRadialUI::add(const RingAction& action, const Text& title, const Text& body, Action run)
{
    const char* face = ui::kTyrian;
    if (action.function == upgrade) face = m_hasAllForUpgrade ? ui::kLaurel : kGrey;
    if (action.function == delete_) face = ui::kClay;
    m_ring.add({.function = toInt(action.function),
                .sprite = action.sprite,
                .title = title,
                .body = body,
                .action = std::move(run),
                .nonInteractableMsg = action.refusal,
                .face = face});
}

void PnlBuildingRadialUI::SetSelectedBuilding(int buildingID)
{
    const auto building = client.shards.building(buildingID);
    if (!building) return TryToDestroy();
    const bool isShown = m_purpose == Purpose::Building && m_buildingID == buildingID && !m_shown.empty();
    if (isShown) return;
    m_buildingID = buildingID;
    startRing(Purpose::Building, tileOf(*building), getBuildingSize(building->Type()));
    m_shown = "?";  // differs from every state, so that update() builds the ring

    // The building can be dragged away while the ring is open.
    const bool canMove = CanMoveBuilding(*building, *shard(), client.user, client.gameTick.getCurrentGameTick());
    if (canMove) canvas.modes.begin<MoveBuildingMode>(m_map, buildingID);
    else canvas.modes.end(placement());
    update();
    makeRoom();
    client.guide().happened(GuideEvent::BuildingSelected, m_tile, toInt(building->Type()));
}

/// Shows what an update of the city has changed; it may have finished or removed the building.
void PnlBuildingRadialUI::update()
{
    if (m_purpose == Purpose::Placement) return updatePlacement();
    if (m_purpose == Purpose::Tile) return updateTile();
    if (m_purpose != Purpose::Building || isPanelClosing()) return;
    const auto building = client.shards.building(m_buildingID);
    if (!building) return TryToDestroy();

    BuildingRing ring = ringOf(*building, *shard(), client.user, client.gameTick.getCurrentGameTick());
    const TileSpriteData& signs = m_map.view().tile(anchorOf(*building));
    for (const std::string& trouble : troublesOf(*building, signs, *shard(), client.user))
        addPart(ring.underText, "\n", trouble);
    std::string state = ring.heading + ring.underText;
    for (const RingAction& action : ring.actions) state += action.sprite + action.refusal;
    const UpgradePage page =
        readUpgradePage(*building, *shard(), client.user, client.deeds.storeIn(payingCityOf(*shard())));
    m_hasAllForUpgrade = !isBetween(page.state, UpgradePage::GoodsMissing, UpgradePage::ResearchRequired);
    m_numMissingForUpgrade = page.numMissing();
    state += std::to_string(m_hasAllForUpgrade) + std::to_string(m_numMissingForUpgrade);
    if (!setIfDifferent(m_shown, state)) return showRepair(*building);

    startRing(Purpose::Building, tileOf(*building), getBuildingSize(building->Type()), /*keepsButtons=*/true);
    for (const RingAction& action : ring.actions) addButton(action);
    if (CanMoveBuilding(*building, *shard(), client.user, client.gameTick.getCurrentGameTick())) {
        const bool isHeld = isHeldByBarbarians(*shard(), *building);
        m_ring.add(
            {.function = kMove,
             .sprite = "IcnMove",
             .title = key_BuildMove(),
             .body = key_BuildMoveBody(),
             .action =
                 [this] {
                     if (placement() || canvas.modes.begin<MoveBuildingMode>(m_map, m_buildingID)) m_map.ghost().lift();
                 },
             .nonInteractableMsg = isHeld ? explainRefusal(ErrorCodes::ERROR_CODE_MOVEBUILDING__TOO_NEAR_BARBS) : ""});
    }
    m_ring.setTitle(ring.heading, ring.underText);
    showRepair(*building);
    placeButtons();
}

/// Shows on the button that opens the fort whether it needs repair, and the progress of a repair.
void PnlBuildingRadialUI::showRepair(const Building& building) const
{
    const auto* plan = client.user.forts.getBuildingFortSetup(shard()->ShardID, building.buildingID);
    const double progress = battle::repairProgress(plan, client.serverClock.getCurrentSystemTime());
    m_ring.SetFillAmount(toInt(fort), progress);
    // The city's data show a new repair only with the next update.
    const bool isWaiting =
        progress < 0 && battle::needsRepair(building) && isPlayersBuilding(building, *shard(), client.user);
    m_ring.setBubble(toInt(fort), isWaiting ? "!" : "");
    if (isForum(building.Type())) m_ring.setBubble(toInt(info), isWaiting ? "!" : "");
}

ui::Action PnlBuildingRadialUI::closeThen(Action nextStep)
{
    return [this, nextStep = std::move(nextStep)] {
        TryToDestroy();
        nextStep();
    };
}

/// Returns whether the player can upgrade the selected building.
bool PnlBuildingRadialUI::hasUpgrade() const
{
    const Building building = *shard()->getBuildingPtr(m_buildingID);
    // Some buildings of the whole city have their own upgrade page.
    const bool hasOwnPage =
        std::ranges::any_of(canvas.to<ui::ways::City>().PanelPages, [&](const ui::ways::City::PanelPage& page) {
            return page.function == upgrade && page.isFor(building);
        });
    return hasOwnPage || readUpgradePage(building, *shard(), client.user).state != UpgradePage::NotUpgradeable;
}

/// Adds a button, unless its function isn't available.
void PnlBuildingRadialUI::addButton(const RingAction& action)
{
    if (action.function == upgrade && !hasUpgrade()) return;
    auto [title, body] = ringTipOf(action.function);
    if (action.function == upgrade && m_numMissingForUpgrade > 0)
        body = fill(key_PageSomeMissing(), {std::to_string(m_numMissingForUpgrade)});
    const auto* openPage = findIn(canvas.to<ui::ways::City>().OpenFromRing, action.function);
    if (!openPage || !*openPage) return addButtonWithoutPage(action, title, body);
    add(action, title, body, closeThen([openPage, tile = m_tile] { (*openPage)(tile); }));
}

/// Adds the button of a function that has no page in the building's panel.
void PnlBuildingRadialUI::addButtonWithoutPage(const RingAction& action, const std::string& title,
                                               const std::string& body)
{
    const IPoint tile = m_tile;
    const int id = m_buildingID;
    ui::UICanvasManager& canvas = this->canvas;  // outlives the ring
    const auto& toPolitics = canvas.to<ui::ways::Politics>();
    const auto& toProfile = canvas.to<ui::ways::Profile>();
    switch (action.function) {
    case delete_:  // moves the building to the vault
        return add(action, title, body, closeThen([&canvas, id] { askToVault(canvas, id); }));
    case userinfo: {
        if (!toProfile.OpenPnlPlayerInfoFromBuilding) return;
        add(action, title, body, closeThen([&toProfile, tile] { toProfile.OpenPnlPlayerInfoFromBuilding(tile); }));
        const auto owner = shard()->getShardResourcePtr(id);
        if (owner && owner->isUsed())
            m_ring.button(toInt(userinfo)).set("seal", ui::sealOf(client, owner->SR8_UserID()));
        return;
    }
    case cityLeaderVoting:
    case otherCityViewLeaders:
        if (!toPolitics.OpenCityLeaderVotingPanel) return;
        add(action, title, body,
            closeThen([&canvas, &toPolitics, tile, isOther = action.function == otherCityViewLeaders] {
                toPolitics.OpenCityLeaderVotingPanel(isOther);
                if (!isOther) canvas.to<ui::ways::City>().LookAt(tile);  // shows the city's forum
            }));
        m_ring.setBubble(toInt(action.function), ui::bubbleText(votesToCast(client.user, *shard())));
        return;
    case deliverGloryToHouse:
        if (toPolitics.OpenDeliverGloryToHousePanel)
            add(action, title, body, closeThen([&toPolitics] { toPolitics.OpenDeliverGloryToHousePanel({}, {}); }));
        return;
    case moveLegionTo: return addMarch(action, title, body);
    default: return;
    }
}

/// Adds the button that sends the player's legion to the building, if it can go there.
void PnlBuildingRadialUI::addMarch(const RingAction& action, const std::string& title, const std::string& body)
{
    const Legion* legion = client.user.legions.getThisPlayersLegionInShard(shard()->ShardID);
    if (!legion) return;

    const SetEntityUnitTargetParams request{.atX = SetEntityUnitTarget::kToBuilding,  // then `atY` is the building's ID
                                            .atY = m_buildingID,
                                            .thisEntityID = legion->currentShardEntityID};
    if (client.check<SetEntityUnitTarget>(request) == kAccepted)
        add(action, title, body, closeThen([&client = client, request] { client.act<SetEntityUnitTarget>(request); }));
}

void PnlBuildingRadialUI::addRoadButtons(const ClearableTile& road, const std::string& refusal)
{
    add({delete_, "IcnSpade", refusal}, Tips::key_RoadUIRemoveOneTitle(), Tips::key_RoadUIRemoveOneBody(),
        [this] { DeleteConfirmed(); });
    const std::string refusalOfMany =
        m_lacksPoints ? refusal : client.user.tutorial.whyBlocked(TutorialCalls::MapChange);
    add({multiDeleteRoad, "IcnSpadeDouble", refusalOfMany}, Tips::key_RoadUIRemoveManyTitle(),
        Tips::key_RoadUIRemoveManyBody(), [this] {
            canvas.modes.begin<DrawRoadsMode>(m_map, DrawRoadsMode::Task::Remove);
            SetupButtonsForPlacement();
        });
    m_ring.setTitle(key_RemoveRoad(), "-" + ui::amountWithIcon(Commodities::fakeCommandPoints, road.commandPoints));
}

/// Closes the ring when another player has cleared the tile. Enables the buttons when the player has earned the missing
/// command points.
void PnlBuildingRadialUI::updateTile()
{
    if (isPanelClosing() || !shard()) return;
    if (clearableAt(*shard(), m_tile).kind == RoadRuinOrScrub::none) return TryToDestroy();
    if (!m_lacksPoints) return;
    if (client.user.CommandPoints() < clearableAt(*shard(), m_tile).commandPoints) return;
    m_purpose = Purpose::Nothing;  // so that the ring is built anew
    SetupButtonsForRoadRuinScrub(m_tile);
}

void PnlBuildingRadialUI::SetupButtonsForRoadRuinScrub(IPoint tile)
{
    if (!shard() || (m_purpose == Purpose::Tile && tile == m_tile)) return;
    const ClearableTile clearable = clearableAt(*shard(), tile);
    if (clearable.kind == RoadRuinOrScrub::none) return TryToDestroy();
    const bool isRoad = clearable.kind == RoadRuinOrScrub::road;
    m_buildingID = 0;
    startRing(Purpose::Tile, tile, clearable.ruinOf != buildingTypes::Empty ? getBuildingSize(clearable.ruinOf) : 1);
    if (isRoad) canvas.modes.begin<MoveRoadMode>(m_map, tile);
    else canvas.modes.end(placement());

    const double points = client.user.CommandPoints();
    m_lacksPoints = points < clearable.commandPoints;
    const std::string refusal = m_lacksPoints
                                    ? missingPoints(clearable.commandPoints, points)
                                    : client.user.tutorial.whyBlocked(isRoad ? TutorialCalls::BuildingsDelete
                                                                             : TutorialCalls::CreateWorkerCommand);
    if (isRoad) {
        addRoadButtons(clearable, refusal);
        placeButtons();
        return makeRoom();
    }

    const std::string heading = clearable.kind == RoadRuinOrScrub::scrub ? key_RemoveScrub() : key_RemoveRubble();
    add({delete_, "IcnSpade", refusal}, heading, {}, [this, clearable] { ClearScrub(clearable); });
    // A similar building in the vault can replace the ruined one.
    const auto spare = clearable.kind == RoadRuinOrScrub::ruin
                           ? client.user.vault.getCloseVaultedBuildingAvailable(shard()->ShardID, clearable.ruinOf,
                                                                                clearable.ruinLevel)
                           : std::nullopt;
    if (spare) {
        const auto type = buildingTypes(spare->ItemType);
        const int northernEdge = tile.y - getBuildingSize(type) + 1;  // `tile` is the ruin's south-west one
        const PlaceBuildingParams request{
            .atX = tile.x, .atY = northernEdge, .buildAction = type, .transientID = spare->ItemID};
        const std::string whyNot = refusal.empty() ? whyNotReplaced(*shard(), client.user, tile, request) : refusal;
        add({replaceFromVault, "IcnVault", whyNot}, key_Replace(), getBuildingName(type),
            [this, clearable, request] { ClearScrub(clearable, request); });
    }
    const ClearableTile stored = withYieldThatFits(clearable, *shard(), client.user);
    m_ring.setTitle(heading, describeClearing(clearable, stored));
    placeButtons();
    makeRoom();
    client.guide().happened(GuideEvent::BuildingSelected, tile);
}

void PnlBuildingRadialUI::ClearScrub(const ClearableTile& clearable,
                                     const std::optional<PlaceBuildingParams>& replacement)
{
    const IPoint tile = m_tile;
    CityMap& map = m_map;
    TryToDestroy();
    map.collector().ClearScrub(tile, clearable, replacement);
}

/// Removes a piece of road and selects the next one, if there is any.
void PnlBuildingRadialUI::DeleteConfirmed()
{
    const BuildingsDeleteParams request{.atX = m_tile.x, .atY = m_tile.y};
    const IPoint removed = m_tile;
    const auto onReply = [this, removed](const BuildingsDelete_ReturnData& reply) {
        if (!reply.Success) return;
        m_map.labels().PlayCPCostAnimation(GameSettings::ROAD_DELETE_COST, removed);
        const bool isStillHere = m_purpose == Purpose::Tile && m_tile == removed;
        if (isPanelClosing() || !isStillHere) return;  // the player has gone on to something else
        const auto next = shard() ? GetClosestRoad(*shard(), client.user, removed, m_roadRemovedLast) : std::nullopt;
        m_roadRemovedLast = removed;
        m_detour.reset();  // the view stays with the road
        if (next) SetupButtonsForRoadRuinScrub(*next);
        else TryToDestroy();
    };
    client.act<BuildingsDelete>(request, lifetime, onReply);
}

void PnlBuildingRadialUI::SetupButtonsForPlacement(OnEnd onEnd)
{
    if (onEnd) m_onEnd = std::move(onEnd);
    const PlacementBuildingSprite& carried = m_map.ghost();
    startRing(Purpose::Placement, carried.GetMapPosition(), carried.buildingSize());
    m_shown.clear();
    m_ring.add({.function = kCancel,
                .sprite = "IcnCancel",
                .title = key_Cancel(),
                .action = [this] { placement() ? placement()->giveUp() : TryToDestroy(); },
                .face = ui::kClay});
    m_ring.add({.function = kAccept,
                .sprite = "IcnAccept",
                .title = key_Confirm(),
                .action = [this] { confirm(); },
                .face = ui::kLaurel});
    updatePlacement();
    placeButtons();
    m_ring.button(kAccept).focus(Qt::TabFocusReason);
}

/// Returns whether the guide has marked another place for what the player holds, also when it allows other taps after a
/// long wait.
bool PnlBuildingRadialUI::isMarkElsewhere() const
{
    const PlacementBuildingSprite& carried = m_map.ghost();
    return carried.isActive() && !client.guide().allowsPlace(carried.buildingType(), carried.GetMapPosition());
}

/// The guide forbids cancelling, and the button could cover the marked ground.
void PnlBuildingRadialUI::showCancelButton()
{
    if (m_purpose == Purpose::Placement) m_ring.button(kCancel).show(!client.guide().isRunning() && !isMarkElsewhere());
}

/// Shows whether the place is possible. If it isn't, the tick can still be tapped: it points out the reason.
void PnlBuildingRadialUI::updatePlacement()
{
    const PlacementMode* placement = this->placement();
    if (m_purpose != Purpose::Placement || isPanelClosing() || !placement) return;
    showCancelButton();
    m_ring.button(kCancel).set("isUnavailable", placement->isSent());
    const std::string refusal = placement->isSent() ? Loc::Error::key_OrderOnItsWay() : placement->whyNotPlaced();
    m_ring.button(kAccept).set("isUnavailable", !refusal.empty());
    m_ring.setTitle({}, placement->isSent() ? refusal : placement->ringText(refusal));
}

void PnlBuildingRadialUI::confirm()
{
    PlacementMode* placement = this->placement();
    if (!placement || placement->isSent()) return;
    if (!placement->whyNotPlaced().empty())
        return Item(root, "ring/heading").punch(0.12);  // points out the reason shown there
    if (m_map.ghost().AreThereTriggeredBarbBuildings() && !hasShownBarbTriggerWarning) {
        hasShownBarbTriggerWarning = true;
        ui::CreateQuestionPanel(*this, {key_Warning(), key_HutActivationWarning(), {{key_Ok()}}, AdvType::milt});
        return;
    }
    placement->confirm(lifetime.guard([this](bool isDone) {
        m_isPlaced = isDone;
        if (isDone) TryToDestroy();
        else updatePlacement();
    }));
    updatePlacement();
}

void PnlBuildingRadialUI::placeButtons()
{
    m_shownRadius = 0;
    follow();
}

/// Moves the view so that the buttons and the texts below them fit.
void PnlBuildingRadialUI::makeRoom()
{
    const Item ring(root, "ring");
    const double halfWidth = ring.value("halfWidth").toDouble();
    const double top = ring.value("buttonsArea").toRectF().top();
    CityMapView& view = m_map.view();
    const engine::Pose formerPose = view.camera().wanted();
    view.makeRoomAround(middle(), {-halfWidth, top, 2 * halfWidth, ring.value("extentBelow").toDouble() - top});
    // If the view has already moved for another building's ring, closing this ring undoes both moves.
    const bool isContinued = m_detour && m_detour->to == formerPose;
    m_detour = {.from = isContinued ? m_detour->from : formerPose, .to = view.camera().wanted()};
}

bool PnlBuildingRadialUI::isBesideButton(QPointF pixel) const
{
    if (m_purpose != Purpose::Placement || isPanelClosing() || client.guide().isRunning() || isMarkElsewhere())
        return false;
    constexpr double kSlack = 28;  // pixels
    return std::ranges::any_of(std::array{kCancel, kAccept}, [&](int function) {
        const QQuickItem* button = m_ring.button(function).get();
        return button && m_map.view()
                             .mapRectFromItem(button, button->boundingRect())
                             .adjusted(-kSlack, -kSlack, kSlack, kSlack)
                             .contains(pixel);
    });
}

bool PnlBuildingRadialUI::covers(const QRectF& area) const
{
    const auto isInArea = [&area](const QQuickItem* item) {
        return item && item->mapRectToScene(item->boundingRect()).intersects(area);
    };
    const QQuickItem* buttons = Item(root, "ring/buttons").get();
    return isInArea(Item(root, "ring/heading").get()) ||
           (buttons && std::ranges::any_of(buttons->childItems(), isInArea));
}

/// Returns the middle of the building, a little above the ground. `m_tile` is a building's north-west tile, but a
/// ruin's south-west one.
QPointF PnlBuildingRadialUI::middle() const
{
    const int top = m_purpose == Purpose::Tile ? m_tile.y - (m_size - 1) : m_tile.y;
    return middleOfGround({m_tile.x, top}, m_size) + QPointF(0, 8 * m_size);
}

/// Returns half the building's width, in units of the canvas.
double PnlBuildingRadialUI::halfBuildingWidth() const
{
    return onCanvas({kTileWidth / 2.0 * m_size, 0}).x() - onCanvas({}).x();
}

/// Returns the radius with which buttons and texts fit between the displays at the upper and the lower edge.
double PnlBuildingRadialUI::radiusThatFits() const
{
    const Item ring(root, "ring");
    const double below = ring.value("extentBelow").toDouble() - ring.value("endOfButtonsY").toDouble() + kHalfButton;
    const CityMapView& view = m_map.view();
    const QRectF room = view.roomForMiddleOf({0, -kHalfButton, 0, kHalfButton + below});
    return root.get()->mapRectFromItem(&view, room).height() / 2;
}

void PnlBuildingRadialUI::follow()
{
    if (m_purpose == Purpose::Nothing || isPanelClosing()) return;
    const bool isPlacing = m_purpose == Purpose::Placement;
    const bool drawsRoads = isPlacing && placement() && placement()->roads();
    if (isPlacing && !drawsRoads) return followCarried();
    const Item ring(root, "ring");
    ring.set("keptFree", QRectF());
    if (drawsRoads) {  // at the bottom, as the map is needed for drawing
        if (m_shownRadius == 0) {
            m_shownRadius = kRadiusForRoads;
            m_ring.show(ui::ButtonPair{kRadiusForRoads});
        }
        ring.set("radius", 0);
        constexpr double kAboveBottom = 190;
        return m_ring.setPlace({root.get()->width() / 2, root.get()->height() - kAboveBottom});
    }

    const double halfBuilding = halfBuildingWidth();
    const double narrowest = m_purpose == Purpose::Tile ? kNarrowestRingOfTile : kNarrowestRing;
    const double widest = std::clamp(radiusThatFits(), narrowest, kWidestRing);
    const double radius = std::clamp(halfBuilding + kGapToBuilding, narrowest, widest);
    if (std::abs(radius - m_shownRadius) > kVisibleChange) {
        m_shownRadius = radius;
        m_ring.show(ui::ButtonCircle{radius});
        // The texts stay below the building, however few buttons there are.
        ring.set("radius", radius);
        ring.set("buttonsArea",
                 ring.value("buttonsArea").toRectF() | QRectF(-halfBuilding, -radius, 2 * halfBuilding, 2 * radius));
    }
    m_ring.setPlace(onCanvas(middle()));
}

/// Keeps the buttons clear of the carried building and its ground, also at the screen's edge.
void PnlBuildingRadialUI::followCarried()
{
    m_tile = m_map.ghost().GetMapPosition();
    const QPointF centre = onCanvas(middle());
    const QRectF area = m_map.ghost().area();
    const QRectF keptFree =
        QRectF(onCanvas(area.topLeft()), onCanvas(area.bottomRight())).normalized().translated(-centre);
    const Item ring(root, "ring");
    ring.set("radius", 0);
    ring.set("keptFree", keptFree);
    ring.set("textsAtBottom", !client.guide().isPresent());  // the guide speaks there

    constexpr double kGap = 14;
    constexpr double kNarrowest = 96;
    const double radius = std::max(kNarrowest, std::max(-keptFree.left(), keptFree.right()) + kGap + kHalfButton);
    const double reach = radius + kHalfButton + ring.value("margin").toDouble();
    const double rightEdge = root.get()->width() - ring.value("mapButtonsWidth").toDouble();
    // 1 = no room on the left, so that both buttons are on the right; -1 = the other way round
    const int side = int(centre.x() < reach) - int(centre.x() > rightEdge - reach);
    if (std::abs(radius - m_shownRadius) > kVisibleChange || side != m_side) {
        m_shownRadius = radius;
        m_side = side;
        m_ring.show(ui::ButtonPair{radius, side});
    }
    m_ring.setPlace(centre);
}

QPointF PnlBuildingRadialUI::onCanvas(QPointF world) const
{
    const CityMapView& view = m_map.view();
    return root.get()->mapFromItem(&view, view.camera().toScreen(world));
}

void PnlBuildingRadialUI::TryToDestroy()
{
    if (isPanelClosing()) return;
    const bool hasCarried = m_purpose == Purpose::Placement;  // the view stays with the building that was placed
    if (m_detour && !hasCarried) m_map.view().goBack(*m_detour);
    m_purpose = Purpose::Nothing;
    FadeAwayAndDestroyPanel();
    canvas.modes.end(placement());
    if (const OnEnd onEnd = std::exchange(m_onEnd, {})) onEnd(m_isPlaced);  // once, even if it closes the ring again
}
