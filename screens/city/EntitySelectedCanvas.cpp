/*
 * Shows a ring of buttons and a banner at a selected army and keeps them up to date while it
 * moves. Init() chooses between the menu of the player's own legion and that of another army, then
 * ties the ring to the map's frames and to changes of the city and the legions. The own menu can
 * be swapped for a second one with orders to move, and back again. Entities and legions are looked
 * up by ID or through CityLegions at each use, because they can change or vanish while the ring is
 * open. Buttons are addressed by the number of their function.
 */
#include "screens/city/EntitySelectedCanvas.h"

#include "base/SetIfDifferent.h"
#include "battle/forts/Forts.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/battle/ClientBattles.h"
#include "client/city/HomeBarracks.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/ArmyTexts.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityLegions.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/modes/ChooseTargetMode.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/LegionOrders.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Army.h"
#include "ui/ways/Fort.h"

using namespace Loc::General;
using enum ui::LegionPanelFunctions;

namespace {

constexpr double kDistance = 170;  // from the army to its buttons, in units of the canvas

ui::OrderLook lookOf(ui::LegionPanelFunctions function)
{
    using namespace Loc::Tooltips;
    switch (function) {
    case attack:
        return {"IcnMilitary", key_LegionUIAttackTargetSuburbTitle, key_LegionUIAttackTargetSuburbBody, ui::kClay};
    case goHome: return ui::orders::kGoHome;
    case goToEmpireMap: return {"IcnMap", key_LegionUISendtoMapTitle, key_LegionUISendtoMapBody};
    case fort: return ui::orders::kFort;
    case attackWithCityGuard:
        return {"IcnSingleSword", key_SuburbBarbAttackCityWatchTitle, key_SuburbBarbAttackCityWatchBody, ui::kClay};
    case legion: return ui::orders::kCohorts;
    case move: return ui::orders::kMove;
    case mainMenu: break;
    }
    return ui::orders::kBack;
}

}

void EntitySelectedCanvas::Init(CityLegions& legions, int entityID)
{
    m_legions = &legions;
    m_entityID = entityID;
    SetupBanner();
    // The selection decides which menu comes up, not the owner of the entity, so a legion of the
    // player must be selected before Init() is called.
    if (legions.selectedLegion()) SetupOwnEntity();
    else SetupOtherEntity();
    connect(&CityMap::of(canvas)->view(), &CityMapView::frame, this, [this] { follow(); });
    onChange({Topic::City, Topic::Legions}, [this] {
        // While the orders to move are shown there is no attack button, so it must not be touched
        // then.
        showNeeds();
        // The reason can change while the legion can't attack, for example when its time is over.
        if (m_hasAttackButton) m_ring.SetRadialButtonInteractability(toInt(attack), whyNoAttack());
    });
    onChange({Topic::Legions}, [this] { SetupBanner(); });  // the owner's name may have arrived
    onClose([this] {
        if (!m_isDismissed) m_legions->RemoveCharacterControls();
    });
    follow();
}

void EntitySelectedCanvas::ShouldShow(bool isShown)
{
    // Callers may repeat the same value; the panel is shown or hidden only when it changes.
    if (!setIfDifferent(m_isShown, isShown)) return;
    if (isShown) UnHidePanel();
    else HidePanel();
}

void EntitySelectedCanvas::dismiss()
{
    // Set before the panel starts to fade, so that the close handler from Init() finds it and
    // doesn't end the selection a second time.
    m_isDismissed = true;
    FadeAwayAndDestroyPanel();
}

void EntitySelectedCanvas::follow()
{
    CityMapView& map = CityMap::of(canvas)->view();
    m_ring.setPlace(root.get()->mapFromItem(&map, m_legions->placeOnScreen(m_entityID)));
    // The question is asked each frame, but the button is set only when the answer flips. A new
    // reason for the same "no" is left to the handler in Init().
    if (m_hasAttackButton && setIfDifferent(m_canAttack, canAttack()))
        m_ring.SetRadialButtonInteractability(toInt(attack), whyNoAttack());
}

