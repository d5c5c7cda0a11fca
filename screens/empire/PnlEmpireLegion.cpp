/*
 * Runs the ring of buttons around one mover on the empire map, from its banner to the orders sent
 * to the server. The panel keeps just the mover's ID and looks the mover up again whenever it is
 * needed, as it can vanish at any news. SetupButtons chooses the buttons by owner, kind and
 * movement, and stores the Situation they were built for; refresh compares that with a new one to
 * decide whether to rebuild. The banner must be set before the buttons, since some of these
 * replace its subheading. Orders to march pass through march, whichever way they were chosen.
 */
#include "screens/empire/PnlEmpireLegion.h"

#include "battle/forts/Forts.h"
#include "client/Act.h"
#include "client/Things.h"
#include "client/battle/CityAttackChoice.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/MovementRules.h"
#include "client/empire/PlacesInDanger.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/ArmyTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/Collectors.h"
#include "model/actions/LegionOrders.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/MarchQuestion.h"
#include "screens/empire/PlacePage.h"
#include "screens/empire/PnlSelectEntryPoint.h"
#include "screens/empire/modes/ChoosePlaceMode.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/IconNames.h"
#include "ui/LegionOrders.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Army.h"
#include "ui/ways/Fort.h"

using namespace Loc::General;
using Order = ui::EmpireLegionPanelFunctions;

namespace {

/// Returns the player's legion if this is one, otherwise nullptr.
const Legion* ownLegion(const Client& client, const std::optional<MoveableSpriteData>& mover)
{
    // An empty mover is caught first. Legions of other players give nullptr too, as the search
    // covers the player's own data, so callers also use this as the test for ownership.
    return mover && mover->isLegion() ? findLegion(client.user, mover->objectID) : nullptr;
}

ui::OrderLook lookOf(Order order)
{
    using namespace Loc::Tooltips;
    // Orders without a case of their own, such as mainMenu, get the look of the back button.
    switch (order) {
    case Order::move: return ui::orders::kMove;
    case Order::fort: return ui::orders::kFort;
    case Order::legion: return ui::orders::kCohorts;
    case Order::goHome: return ui::orders::kGoHome;
    case Order::attackCity:
        return {"IcnSingleSword", key_TargetUIAttackLocationButtonTitle, key_TargetUIAttackLocationButtonBody,
                ui::kClay};
    case Order::attack:
        return {"IcnMilitary", key_LegionUIAttackTargetMapTitle, key_LegionUIAttackTargetMapBody, ui::kClay};
    case Order::setTarget: return {"IcnLegs", key_LegionUIMarchTitle, key_LegionUIMarchBody, ui::kLaurel};
    case Order::enterCity: return {"IcnCityview", key_LegionUIEnterLocationTitle, key_LegionUIEnterLocationBody};
    case Order::cancelMove:
        return {"IcnCancelMove2", key_LegionUICancelMoveTitle, key_LegionUICancelMoveBody, ui::kClay};
    default: return ui::orders::kBack;
    }
}

/// Returns how long a battle keeps the legion from following orders; empty if it can follow them.
std::string whyNoOrders(const Legion& legion, DateTime now)
{
    // The text contains the time left, so it changes while the lock lasts. As it is part of the
    // Situation, the ring is then rebuilt with the new time.
    return isLockedInBattle(legion, now) ? GetLegionBattleLockTimeErrorString(legion.battleLockTimeout, now) : "";
}

}

void PnlEmpireLegion::Init(int64_t moverID)
{
    m_moverID = moverID;
    if (const auto mover = findMover()) {
        SetupBanner(*mover);
        focusHome(*mover);
        if (mover->isBarbarian()) refreshTargetTimers(client, mover->endShardID, lifetime);
    }
    // This also runs when the mover was not found: SetupButtons then closes the panel.
    SetupButtons();
    if (EmpireMap* map = EmpireMap::of(canvas)) connect(map, &EmpireMap::moved, this, [this] { followMover(); });
    onChange({Topic::Empire, Topic::Legions, Topic::Explorers}, [this] { refresh(); });
    // The choice of a goal ends when the ring closes.
    onClose([&canvas = canvas] {
        if (const auto* choice = canvas.modes.as<ChoosePlaceMode>()) canvas.modes.end(choice);
    });
    // The ring gets its first place here; later the map's `moved` signal keeps it beside the
    // mover.
    followMover();
}

