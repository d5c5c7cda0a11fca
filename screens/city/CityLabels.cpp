/*
 * Keeps texts pinned to places on the city map and decides which may be seen when they would
 * overlap. After each update of the city, the name plates are rebuilt from the shard, with
 * existing plates carried over so that their fading isn't disturbed. Once a second the countdowns
 * are refreshed, and in the same pass each plate is marked if it is in the way; the mark takes
 * effect when the plates are next faded. Messages and prices are separate pins, held by pointers
 * that become null when the pin is destroyed.
 */
#include "screens/city/CityLabels.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Texts.h"
#include "battle/forts/Forts.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/city/AncientForums.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/build/BuildingStateTimer.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/rules/Buildings.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Colours.h"
#include "ui/IconTags.h"

#include <QTimer>

#include <algorithm>
#include <utility>

namespace {

/// Explains the marks on the seal of a forum's owner; empty if it has none.
ui::Text hintOf(const ShardResources& owner, SenateGods house)
{
    std::string marks;
    // A leader who is also a deputy is named as leader only.
    if (owner.SR1_Status_IsLeader()) marks = Loc::General::key_PraefectusUrbis();
    else if (owner.isDeputy()) marks = Loc::General::key_Deputy();
    if (house != SenateGods::none) addPart(marks, "\n", getHouseNameFull(house));
    if (HasProductionCardInPlay(owner)) addPart(marks, "\n", Loc::SuburbPanel::key_ProductionCardInPlay());
    return marks;
}

}

/// Shows the owner's seal, rank, name and house banner over each forum.
void CityLabels::showOwners(const Shard& shard)
{
    // Plates still wanted move from the old map into this one, so what is left in the old map at
    // the end belongs to forums that no longer need a plate.
    std::map<int, NamePlate> namePlates;
    for (const ShardResources& owner : shard.getAllActiveShardResources()) {
        const int id = owner.ID;
        const Building forum = *shard.getBuildingPtr(id);
        const bool isAncient = !owner.isUsed();
        const AncientForumTypes ancientType =
            GetWhichAncientForumTypeToShow(forum.Player(), m_client.game.FeedInHomeShardID);
        const int rank = isAncient ? GetRankOfAncientForum(ancientType) : owner.SR2_Rank();
        const bool isOwn = owner.SR8_UserID() == m_client.user.userID;
        // Skipping happens before the old plate is taken over, so a forum that loses its rank also
        // loses its plate in the clean-up below.
        if (rank < 1) continue;
        const std::string name = nameOfOwner(owner);
        NamePlate& plate = namePlates[id];
        // The old plate brings its flags along. Without them `fadeNames` would take a hidden plate
        // for a shown one, as new plates start out shown and near.
        if (const auto previous = m_namePlates.extract(id)) plate = previous.mapped();
        const int size = getBuildingSize(forum.Type());
        // The plate hangs 30 below the tile that lies `size - 1` steps further along both axes: a
        // forum of size 4 at (10, 10) uses tile (13, 13).
        const QPointF position = worldOf(forum.X() + size - 1, forum.Y() + size - 1) - QPointF(0, 30);
        if (!plate.pin) {
            plate.pin = m_map.pin(position);
            plate.canvas = ui::ForumSealCanvas(plate.pin);
        } else {
            plate.pin->moveTo(position);
        }
        const auto& seal = plate.canvas.userSeal();
        if (isAncient) seal.ShowSealAsAncientForum(ancientType);
        else seal.UpdateSealToUserID(owner.SR8_UserID(), /*andSetInteractable=*/false);
        // The name is escaped before it is highlighted: the other way round, the highlighting's
        // own markup would be escaped too.
        seal.SetUsernameText(isOwn ? HighlightText(escaped(name), ui::kGold) : escaped(name));
        seal.SetTxtAndSurroundRank(rank);
        seal.ShowLeaderIconFromShardResources(owner);
        seal.ShouldShowCardsInPlayIndicator(!isAncient && HasProductionCardInPlay(owner));
        const SenateGods house =
            isAncient ? SenateGods::none : m_client.things.alliances.houseOfPlayer(owner.SR8_UserID());
        seal.SetGodBannerGod(house);
        plate.canvas.setHint(isAncient ? ui::Text() : hintOf(owner, house));
    }
    for (auto& [id, gone] : m_namePlates) gone.pin->remove();  // all others were moved to `namePlates`
    m_namePlates = std::move(namePlates);
}