// ---- The banner

void EntitySelectedCanvas::SetupBanner()
{
    const auto entity = client.shards.entity(m_entityID);
    if (!entity) return;
    if (const Legion* legion = m_legions->selectedLegion()) m_banner.showOwn(client, *legion);
    if (client.guide().isPresent()) m_banner.hide();  // the guide stands there
    if (isLegion(*entity)) return SetLegionUserName();
    if (entity->E1_FromInvasionsAndSuburb() == 0) return m_banner.SetHeadingText(key_Barbarian());
    // For an army that is no legion, E4_LegionOrArmyID is read as the ID of a battle map, from
    // which the kind of enemy follows. Legions must therefore have been sorted out above.
    const auto enemy = battle::SBattleMapDefinitions::GetEmpireEnemyTypeFromMapID(entity->E4_LegionOrArmyID());
    m_banner.SetHeadingText(nameOfAttack(enemy, !entity->E1_FromInvasionNotRaid()));
}

/// Shows the owner's name. An unknown one is requested from the server.
void EntitySelectedCanvas::SetLegionUserName()
{
    const Shard* shard = client.shards.playingShard();
    const auto entity = client.shards.entity(m_entityID);
    if (!entity) return;
    const Legion* legion = m_legions->selectedLegion();
    const std::string name =
        legion ? client.user.m_userName : client.user.names.getLegionUserName(markedLegionID(*entity), shard->ShardID);
    // Until the name is known, a general heading stands in. SetupBanner() runs again when the
    // legions change and then replaces it.
    if (name.empty()) return m_banner.SetHeadingText(key_OtherPlayersLegion());
    // Escaped, so that signs of markup in a player's name are shown and not interpreted.
    m_banner.SetHeadingText(escaped(name));
    if (legion) return;
    const int64_t userID = client.user.names.getUserIDFromUserName(name);
    if (userID > 0) m_banner.showLeader(canvas, userID);
}

// ---- The buttons

void EntitySelectedCanvas::AddRadialButton(ui::LegionPanelFunctions function, Action action, const std::string& refusal)
{
    const ui::OrderLook look = lookOf(function);
    // The number of the function is the key by which follow() and showNeeds() reach the button
    // later. An empty refusal leaves the button enabled.
    m_ring.add({.function = toInt(function),
                .sprite = look.sprite,
                .title = look.title(),
                .body = look.body(),
                .action = std::move(action),
                .nonInteractableMsg = refusal,
                .face = look.face});
}

/// Shows the buttons above the army, always at the same places.
void EntitySelectedCanvas::SetupButtons()
{
    // A full menu of move, fort, legion and attack takes entry 4 and spans 150 degrees; the city
    // watch's single button takes entry 1 and spans none. A menu of five would need a further
    // entry.
    m_ring.showArc(kDistance, {0, 0, 70, 110, 150});  // [n] = degrees between the first and the last of n buttons
}

void EntitySelectedCanvas::SetupOwnEntity()
{
    // The back button of the orders to move leads here too, so the ring may still hold that menu.
    m_ring.ClearAll();
    m_hasAttackButton = true;
    const int legionID = m_legions->selectedLegion()->legionID;
    // The "fort error message" is about a battle that still holds the legion, not about its fort.
    AddRadialButton(move, [this] {
        if (!ShouldAndTryToDisplayFortErrorMessage(*m_legions)) SetupMove();
    });
    // Without a way to the fort there is no button for it. The same goes for the barracks below,
    // so this menu has two to four buttons.
    if (canvas.to<ui::ways::Fort>().OpenLegionFortSetup)
        AddRadialButton(fort, [this, legionID] {
            if (ShouldAndTryToDisplayFortErrorMessage(*m_legions)) return;
            const auto& openFort = canvas.to<ui::ways::Fort>().OpenLegionFortSetup;
            m_legions->RemoveCharacterControls();  // also closes this ring
            openFort(legionID);
        });
    if (canvas.to<ui::ways::Army>().OpenBarracks)
        AddRadialButton(legion, [this, legionID] {
            // As with the fort, the way is looked up first, then the ring closes, and only then
            // does the next panel open.
            const auto& openBarracks = canvas.to<ui::ways::Army>().OpenBarracks;
            m_legions->RemoveCharacterControls();
            openBarracks(legionID);
        });
    // Must agree with the state in which the button is added below, or follow() would miss the
    // next flip.
    m_canAttack = canAttack();
    AddRadialButton(
        attack, [this] { chooseTarget(); }, whyNoAttack());
    SetupButtons();
    showNeeds();
}

