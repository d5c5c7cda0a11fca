/*
 * Lets the player choose what the selected legion attacks, by marking each target on the map and
 * waiting for a tap. refresh() turns the list of attackable armies and buildings into marks, and
 * spread() keeps their buttons apart whenever the camera moves. A tap on a button or on the target
 * itself ends in one of the two attack() methods, which check for refusals, end the selection and
 * then ask for the battle. What depends on the selection has to be read before it ends, as the
 * selected legion and the list of targets go with it.
 */
#include "screens/city/modes/ChooseTargetMode.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/battle/ClientBattles.h"
#include "client/city/build/BuildingRing.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityLegions.h"
#include "screens/city/EntitySelectedCanvas.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/MapGround.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <utility>

using namespace Loc::General;

namespace {

const QColor kTarget("#ff5a36");
constexpr int kMedalSize = 84;  // of the round button over a target, in pixels

/// Returns true, and tells the player, when the time for attacking this city is over: its buildings and legions are
/// safe from then on.
bool warnIfTooLate(CityLegions& legions)
{
    // Without a city or a selected legion there is nothing to warn about, so the result is false
    // and no message appears.
    const Client& client = legions.client();
    const Shard* shard = legions.shard();
    const Legion* legion = legions.selectedLegion();
    if (!shard || !legion || !isTimeToAttackOver(*legion, *shard, client.gameTick.getCurrentGameTick())) return false;
    ui::ShowError(legions.canvas(), Loc::Battles::key_YouHesitatedTooLong());
    return true;
}

}

// Returns false when there is nothing to attack, before anything has been hidden or connected. The
// buttons are placed in pixels, so each move of the camera has to spread them anew.
bool ChooseTargetMode::begin()
{
    if (!m_legions.hasTargets()) return false;
    if (auto* ring = m_legions.canvas().find<EntitySelectedCanvas>()) ring->ShouldShow(false);
    connect(&m_legions.map(), &CityMapView::cameraMoved, this, [this] { spread(); });
    refresh();
    return true;
}

void ChooseTargetMode::refresh()
{
    // The last target may leave while the player is still choosing. The legion's own ring then
    // opens again instead of a choice without any targets.
    if (!m_legions.hasTargets()) return stepBack();
    std::vector<Target> targets;
    // The action keeps its own copy of the army, because the list it comes from is cleared during
    // an attack.
    for (const EPtr& army : m_legions.targets().attackableEntities)
        targets.push_back({.middle = middleOfGround(tileOf(army)), .radius = 1.2, .height = 84, .attack = [this, army] {
                               attack(army);
                           }});
    for (const Building& building : m_legions.targets().attackableBuildings) {
        const int size = getBuildingSize(building.Type());
        // Ring and button grow with the building: a size of 2 gives a radius of 1.5 tiles and a
        // height of 44, a size of 3 gives 2.25 and 66.
        const double halfSize = size / 2.0;
        targets.push_back({.middle = middleOfGround(tileOf(building), size),
                           .radius = halfSize * 1.5,
                           .height = 44 * halfSize,
                           .attack = [this, building] { attack(building); },
                           .name = nameShown(building, *m_legions.shard())});
    }
    // Compares only the places, in their order. If they are the same, the marks stay, as
    // rebuilding them with each update of the city would replay the punch of each button.
    const bool areUnchanged =
        std::ranges::equal(targets, m_marks, {}, &Target::middle, [](const Mark& mark) { return mark.target.middle; });
    if (areUnchanged) return;
    clear();
    for (const Target& target : targets) mark(target);
    // Runs after all marks exist, because each button has to be compared with the others.
    spread();
    m_legions.map().update();
}

/// Marks a target with a ring on the ground and a button above it.
void ChooseTargetMode::mark(const Target& target)
{
    CityMapView& map = m_legions.map();
    engine::MapLayer& ground = map.groundShapes();
    // A soft glow reaches half a radius beyond the ring, and a thin line in the target's colour
    // runs just outside the pale one. For an army with radius 1.2 these lie at 1.8, 1.26 and 1.2
    // tiles.
    addCircle(ground, target.middle, 1.5 * target.radius, engine::Shape::Puff, engine::tint(kTarget, 0.75, 0.5));
    addCircle(ground, target.middle, target.radius, engine::ring(0.07), engine::tint("#ffe0a0", 0.95));
    addCircle(ground, target.middle, 1.05 * target.radius, engine::ring(0.04), engine::tint(kTarget, 1));
    engine::MapPin* pin = map.pin(target.middle + QPointF(0, target.height));
    const ui::Item medal = m_legions.makeMedal(pin, "target", "IcnMilitary", ui::kClay, kMedalSize, target.attack);
    // Lifts the button by its own height, so that it stands on the pin rather than hanging from
    // it.
    medal.set("y", -kMedalSize);
    medal.punch(0.2, 0.5s);
    ui::Button(medal).setHint(target.name);
    m_marks.push_back({target, pin, medal});
}