/// Selects the legion's home city, as the next orders concern it.
void PnlEmpireLegion::focusHome(const MoveableSpriteData& mover) const
{
    const Legion* legion = ownLegion(client, mover);
    // A legion's home may no longer be one of the player's cities, so this is checked before the
    // switch.
    if (legion && legion->homeShard != client.game.PlayingShardID && client.user.cities.isUserShard(legion->homeShard))
        client.scenes.changeShard(legion->homeShard);
}

/// News arrives every ten seconds. The ring is only rebuilt when its buttons would change, or a waiting time in their
/// texts.
void PnlEmpireLegion::refresh()
{
    // Repairs and empty places aren't part of the Situation, so they are updated even when the
    // ring isn't rebuilt.
    showNeeds();
    if (findSituation() == m_situation) return;
    // SetupButtons overwrites m_situation, so the old state has to be kept for the test of arrival
    // below.
    const bool wasMoving = m_situation.isMoving;
    if (const auto mover = findMover()) SetupBanner(*mover);
    SetupButtons();
    // At the edge of the picture, the main buttons would cover the ring.
    const bool hasArrived = wasMoving && findMover() && !m_situation.isMoving;
    EmpireMap* map = EmpireMap::of(canvas);
    // The map follows the legion to its goal only if `isInSight` is set, so it doesn't jump when
    // the player is looking elsewhere.
    if (hasArrived && map && root.value("isInSight").toBool()) map->follow(m_moverID, m_situation.shardID);
}

/// Shows whether the legion's fort needs repair, the progress of a repair, and how many places for cohorts are empty.
void PnlEmpireLegion::showNeeds() const
{
    // Other movers have neither a fort nor cohorts to show, so the ring is left alone.
    const Legion* legion = ownLegion(client, findMover());
    if (!legion) return;
    m_ring.setBubble(toInt(Order::fort), battle::needsRepair(*legion) ? "!" : "");
    m_ring.SetFillAmount(toInt(Order::fort),
                         battle::repairProgress(*legion, client.serverClock.getCurrentSystemTime()));
    ui::showEmptyPlaces(m_ring, toInt(Order::legion), *legion);
}

PnlEmpireLegion::Situation PnlEmpireLegion::findSituation() const
{
    const auto mover = findMover();
    // The default value differs from that of a mover on the map, so refresh notices the loss and
    // SetupButtons closes the panel.
    if (!mover) return {};
    const Legion* legion = ownLegion(client, mover);
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const Places& places = client.things.places;
    std::string refusal;
    // The refusal depends on the owner: for a mover of someone else it tells why it can't be
    // attacked, for an own legion why it can't take orders. For the player's collectors it stays
    // empty.
    if (mover->userID != client.user.userID) refusal = whyNoAttack(client, *mover);
    else if (legion) refusal = whyNoOrders(*legion, now);
    // Each value here can change a button or its text. A new button that depends on something else
    // needs a field in Situation, or it will go stale. For example, when a first legion of the
    // player arrives beside an enemy, numAttackers goes from 0 to 1 and the march button gives way
    // to the attack button.
    return {.shardID = mover->endShardID,
            .isMoving = mover->isMoving(now),
            .isCancelled = legion && legion->cancelled,
            .numAttackers = findAttackers(client, *mover).size(),
            .refusal = refusal,
            .armies = mover->isBarbarian() ? describeArmies(*mover) : "",
            .departure = mover->isBarbarian() ? describeBarbariansDeparture(places, mover->endShardID, now) : "",
            .isBarred = places.areBarbariansAt(mover->endShardID, now)};
}

/// Returns the selected mover; none when it is no longer on the map.
std::optional<MoveableSpriteData> PnlEmpireLegion::findMover() const { return client.empire.movers.find(m_moverID); }