bool EntitySelectedCanvas::canAttack() const
{
    const Legion* legion = m_legions->selectedLegion();
    const bool isInLesson = client.guide().isRunning();  // without troops, the guide leads to the barracks
    // Missing troops are overlooked only during a lesson; a target is needed in either case.
    return legion && (hasTroops(*legion) || isInLesson) && m_legions->hasTargets();
}

/// Explains why the legion can't attack anything; empty if it can.
std::string EntitySelectedCanvas::whyNoAttack() const
{
    if (canAttack()) return {};
    const Shard* shard = client.shards.playingShard();
    const auto entity = client.shards.entity(m_entityID);
    const Legion* legion = m_legions->selectedLegion();
    if (!shard || !entity || !legion) return {};
    // The first reason that holds is shown: first what the legion itself lacks, then the time, and
    // last the place. A legion without troops that also has no enemy near is thus told about its
    // troops.
    if (!hasTroops(*legion)) return explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY);
    if (isTimeToAttackOver(*legion, *shard, client.gameTick.getCurrentGameTick()))
        return Loc::Battles::key_CityStrikesBack();
    return m_legions->isAtHutOfOthers(m_entityID, tileOf(*entity)) ? Loc::Error::key_HutOfOthers()
                                                                   : Loc::Error::key_NoEnemyNearLegion();
}

/// Shows whether the legion's fort needs repair, the progress of a repair, and how many places for cohorts are empty.
void EntitySelectedCanvas::showNeeds() const
{
    const Legion* ownLegion = m_legions->selectedLegion();
    if (!ownLegion) return;
    // The empty text replaces an earlier "!" once the fort no longer needs repair.
    m_ring.setBubble(toInt(fort), battle::needsRepair(*ownLegion) ? "!" : "");
    m_ring.SetFillAmount(toInt(fort), battle::repairProgress(*ownLegion, client.serverClock.getCurrentSystemTime()));
    ui::showEmptyPlaces(m_ring, toInt(legion), *ownLegion);
}

void EntitySelectedCanvas::chooseTarget()
{
    const Legion* legion = m_legions->selectedLegion();
    if (!legion) return;
    // canAttack() doesn't ask for this, so the button can be enabled for such a legion; the tap
    // then explains what to do.
    if (!isAlive(*legion)) return ui::ShowError(canvas, key_RepairFortToAttack());
    canvas.modes.begin<ChooseTargetMode>(*m_legions);
}