/// Moves buttons apart that would cover each other when the camera is far away.
void ChooseTargetMode::spread()
{
    std::vector<std::pair<QPointF, ui::Item>> medals;
    for (const auto& [target, pin, medal] : m_marks)
        medals.emplace_back(m_legions.map().camera().toScreen(target.middle + QPointF(0, target.height)), medal);
    // From left to right, so that a button only ever has to move to the right, away from those
    // already placed.
    std::ranges::sort(medals, {}, [](const auto& medal) { return medal.first.x(); });
    std::vector<QRectF> areas;
    for (const auto& [foot, medal] : medals) {
        const double width = kMedalSize * medal.value("scale").toDouble();
        QRectF& area = areas.emplace_back(foot.x() - width / 2, foot.y() - width, width, width);
        // For example, two full-sized buttons stand at x = 100 and x = 150 at the same height. The
        // first covers 58 to 142 and the second 108 to 192, so the second moves to 142 to 226. Its
        // x becomes 184 - 150 - 42 = -8 instead of the -42 of a centred button. Areas that merely
        // touch don't count as overlapping.
        for (const QRectF& neighbour : areas)
            if (&neighbour != &area && area.intersects(neighbour)) area.moveLeft(neighbour.right());  // to its right
        medal.set("x", area.center().x() - foot.x() - kMedalSize / 2.0);
    }
}

void ChooseTargetMode::clear()
{
    for (const Mark& mark : m_marks) mark.pin->remove();
    m_marks.clear();
    // This empties the whole layer, so shapes that anything else had drawn there would vanish,
    // too.
    m_legions.map().groundShapes().clear();
    m_legions.map().update();
}

void ChooseTargetMode::end() { clear(); }

// Uses up every tap, whatever it hits, so none reaches the map as an ordinary selection. Armies
// are tried before buildings, so an army standing in front of a building is attacked first.
bool ChooseTargetMode::tap(QPointF pixel)
{
    const AttackableItems& targets = m_legions.targets();
    const int tapped = m_legions.armyAt(pixel);
    const auto* army = findIn(targets.attackableEntities, tapped, &EPtr::entityID);
    // An army may be under the finger without being a target, so it must also be in the list.
    if (tapped && army) {
        attack(EPtr(*army));  // a copy, as attacking clears the list of targets
        return true;
    }
    if (const auto building = m_legions.targetAt(pixel)) {
        attack(*building);
        return true;
    }
    if (m_legions.client().guide().isRunning()) {  // the guide has just asked for an attack
        m_legions.client().guide().refuse();
        return true;
    }
    if (m_legions.isOutOfReach(pixel)) {
        m_legions.client().showError(ErrorCodes::ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET, {});
        stepBack();
        return true;  // the legion's ring is open, so that it can be sent closer
    }
    // The tap hit nothing of interest, so the whole selection ends.
    m_legions.RemoveCharacterControls();
    return true;
}

/// Opens the legion's ring again.
void ChooseTargetMode::stepBack() { m_legions.OpenLegionMarkerSelectOptions(m_legions.selectedEntity()); }

void ChooseTargetMode::attack(const Building& building)
{
    const Legion* legion = m_legions.selectedLegion();
    const int legionID = legion ? legion->legionID : 0;
    // The second check runs only if the first hasn't refused, so the player sees one message at
    // most. The time limit matters here only for buildings with a fort.
    const bool isRefused = EntitySelectedCanvas::ShouldAndTryToDisplayFortErrorMessage(m_legions) ||
                           (hasFort(building.Type()) && warnIfTooLate(m_legions));
    m_legions.RemoveCharacterControls();  // ends the selection, which had to be read before
    // An ID of 0 means that no legion was selected, and then no battle is asked for.
    if (legionID && !isRefused)
        m_legions.client().battles.PreBattle(m_legions.shard()->ShardID, legionID, tileOf(building),
                                             ClientBattles::Target::Building);
}

void ChooseTargetMode::attack(const EPtr& army)
{
    const Shard* shard = m_legions.shard();
    const Legion* legion = m_legions.selectedLegion();
    if (!shard || !legion) return m_legions.RemoveCharacterControls();
    // ID and cooldown are copied, as the legion is no longer used once the selection has ended.
    const int legionID = legion->legionID;
    const DateTime cooldownEnd = legion->battleAttackCooldown;
    // Whether the army has attacked this legion. If so, only the legion's cooldown can delay its answer.
    const bool strikesBack = isPvPBattle(*shard, markedLegionID(army), legionID);
    const std::string wait = strikesBack ? "" : m_legions.explainWaitForAttack(army);
    // An army that already fights this legion may be answered without regard to the fort, the time
    // limit or the usual wait.
    const bool isRefused = !strikesBack && (EntitySelectedCanvas::ShouldAndTryToDisplayFortErrorMessage(m_legions) ||
                                            (isLegion(army) && warnIfTooLate(m_legions)));
    m_legions.RemoveCharacterControls();  // ends the selection, which had to be read before
    if (isRefused) return;
    // The cooldown holds even when striking back, and it is named before any other wait. A legion
    // whose cooldown ends at this very moment may attack.
    if (const DateTime now = m_legions.client().serverClock.getCurrentSystemTime(); cooldownEnd > now)
        return ui::ShowError(m_legions.canvas(), fill(key_CooldownFromBattle(), {timeUntil(cooldownEnd, now)}));
    if (!wait.empty()) return ui::ShowError(m_legions.canvas(), wait);
    const IPoint tile = tileOf(army);
    m_legions.client().battles.PreBattle(shard->ShardID, legionID, tile, ClientBattles::Target::Entity);
}