void CityLabels::fadeNames(bool areShown, int hiddenForum)
{
    const bool isFar = m_map.isFarAway();
    for (auto& [id, plate] : m_namePlates) {
        // The flags remember what the canvas was last told, so repeated calls with the same
        // arguments start no new fade.
        if (setIfDifferent(plate.isFar, isFar)) plate.canvas.setFar(isFar);
        const bool isShown = areShown && id != hiddenForum && !plate.isInTheWay;
        if (!setIfDifferent(plate.isShown, isShown)) continue;
        if (isShown) plate.canvas.FadeInCanvasGroup(0.5s);
        else plate.canvas.FadeOutCanvasGroup(0.25s);
    }
}

int CityLabels::forumNamedAt(QPointF pixel) const
{
    for (const auto& [id, plate] : m_namePlates) {
        const QQuickItem* item = plate.canvas.userSeal().get();
        // A plate stops responding as soon as its fade-out begins, since `isShown` changes then
        // and not when the fade ends.
        if (plate.isShown && item && item->contains(item->mapFromItem(&m_map, pixel))) return id;
    }
    return 0;
}

/// Returns whether the name plate covers bubbles or a countdown, or is itself covered by the display around the map or
/// by a ring.
bool CityLabels::isInTheWay(const ui::ForumSealCanvas& canvas) const
{
    const QQuickItem* plate = canvas.userSeal().get();
    if (!plate) return false;
    const QRectF onScreen = plate->mapRectToScene(plate->boundingRect());
    if (isCovered(onScreen)) return true;
    if (m_map.isFarAway()) return false;  // from afar neither bubbles nor countdowns are shown
    if (std::ranges::any_of(m_countdowns,
                            [&](const Countdown& shown) { return shown.label.area().intersects(onScreen); }))
        return true;
    const double radius = m_map.bubbleReach();
    // The plate is widened by a bubble's radius on each side, so testing the middles of the
    // bubbles is enough. With a radius of 20, a bubble whose middle is 15 pixels left of the plate
    // counts as covered, one at 25 doesn't.
    const QRectF area = plate->mapRectToItem(&m_map, plate->boundingRect()).adjusted(-radius, -radius, radius, radius);
    return std::ranges::any_of(m_map.bubbles().places(), [&](const auto& bubble) {
        return area.contains(m_map.camera().toScreen(bubble.middle));
    });
}

void CityLabels::showCountdowns(const Shard& shard, PlayerID player, int64_t now)
{
    // This compares the plates with the countdowns as they stood a second ago, because the new
    // ones are only laid out below.
    for (auto& [id, plate] : m_namePlates) plate.isInTheWay = isInTheWay(plate.canvas);
    for (Countdown& countdown : m_countdowns) countdown.isOver = true;  // unless it is shown again below
    showStates(shard, player, now);                                     // first, as times of work give way to battles
    for (const IPoint tile : m_map.buildingSites()) {
        // A countdown that isn't over at this point was set by `showStates` in this same pass, so
        // the building site keeps that one instead of its time of work.
        if (const Countdown* state = findIn(m_countdowns, tile, &Countdown::tile); state && !state->isOver) continue;
        const int64_t endOfWork = m_map.tile(tile).completionTime - kScaffoldingDelay;
        const int64_t seconds = secondsOfWorkLeft(endOfWork, now);
        const std::string timeLeft = FormatTimeFromSeconds(seconds, {.numSignificantvalues = 3});
        showCountdown(tile, timeLeft, QColor(ui::kIvory), BuildingStateTimer::kNoBar);
    }
    // Whatever nobody has claimed in this pass is dropped. The pin must be removed here, while the
    // entry still holds the pointer to it.
    std::erase_if(m_countdowns, [](const Countdown& countdown) {
        if (countdown.isOver) countdown.pin->remove();
        return countdown.isOver;
    });
}