void PnlEmpireLegion::followMover()
{
    const EmpireMap* map = EmpireMap::of(canvas);
    // Without a position, the ring keeps its last place as long as the mover exists. It closes
    // only when the mover itself is gone.
    if (const auto position = map ? map->travellerOnCanvas(m_moverID) : std::nullopt)
        m_ring.setPlace(root.get()->mapFromScene(*position));
    else if (!isPanelClosing() && !findMover()) FadeAwayAndDestroyPanel();
}

void PnlEmpireLegion::SetupBanner(const MoveableSpriteData& mover)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const std::string owner = client.user.names.getUserName(mover.userID);
    const std::string placeName = client.empire.nameOf(mover.endShardID);
    const bool isMoving = mover.isMoving(now);
    root.set("isMoving", isMoving);
    root.set("arrivalLabel", mover.isReturning() ? key_ReturnsIn() : key_ArrivesIn());
    // The countdown is set only for a moving mover; for one that stands, `isMoving` tells the view
    // that there is no arrival to show.
    if (isMoving) m_time.setUntil(mover.endTime);

    if (mover.isBarbarian()) {
        m_banner.SetHeadingText(nameOfAttack(EmpireEnemyTypes(mover.objectSubType), mover.isRaidNotInvasion));
        m_banner.ShouldShowCountAndRightIcon("tokenBarbarians", describeArmies(mover));
        // On the map, names and figures can lie so close that the place isn't clear.
        m_banner.SetSubHeadingText(placeName);
        return;
    }
    // The subtype of a trade shipment tells its direction: from a node to a city is an import,
    // anything else an export. It is used only together with isShip, as other movers give the
    // subtype another meaning.
    const bool isShip = mover.objectType == MMVO::TRADESHIPMENT;
    const bool isImport = mover.objectSubType == toInt(EmpireTradeTypes::FromNodeToCity);
    if (!isShip) m_banner.SetHeadingText(escaped(owner));
    else if (isImport) m_banner.SetHeadingText(Loc::Trade::key_ImportedGoods());
    else m_banner.SetHeadingText(Loc::Trade::key_ExportedGoods());
    if (mover.isLegion()) {
        const std::string march = isMoving ? withColon(key_Marching(), placeName) : "";
        // An own legion gets the fuller banner with its march, if any. Another player's legion
        // shows either its goal while it moves or its name while it stands.
        if (const Legion* legion = findLegion(client.user, mover.objectID)) m_banner.showOwn(client, *legion, march);
        else m_banner.SetSubHeadingText(isMoving ? march : GetLegionName(mover.legionNameID));
    } else {
        m_banner.SetSubHeadingText(placeName);
        const auto goods = Commodities(mover.dataType);
        const int amount = mover.dataValue;  // 0 while collectors are on the way out
        // Collectors on the way out have amount 0 and show the goods without a figure. On the way
        // back, 0 means that they bring nothing, so the goods aren't shown either; with 500, both
        // appear.
        const bool returnsEmpty = mover.isReturning() && amount < 1;
        if (!returnsEmpty) root.set("goodsSprite", ui::GetComIcon(goods));
        if (amount > 0) root.set("goodsAmount", FormatNumberToStringWithCommas(amount));
    }
    if (mover.userID == client.user.userID || mover.userID < 1) return;  // trade ships have no owner
    m_banner.showLeader(canvas, mover.userID);
}

// ---- Orders

void PnlEmpireLegion::AddButton(Order order, Action action, const std::string& refusal, const std::string& body)
{
    const ui::OrderLook look = lookOf(order);
    // An empty refusal leaves the button usable; any other text disables it and explains why.
    m_ring.add({.function = toInt(order),
                .sprite = look.sprite,
                .title = look.title(),
                .body = body.empty() ? look.body() : body,
                .action = std::move(action),
                .nonInteractableMsg = refusal,
                .face = look.face});
}