void EntitySelectedCanvas::SetupOtherEntity()
{
    const Shard* shard = client.shards.playingShard();
    const auto entity = client.shards.entity(m_entityID);
    const auto slot = client.shards.citizen(client.user.userID);
    if (!entity || !slot) return;
    // An army that is no enemy gets a line in the banner and no buttons at all.
    if (!isEnemyOfCity(*shard, *entity)) return m_banner.SetSubHeadingText(Loc::Battles::key_FriendOfYourCity());

    // Found out once, when the ring is set up. The wait before an attack is a separate matter and
    // is checked when the watch is sent.
    const ErrorCodes refusal = checkCityWatch(*shard, *slot, client.gameTick.getCurrentGameTick());
    AddRadialButton(
        attackWithCityGuard,
        [this, shardID = shard->ShardID, tile = tileOf(*entity)] {
            const auto sendWatch = [this, shardID, tile] {
                // Looked up anew, because the question below may have stayed open for a while. If
                // the army is gone there is no wait to explain, and the request names the tile
                // where it stood when the ring was set up.
                const auto army = client.shards.entity(m_entityID);
                const std::string refusal = army ? m_legions->explainWaitForAttack(*army) : "";
                if (!refusal.empty()) return ui::ShowError(canvas, refusal);
                m_legions->RemoveCharacterControls();
                client.battles.PreBattleCityWatch(shardID, tile, ClientBattles::Target::Entity);
            };
            const Legion* legion = m_legions->findLegionAgainst(m_entityID);
            // With no legion at hand there is nothing to choose, so the watch is sent without a
            // question.
            if (!legion) return sendWatch();
            // The marker's ID is copied because the answer may come when the pointer to the legion
            // is no longer valid.
            const auto chooseLegion = [this, marker = legion->currentShardEntityID] {
                // The legion has to be selected first, since chooseTarget() works on the selected
                // legion and returns at once when there is none.
                m_legions->OpenLegionMarkerSelectOptions(marker);
                canvas.find<EntitySelectedCanvas>()->chooseTarget();  // the legion's ring
            };
            ui::CreateQuestionPanel(*this, {.message = Loc::Battles::key_LegionOrCityWatch(),
                                            .answers = {{GetLegionName(legion->legionNameID), chooseLegion},
                                                        {key_CityGuard(), sendWatch}}});
        },
        refusal == kAccepted ? "" : explainRefusal(refusal));
    SetupButtons();
}

void EntitySelectedCanvas::SetupMove()
{
    const Shard* shard = client.shards.playingShard();
    const auto entity = client.shards.entity(m_entityID);
    const Legion* ownLegion = m_legions->selectedLegion();
    if (!entity || !ownLegion) return;
    const bool isAtHome = IsLegionEPTRAtHomeBuilding(*shard, *entity);

    m_ring.ClearAll();
    // Keeps follow() and the handler in Init() from setting a button that was just cleared.
    // SetupOwnEntity() turns it on again.
    m_hasAttackButton = false;
    AddRadialButton(mainMenu, [this] { SetupOwnEntity(); });
    AddRadialButton(
        goHome, [this, id = ownLegion->legionID] { ui::BringLegionHome(*this, id); },
        isAtHome ? Loc::Error::key_LegionIsAtHome() : ui::whyNotToBarracks(canvas, *ownLegion));

    // When this fails, the menu has just two buttons, back and home.
    if (client.scenes.canOpen(SceneKind::Empire) && !ShardIdentifier::isFeedInShard(shard->ShardID)) {
        AddRadialButton(
            goToEmpireMap,
            [this] {
                const auto leave = [this] {
                    // The legion is ordered to leave while it is still selected; only then are its
                    // controls removed.
                    m_legions->leaveCity(m_entityID);
                    m_legions->RemoveCharacterControls();
                };
                // Asked again at the tap, because the selection may have ended since the button
                // was added.
                if (const Legion* legion = m_legions->selectedLegion())
                    ui::askBeforeLeaving(*this, *legion, key_ConfirmMoveLegionToEmpireMap(),
                                         Loc::Tooltips::key_LegionUISendtoMapTitle(), leave);
            },
            ui::whyNotToEmpireMap(canvas, *ownLegion));
    }
    SetupButtons();
}

bool EntitySelectedCanvas::ShouldAndTryToDisplayFortErrorMessage(CityLegions& legions)
{
    // Client and canvas come from the legions rather than from a panel, so this also works when no
    // ring is open.
    const Legion* legion = legions.selectedLegion();
    const DateTime now = legions.client().serverClock.getCurrentSystemTime();
    // The lock is compared with the present time at each call, so it ends by itself and needs no
    // reset.
    if (!legion || !isLockedInBattle(*legion, now)) return false;
    ui::ShowError(legions.canvas(), GetLegionBattleLockTimeErrorString(legion->battleLockTimeout, now));
    return true;
}