static const char* iconOf(sState state)
{
    switch (state) {
    case sState::combat: return "IcnMilitary";
    case sState::repair: return "IcnBuild";
    case sState::demolition: return "IcnBuildingsDestroyed";
    case sState::gloryDelivery: return "IcnGlory";
    default: return "";
    }
}

std::string textOf(const BuildingStateTimer& timer)
{
    return ui::GetRichTextIconString(iconOf(timer.state), /*tint=*/true) + " " +
           FormatTimeFromSeconds(timer.seconds, {.numSignificantvalues = 1});
}

QColor colourOf(const BuildingStateTimer& timer)
{
    const bool isPeaceful = timer.state == sState::repair || timer.state == sState::gloryDelivery;
    return isPeaceful ? "#8fd06a" : "#ff8a70";
}

/// Shows the countdowns of battles, repairs, deliveries of glory, and attacks on buildings.
void CityLabels::showStates(const Shard& shard, PlayerID player, int64_t now)
{
    const int battleDuration = m_client.user.settings().BattleDurationInSeconds;
    for (const Building building : shard.buildings()) {
        auto timer = BuildingStateTimer::of(building, shard, player, now, battleDuration);
        if (timer.state == sState::none) continue;
        // Progress of a repair is worked out from the player's own fort setup and the server's
        // clock, replacing the fill that came with the timer.
        if (timer.state == sState::repair)
            timer.fill =
                battle::repairProgress(m_client.user.forts.getBuildingFortSetup(shard.ShardID, building.buildingID),
                                       m_client.serverClock.getCurrentSystemTime());
        showCountdown(anchorOf(building), textOf(timer), colourOf(timer), timer.fill);
    }
}

void CityLabels::showCountdown(IPoint tile, const std::string& text, const QColor& colour, double fill)
{
    const TileSpriteData& site = m_map.tile(tile);
    Countdown* shown = findIn(m_countdowns, tile, &Countdown::tile);
    // The label is above the building. On a large site, which is flat, it is in the middle: further up it would cover
    // the neighbours.
    constexpr int kLargeSite = 9;  // tiles along an edge
    // World heights grow upwards. A site 3 tiles wide gets its label three and a half tile heights
    // up, one of 9 tiles gets 0.
    const int height = site.yWidth < kLargeSite ? kTileHeight / 2 + kTileHeight * site.yWidth : 0;
    QPointF position = worldOf(tile) + QPointF(kTileWidth / 2 * (site.xWidth - 1), height);
    if (site.commodityValue > 0) {  // place the label above the bubble: the goods can still be collected
        const double aboveBubble = m_map.bubblePlace(tile).y() + 1.6 * m_map.bubbles().radius();
        // Only ever raises the label: a building taller than its bubble keeps the higher position.
        position.setY(std::max(position.y(), aboveBubble));
    }
    if (!shown) {
        engine::MapPin* pin = m_map.pin(position);
        // Adding an entry can move the whole vector, so pointers to other countdowns don't survive
        // this call.
        shown = &m_countdowns.emplace_back(Countdown{tile, pin, ui::WorldSpaceLabel(pin)});
    }
    shown->pin->moveTo(position);
    shown->isOver = false;
    shown->label.SetText(text);
    shown->label.SetColor(colour);
    shown->label.SetFill(fill);
    // Measured after the text is set, as the area depends on it. Among overlapping labels the one
    // placed first in this pass wins: entries not yet refreshed are still marked as over and don't
    // count, and hidden ones take no room.
    const QRectF area = shown->label.area();
    const bool liesOnNeighbours = std::ranges::any_of(m_countdowns, [&](const Countdown& other) {
        return other.tile != tile && !other.isOver && other.isShown && other.label.area().intersects(area);
    });
    // An army on the building shows the time of the same battle.
    shown->isShown = !text.empty() && !m_map.isFarAway() && !liesOnNeighbours && !hasArmysTime(area);
    shown->label.show(shown->isShown);
}