/// Adds a button to attack an enemy that a legion of the player faces, or else to march there.
void PnlEmpireLegion::offerAttack(const MoveableSpriteData& enemy)
{
    // Movers that can't be fought land in offerMarch as well, which adds nothing unless they are
    // barbarians.
    if (!enemy.isArmy() || findAttackers(client, enemy).empty()) return offerMarch(enemy);
    const Places& places = client.things.places;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const std::string loot = enemy.isBarbarian() ? describeLoot(places, enemy.endShardID, now) : "";
    if (!loot.empty())  // the barbarians have struck and will leave
        m_banner.SetSubHeadingText(client.empire.nameOf(enemy.endShardID) + "\n" +
                                   describeBarbariansDeparture(places, enemy.endShardID, now));
    // The action holds a copy of the enemy, as the reference ends with this call. An empty `loot`
    // makes AddButton fall back to the order's usual explanation.
    AddButton(
        Order::attack, [this, enemy] { attack(client, enemy, m_legionChoice, m_banner); }, whyNoAttack(client, enemy),
        loot);
}

/// Adds a button to march to the goal of barbarians, unless a legion of the player waits for them there.
void PnlEmpireLegion::offerMarch(const MoveableSpriteData& enemy)
{
    EmpireMap* map = EmpireMap::of(canvas);
    // This repeats the test for attackers because SetupButtons also comes here directly, for
    // movers still on their way. If a legion already waits at the goal, no button is added.
    if (!enemy.isBarbarian() || !map || !findAttackers(client, enemy).empty()) return;
    m_banner.SetSubHeadingText(
        client.empire.nameOf(enemy.endShardID) + "\n" +
        adviseOnBarbarians(client.things.places, enemy.endShardID, client.serverClock.getCurrentSystemTime()));
    // The legion of the selected city is the one to be sent, so the button is disabled if that
    // city has none.
    AddButton(
        Order::setTarget, [map, target = enemy.endShardID] { map->sendLegion(target); },
        legionOfSelectedCity(client) ? "" : Loc::EmpireMap::key_CityHasNoLegion(), Loc::Tooltips::key_MarchHereBody());
}

void PnlEmpireLegion::layButtons()
{
    // Orders and goals each add up to four buttons, which is the last entry of the list. A fifth
    // button would need another angle. Three buttons share 84 degrees, twice the 42 degrees of two
    // buttons, so the gaps stay equal.
    constexpr double kDistance = 150;  // from the mover
    // The arc's angles in degrees for 0, 1, 2, 3 and 4 buttons.
    m_ring.showArc(kDistance, {0, 0, 42, 84, 174});
}

void PnlEmpireLegion::SetupButtons()
{
    if (isPanelClosing()) return;
    // The Situation is stored before the buttons are built, so that the next refresh compares with
    // what the ring shows. This also holds for the first call from Init.
    m_situation = findSituation();
    m_ring.renew();
    const auto mover = findMover();
    if (!mover) return FadeAwayAndDestroyPanel();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // From here on, movers of others are done: below this block the mover belongs to the player.
    if (mover->userID != client.user.userID) {
        if (mover->isMoving(now)) offerMarch(*mover);
        else offerAttack(*mover);
        return layButtons();
    }

    // Collectors can be turned back only on the way out. Once they are returning, they get no
    // button.
    if (mover->objectType == MMVO::EXPLORER && !mover->isReturning())
        AddButton(
            Order::cancelMove,
            [this, id = mover->objectID] {
                askToTurnBack(Loc::EmpireMap::key_ConfirmCollectorsBack(),
                              [this, id] { client.act<CancelExplorers>({.explorerID = id}); });
            },
            {}, Loc::EmpireMap::key_CollectorsTurnBack());
    const Legion* legion = ownLegion(client, mover);
    // The player's collectors and ships end here, with the cancel button above or with none.
    if (!legion) return layButtons();
    if (mover->isMoving(now)) {
        // A legion on the march takes no order but the call back, and none at all once it has been
        // called back.
        if (!legion->cancelled)
            AddButton(Order::cancelMove, [this, id = mover->objectID, start = mover->startTime] {
                // The time is worked out when the button is tapped, not when it is built. A legion
                // that set out 20 minutes ago is shown 20 minutes as the time that would be lost.
                const std::string time = timeUntil(client.serverClock.getCurrentSystemTime(), start);
                askToTurnBack(fill(Loc::EmpireMap::key_ConfirmCallBack(), {time}),
                              [this, id] { client.act<CancelMoveLegion>({.legionID = id}); });
            });
        return layButtons();
    }
    offerOrders(*legion);
    layButtons();
}

