#include "screens/city/modes/ChooseTargetMode.h"

#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/ArmyTexts.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "screens/city/CityLegions.h"
#include "screens/city/EntitySelectedCanvas.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <QTimer>

#include <algorithm>
#include <cmath>

using namespace Loc::General;

namespace {

const QColor kTarget("#ff5a36");

}

bool ChooseTargetMode::begin()
{
    if (!m_legions.hasTargets()) return false;
    if (auto* ring = m_legions.canvas().find<EntitySelectedCanvas>()) ring->ShouldShow(false);
    CityMapView& map = m_legions.map();
    map.groundShapes().clear();
    for (const EPtr& army : m_legions.targets().attackableEntities)
        mark(m_legions.placeOf(army.entityID()), 1.2, 84, [this, army] { attack(army); });
    for (const Building& building : m_legions.targets().attackableBuildings) {
        const double half = getBuildingSize(building.Type()) / 2.;
        mark(worldOf(building.X() + half - .5, building.Y() + half - .5) + QPointF(0, kTileHeight / 2), half * 1.5,
             44 * half, [this, building] { attack(building); });
    }
    map.update();
    return true;
}

/// A ring around him on the ground, and over him a button for whoever doesn't tap himself.
void ChooseTargetMode::mark(QPointF middle, double radius, double height, std::function<void()> attack)
{
    CityMapView& map = m_legions.map();
    const float wide = float(radius * kTileWidth / std::sqrt(2.));
    const auto lay = [&](float size, engine::Shape shape, quint32 colour) {
        map.groundShapes().flat(QVector3D(middle), {wide * size, 0, 0}, {0, wide * size / 2, 0}, shape, colour);
    };
    lay(1.5f, engine::Shape::Puff, engine::tint(kTarget, .75, .5));
    lay(1, engine::ring(.07), engine::tint(QColor("#ffe0a0"), .95));
    lay(1.05f, engine::ring(.04), engine::tint(kTarget, 1));
    engine::MapPin* pin = m_marks.emplace_back(map.pin(middle + QPointF(0, height)));
    const ui::Item medal = m_legions.canvas().make("MapMedal", pin);
    constexpr int size = 84;
    medal.set("objectName", "target");
    medal.set("sprite", "IcnMilitary");
    medal.set("face", QColor(ui::kClay));
    medal.set("size", size);
    medal.set("y", -size);
    medal.punch(.2, .5);
    // The button ends with the choice, so the choice is made after the tap.
    ui::Button(medal).onClick([this, attack = std::move(attack)] { QTimer::singleShot(0, this, attack); });
}

void ChooseTargetMode::end()
{
    for (engine::MapPin* pin : m_marks) delete pin;
    m_marks.clear();
    m_legions.map().groundShapes().clear();
    m_legions.map().update();
}

bool ChooseTargetMode::tap(QPointF pixel)
{
    const AttackableItems& targets = m_legions.targets();
    const int tapped = m_legions.armyAt(pixel);
    const auto army = std::ranges::find(targets.attackableEntities, tapped, &EPtr::entityID);
    if (tapped && army != targets.attackableEntities.end()) return attack(EPtr(*army)), true;
    if (const auto building = m_legions.targetAt(pixel)) return attack(*building), true;
    return m_legions.RemoveCharacterControls(), true;
}

/// The legion's ring comes back.
void ChooseTargetMode::stepBack() { m_legions.OpenLegionMarkerSelectOptions(m_legions.selectedEntity()); }

/// A legion that is attacked strikes at its attacker, and at nobody else.
bool ChooseTargetMode::tellOfBattle() const
{
    const Legion* own = m_legions.selectedLegion();
    const DateTime now = m_legions.client().serverClock.getCurrentSystemTime();
    if (!own || canDoAnything(*own, now)) return false;
    ui::ShowError(m_legions.canvas(), GetLegionBattleLockTimeErrorString(own->battleLockTimeout, now));
    return true;
}

void ChooseTargetMode::attack(const Building& building)
{
    const Legion* legion = m_legions.selectedLegion();
    const int legionID = legion ? legion->legionID : 0;
    const bool isHeld = tellOfBattle();
    m_legions.RemoveCharacterControls();
    if (legionID && !isHeld)
        m_legions.client().battles.PreBattle(m_legions.shard()->ShardID, legionID, building.X(), building.Y(),
                                             ClientBattles::Target::Building);
}

void ChooseTargetMode::attack(const EPtr& army)
{
    const Shard* shard = m_legions.shard();
    const Legion* legion = m_legions.selectedLegion();
    if (!shard || !legion) return m_legions.RemoveCharacterControls();
    const int legionID = legion->legionID;
    const int64_t rest =
        (legion->battleAttackCooldown.ticks - m_legions.client().serverClock.getCurrentSystemTime().ticks) /
        DateTime::ticksPerSecond;
    const bool strikesBack =
        army.E1_Type() == entityType::LegionMarker && isPvPBattle(*shard, army.E4_LegionOrArmyID(), legionID);
    const int64_t locked = strikesBack ? 0 : army.E1_BattleLockedClock() * 10;
    const bool isHeld = !strikesBack && tellOfBattle();
    m_legions.RemoveCharacterControls();
    if (isHeld) return;
    if (rest > 0)
        return ui::ShowError(m_legions.canvas(), fill(key_CooldownFromBattle(), {FormatTimeFromSeconds(rest)}));
    if (locked > 0)
        return ui::ShowError(m_legions.canvas(), fill(key_AttackerCooldown(), {FormatTimeFromSeconds(locked)}));
    const IPoint at = tileOf(army);
    m_legions.client().battles.PreBattle(shard->ShardID, legionID, at.x, at.y, ClientBattles::Target::Entity);
}