static constexpr double kWidestText = 300;  // pixels; longer messages and prices are wrapped

/// Moves the middle of a message so far from the window's edge that its text isn't cut.
static double withinWindow(const CityMapView& map, double x)
{
    const double margin = kWidestText / 2 + 20;
    // The margin is 170, so in a window 1000 wide x stays between 170 and 830. In one only 300
    // wide the upper limit would be 130, below the lower one, which `std::clamp` doesn't allow;
    // the inner `max` lifts it to 170.
    return std::clamp(x, margin, std::max(margin, map.width() - margin));
}

void CityLabels::ShowMessage(const std::string& text, IPoint tile)
{
    if (m_message) m_message->remove();  // one message at a time
    // Within the window, and below the counters at its top.
    const QPointF aboveBubble = m_map.bubblePixel(tile) - QPointF(0, 24);
    // Pixels count downwards, so the larger y is the lower place: in a window 800 high, no message
    // starts above 240.
    const QPointF start(withinWindow(m_map, aboveBubble.x()), std::max(aboveBubble.y(), m_map.height() * 0.3));
    // Pinned to the ground rather than to the window, so the message moves with the map when the
    // player scrolls.
    m_message = m_map.pin(m_map.camera().toGround(start));
    const ui::WorldSpaceLabel message(m_message);
    message.SetMaxWidth(kWidestText);
    message.SetText(text);
    message.FloatUp(/*rise=*/50, /*timeUntilFading=*/1s, /*fadeTime=*/3s);
    // Four seconds are the 1 s of waiting plus the 3 s of fading. With the pin as context, the
    // timer is dropped if a newer message has destroyed the pin before then.
    QTimer::singleShot(4s, m_message, &engine::MapPin::remove);
}

static ui::WorldSpaceLabel labelOfCost(engine::MapPin* pin, int commandPoints, const std::string& note = {})
{
    ui::WorldSpaceLabel label(pin);
    label.SetColor("#ffeb04");
    label.SetText("-" + ui::amountWithIcon(Commodities::fakeCommandPoints, commandPoints) +
                  (note.empty() ? "" : "\n" + note));
    return label;
}

void CityLabels::removePrice()
{
    if (m_price) m_price->remove();
}

void CityLabels::ShowPrice(int commandPoints, const std::string& note, IPoint tile)
{
    // Comes before the check of the cost, so that moving on to goods that cost nothing also clears
    // the previous price.
    removePrice();
    if (commandPoints < 1) return;
    const QPointF aboveBubble = m_map.bubblePixel(tile) - QPointF(0, 20);
    // A bare price is short and stays centred over its bubble; only one with a note can be wide
    // enough to need shifting.
    const double x = note.empty() ? aboveBubble.x() : withinWindow(m_map, aboveBubble.x());
    m_price = m_map.pin(m_map.camera().toGround({x, aboveBubble.y()}));
    labelOfCost(m_price, commandPoints, note).SetMaxWidth(kWidestText);
}

void CityLabels::PlayCPCostAnimation(int cost, IPoint tile)
{
    if (cost < 1) return;
    // This pin isn't stored, so several costs can rise at the same time, and each is removed by
    // its own timer.
    engine::MapPin* pin = m_map.pin(worldOf(tile) + QPointF(0, 80));
    labelOfCost(pin, cost).FloatUp();
    QTimer::singleShot(4s, pin, &engine::MapPin::remove);
}