/// Asks before turning back, as the time already spent is lost.
void PnlEmpireLegion::askToTurnBack(const std::string& question, const Action& turnBack)
{
    // `turnBack` is copied, because the question is answered after this method has returned.
    const auto onConfirmed = [this, turnBack] {
        turnBack();
        FadeAwayAndDestroyPanel();
    };
    ui::CreateQuestionPanel(
        *this,
        {.message = question,
         .answers = {{.text = Loc::Tooltips::key_LegionUICancelMoveTitle(), .action = onConfirmed, .isDangerous = true},
                     {key_Cancel()}}});
}

/// Adds the orders of the player's own legion. They are disabled while it is in battle.
void PnlEmpireLegion::offerOrders(const Legion& legion)
{
    const std::string lockReason = whyNoOrders(legion, client.serverClock.getCurrentSystemTime());
    AddButton(
        Order::move, [this] { offerGoals(); }, lockReason);
    // The fort and barracks buttons exist only if a function to open those panels has been set.
    if (const auto& open = canvas.to<ui::ways::Fort>().OpenLegionFortSetup)
        AddButton(
            Order::fort, [&open, id = legion.legionID] { open(id); }, lockReason);
    if (const auto& open = canvas.to<ui::ways::Army>().OpenBarracks)
        AddButton(
            Order::legion,
            [this, &open, id = legion.legionID] {
                FadeAwayAndDestroyPanel();
                open(id);
            },
            lockReason);
    // The buttons were just made, so their marks must be set again, and only after the buttons
    // exist.
    showNeeds();
    const auto& openCityAttack = canvas.to<ui::ways::Fort>().OpenEmpireSelectCityPlayerToAttackPanel;
    // There are three results: none means that there is no city to attack here and no button, an
    // empty text allows the attack, and any other text refuses it. A refusal takes precedence over
    // the battle lock.
    const auto refusal = whyNoCityAttack(client, legion);
    if (!openCityAttack || !refusal) return;
    AddButton(
        Order::attackCity,
        [this, &openCityAttack, id = legion.legionID] {
            openCityAttack(id);
            FadeAwayAndDestroyPanel();
        },
        refusal->empty() ? lockReason : *refusal);
}

/// Returns the order to enter the place where the legion stands. Its target is an entrance, not a shard.
static MoveLegionParams orderToEnter(const MoveableSpriteData& legion)
{
    // The legion enters in the role it already has at the place: a hostile one enters as an enemy.
    return {.legionID = legion.objectID, .targetShardID = MoveLegion::kEnterHere, .asFriend = !legion.hostile};
}

/// Replaces the buttons by those that send the legion home, to another place, or into the place where it stands.
void PnlEmpireLegion::offerGoals()
{
    // The legion is looked up again, as it may have gone since the button was built.
    const auto mover = findMover();
    const Legion* legion = ownLegion(client, mover);
    if (!legion) return;
    // m_situation stays as it is, so these buttons remain until the player goes back or refresh
    // finds a change. In the latter case the main orders return.
    m_ring.ClearAll();
    const int64_t shardID = mover->endShardID;
    // The banner is renewed first, because the warning about barbarians below may have replaced
    // its subheading.
    AddButton(Order::mainMenu, [this] {
        if (const auto current = findMover()) SetupBanner(*current);
        SetupButtons();
    });
    AddButton(
        Order::goHome, [this, id = legion->legionID] { ui::BringLegionHome(*this, id); },
        ui::whyNotToBarracks(canvas, *legion));
    // Barbarians at the place block a march to other places, so the banner explains why that
    // button is missing. Going home and entering are still listed, each with its own reason for
    // refusal.
    if (!client.things.places.areBarbariansAt(shardID, client.serverClock.getCurrentSystemTime()))
        AddButton(Order::setTarget, [this] { chooseTarget(); });
    else m_banner.SetSubHeadingText(Loc::EmpireMap::key_BarbariansBarTheWay());
    AddButton(
        Order::enterCity, [this] { enter(); }, whyNotEntered(client, orderToEnter(*mover)));
    layButtons();
}

void PnlEmpireLegion::enter()
{
    const auto mover = findMover();
    const Legion* legion = ownLegion(client, mover);
    if (!legion) return;
    const MoveLegionParams order = orderToEnter(*mover);
    // This is checked again here, as the method is public and can be called without the button
    // that would have been disabled.
    if (const std::string whyNot = whyNotEntered(client, order); !whyNot.empty()) return ui::ShowError(canvas, whyNot);
    // A legion can't attack until its fort is repaired, and its hours in the sacred space would pass meanwhile.
    const bool wouldWasteHours = ShardIdentifier::isSacredSpaceShard(mover->endShardID) && !isAlive(*legion);
    if (wouldWasteHours)
        return confirmMarch(canvas, key_RepairFortToAttack(), lifetime.guard([this, order] { march(order); }));
    // A place without entrances is entered at once. Elsewhere the player first picks one in the
    // next panel, which sends the order, so this ring closes.
    if (!ShardIdentifier::hasEntrances(mover->endShardID)) return march(order);
    canvas.open<PnlSelectEntryPoint>(mover->objectID);
    FadeAwayAndDestroyPanel();
}

void PnlEmpireLegion::chooseTarget()
{
    // The ring is hidden rather than closed, since the callback below still needs it.
    HidePanel();
    // The check asks the rules for a march as a friend, except in the sacred space, where that
    // would be refused. If the legion has gone meanwhile, the ID 0 is sent.
    const auto isInReach = [this](int64_t shardID) {
        const MoveLegionParams request{
            .legionID = findMover() ? findMover()->objectID : 0,
            .targetShardID = shardID,
            .asFriend = !ShardIdentifier::isSacredSpaceShard(shardID)};  // only enemies can march there
        return client.check<MoveLegion>(request) == kAccepted;
    };
    canvas.modes.begin<ChoosePlaceMode>(canvas, *EmpireMap::of(canvas), isInReach,
                                        lifetime.guard([this](int64_t shardID) {
                                            // The ring reappears first, whatever the outcome. An
                                            // ID below 1 means that no place was chosen, and the
                                            // place where the legion already stands leads to a
                                            // note instead of a march.
                                            UnHidePanel();
                                            const auto mover = findMover();
                                            if (!mover || shardID < 1) return;
                                            if (shardID != mover->endShardID) return askHowToMarch(shardID);
                                            ui::ShowNote(canvas, Loc::EmpireMap::key_LegionIsThereAlready());
                                        }));
}

bool PnlEmpireLegion::ClosePopup()
{
    // A panel that is already closing reports false, so it isn't counted as closed twice.
    if (isPanelClosing()) return false;
    FadeAwayAndDestroyPanel();
    return true;
}

void PnlEmpireLegion::askHowToMarch(int64_t targetShardID)
{
    // The leading `::` calls the free function of the same name; without it, this method would be
    // found instead. Nothing happens if the legion has gone.
    if (const Legion* legion = ownLegion(client, findMover()))
        ::askHowToMarch(canvas, *legion, targetShardID,
                        lifetime.guard([this](const MoveLegionParams& order) { march(order); }));
}

void PnlEmpireLegion::march(const MoveLegionParams& request)
{
    if (!findMover()) return;
    // The handler captures the canvas and not the panel, so it touches no member of the ring when
    // the reply arrives.
    marchLegion(client, request, lifetime, [&canvas = canvas](const MoveLegion_ReturnData& reply) {
        if (!reply.Success) return;
        // A positive entityID means that the legion has entered, and the scene of newShardID
        // opens. Otherwise it has set out across the map, and just the sound is played.
        const bool hasEntered = reply.entityID > 0;
        if (!hasEntered) return canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::DispatchLegion);
        // On a slow line the player may have opened a page above the map.
        if (!canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone())
            canvas.client.scenes.OpenShardScene(reply.newShardID);
    });
}
