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
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/Trade.h"
#include "model/actions/Collectors.h"
#include "model/actions/LegionOrders.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/BehaviourPnlMoveToCity.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/PlacePage.h"
#include "screens/empire/PnlSelectEntryPoint.h"
#include "screens/empire/modes/ChoosePlaceMode.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/IconNames.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Army.h"
#include "ui/ways/Fort.h"

using namespace Loc::General;
using Order = ui::EmpireLegionPanelFunctions;

namespace {

struct ButtonLook {
    const char* sprite;
    std::string (*title)();
    std::string (*body)();
    const char* face = ui::kTyrian;
};
ButtonLook lookOf(Order order)
{
    using namespace Loc::Tooltips;
    switch (order) {
    case Order::move: return {"IcnMove", key_LegionUIMoveTitle, key_LegionUIMoveBody};
    case Order::fort: return {"IcnFort", key_LegionUIFortTitle, key_LegionUIFortBody};
    case Order::legion: return {"IcnBarracks", key_LegionUICohortsTitle, key_LegionUICohortsBody};
    case Order::goHome: return {"IcnHome", key_LegionUIGoHomeTitle, key_LegionUIGoHomeBody};
    case Order::attackCity:
        return {"IcnSingleSword", key_TargetUIAttackLocationButtonTitle, key_TargetUIAttackLocationButtonBody,
                ui::kClay};
    case Order::attack:
    case Order::attackLegionWithMoreThanOneLegion:
        return {"IcnMilitary", key_LegionUIAttackTargetMapTitle, key_LegionUIAttackTargetMapBody, ui::kClay};
    case Order::setTarget: return {"IcnLegs", key_LegionUIMarchTitle, key_LegionUIMarchBody, ui::kLaurel};
    case Order::enterCity: return {"IcnCityview", key_LegionUIEnterLocationTitle, key_LegionUIEnterLocationBody};
    case Order::cancelMove:
        return {"IcnCancelMove2", key_LegionUICancelMoveTitle, key_LegionUICancelMoveBody, ui::kClay};
    default: return {"IcnBack", key_LegionUIBackTitle, key_LegionUIBackBody, ui::kDusk};
    }
}

/// Returns whether the player chooses the entrance through which a legion enters: into strongholds and towns.
bool hasGates(int64_t shardID)
{
    return ShardIdentifier::isBarbarianStrongholdShard(shardID) || ShardIdentifier::isResourceShard(shardID);
}

/// What to know before a march to a place.
struct Advice {
    std::string note = {};   // what the legion finds there
    std::string doubt = {};  // why the march may achieve nothing; the player has to confirm it then
};

Advice adviseFriend(const Client& client, int64_t targetShardID, int secondsOfMarch)
{
    using namespace Loc::EmpireMap;
    const Places& places = client.things.places;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    if (ShardIdentifier::isClaimableShard(targetShardID) && places.ownerOf(targetShardID) < 1) {
        std::string note = key_NobodyToHelp();
        if (whyNoClaim(client, targetShardID).empty()) note += " " + key_ClaimAsEnemy();
        const bool canFightBarbarians = places.areBarbariansAt(targetShardID, now);
        return {.note = note, .doubt = canFightBarbarians ? std::string() : note};
    }
    const int64_t secondsToStrike = secondsUntilStrike(client.user, targetShardID, now);
    if (secondsToStrike > 0 && secondsToStrike < secondsOfMarch)
        return {fill(key_LegionComesTooLate(), {FormatTimeFromSeconds(secondsToStrike, kInSentence)})};
    const bool areBarbariansThere =
        secondsToStrike > 0 || !describeBarbariansDeparture(places, targetShardID, now).empty();
    return areBarbariansThere ? Advice{key_BarbariansHoldItThere()} : Advice();
}

Advice adviseEnemy(const Client& client, int64_t targetShardID, int secondsOfMarch)
{
    if (const std::string useless = whyMarchIsUseless(client, targetShardID, secondsOfMarch); !useless.empty()) {
        const std::string options = explainEnemyOptions(client, targetShardID);
        return {useless, options.empty() ? useless : useless + "\n" + options};
    }
    if (!ShardIdentifier::isClaimableShard(targetShardID)) return {};
    if (!whyNoClaim(client, targetShardID).empty()) return {explainEnemyOptions(client, targetShardID)};
    const bool isFree = client.things.places.ownerOf(targetShardID) < 1;
    return isFree && hasGates(targetShardID) ? Advice{Loc::EmpireMap::key_ClaimBeforeEntering()} : Advice();
}

bool areOnTheWayOut(const MoveableSpriteData& collectors)
{
    return collectors.objectSubType == toInt(ExplorerStates::Collect);
}

}

void PnlEmpireLegion::Init(int64_t moverID)
{
    m_moverID = moverID;
    if (const auto traveller = mover()) {
        SetupBanner(*traveller);
        focusHome(*traveller);
    }
    SetupButtons();
    if (EmpireMap* map = EmpireMap::of(canvas)) connect(map, &EmpireMap::moved, this, [this] { followTraveller(); });
    onNews({Topic::Empire, Topic::Legions, Topic::Explorers}, [this] { refresh(); });
    // The choice of a goal ends when the ring closes.
    onClose([&canvas = canvas] { canvas.modes.end(canvas.modes.as<ChoosePlaceMode>()); });
    followTraveller();
}

/// Selects the legion's home city, as the next orders concern it.
void PnlEmpireLegion::focusHome(const MoveableSpriteData& mover) const
{
    const Legion* legion = mover.objectType == MMVO::LEGION && mover.userID == client.user.userID
                               ? client.user.legions.getLegion(mover.objectID)
                               : nullptr;
    if (legion && legion->homeShard != client.game.PlayingShardID && client.user.cities.isUserShard(legion->homeShard))
        client.scenes.changeShard(legion->homeShard);
}

/// News arrives every ten seconds. The ring is only rebuilt when the selected traveller has changed.
void PnlEmpireLegion::refresh()
{
    showRepair();
    if (findSituation() == m_situation) return;
    if (const auto traveller = mover()) SetupBanner(*traveller);
    SetupButtons();
}

/// Shows the progress of the fort's repair on its button.
void PnlEmpireLegion::showRepair() const
{
    const ui::Button button = m_ring.button(toInt(Order::fort));
    const auto traveller = mover();
    const Legion* legion = traveller && button ? client.user.legions.getLegion(traveller->objectID) : nullptr;
    if (!legion) return;
    const auto& plan = legion->legionFortPlans;
    m_ring.SetFillAmount(toInt(Order::fort),
                         battle::repairProgress(plan ? &*plan : nullptr, client.serverClock.getCurrentSystemTime()));
}

PnlEmpireLegion::Situation PnlEmpireLegion::findSituation() const
{
    const auto traveller = mover();
    if (!traveller) return {};
    const Legion* legion =
        traveller->objectType == MMVO::LEGION ? client.user.legions.getLegion(traveller->objectID) : nullptr;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    return {.shardID = traveller->endShardID,
            .isMoving = traveller->isMoving(now),
            .isCancelled = legion && legion->cancelled,
            .numAttackers = findAttackers(client, *traveller).size(),
            .hasBeenStruck = barbariansAt(client.things.places, traveller->endShardID, now) == Barbarians::HaveStruck};
}

/// Returns the selected traveller; none when it is no longer on the map.
std::optional<MoveableSpriteData> PnlEmpireLegion::mover() const { return client.empire.movers.find(m_moverID); }

void PnlEmpireLegion::followTraveller()
{
    const EmpireMap* map = EmpireMap::of(canvas);
    const auto position = map ? map->travellerOnCanvas(m_moverID) : std::nullopt;
    if (position) {
        const QPointF center = root.get()->mapFromScene(*position);
        root.set("isInSight", root.get()->contains(center));
        m_ring.setPlace(center);
    } else if (!isPanelClosing() && !mover()) {
        FadeAwayAndDestroyPanel();
    }
}

void PnlEmpireLegion::SetupBanner(const MoveableSpriteData& mover)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const std::string owner =
        mover.userID == client.user.userID ? client.user.m_userName : client.user.names.getUserName(mover.userID);
    const std::string placeName = client.empire.nameOf(mover.endShardID);
    const bool isMoving = mover.isMoving(now);
    const bool isReturning = mover.cancelled || (mover.objectType == MMVO::EXPLORER && !areOnTheWayOut(mover));
    root.set("isMoving", isMoving);
    root.set("arrivalLabel", isReturning ? key_ReturnsIn() : key_ArrivesIn());
    if (isMoving) m_time.setUntil(mover.endTime);

    if (mover.objectType == MMVO::INVASION_MARKER) {
        m_banner.SetHeadingText(fill(mover.isRaidNotInvasion ? key_Raid() : key_Invasion(),
                                     {GetEnemyTypeName(EmpireEnemyTypes(mover.objectSubType))}));
        m_banner.ShouldShowCountAndRightIcon("tokenBarbarians", describeArmies(mover));
        // On the map, names and figures can lie so close that the place isn't clear.
        m_banner.SetSubHeadingText(ui::escaped(placeName));
        return;
    }
    const bool isShip = mover.objectType == MMVO::TRADESHIPMENT;
    const bool isImport = mover.objectSubType == toInt(EmpireTradeTypes::FromNodeToCity);
    if (!isShip) m_banner.SetHeadingText(ui::escaped(owner));
    else if (isImport) m_banner.SetHeadingText(Loc::Trade::key_ImportedGoods());
    else m_banner.SetHeadingText(Loc::Trade::key_ExportedGoods());
    if (mover.objectType == MMVO::LEGION) {
        const Legion* legion =
            mover.userID == client.user.userID ? client.user.legions.getLegion(mover.objectID) : nullptr;
        if (legion) m_banner.showOwn(*legion);
        else m_banner.SetSubHeadingText(GetLegionName(mover.legionNameID));
        if (isMoving) m_banner.SetSubHeadingText(ui::Text(withColon(key_Marching()) + " ") + ui::escaped(placeName));
    } else {
        m_banner.SetSubHeadingText(ui::escaped(placeName));
        const auto goods = Commodities(mover.dataType);
        const int amount = mover.dataValue;  // 0 while collectors are on the way out
        if (!isReturning || amount > 0) root.set("goodsSprite", ui::GetComIcon(goods));
        if (amount > 0) root.set("goodsAmount", QString::number(amount));
    }
    if (mover.userID == client.user.userID || mover.userID < 1) return;  // trade ships have no owner
    m_banner.showLeader(canvas, mover.userID);
}

// ---- Orders

void PnlEmpireLegion::AddButton(ui::EmpireLegionPanelFunctions order, Action action, const std::string& refusal,
                                const std::string& body)
{
    const ButtonLook look = lookOf(order);
    m_ring.add({.function = toInt(order),
                .sprite = look.sprite,
                .title = look.title(),
                .body = body.empty() ? look.body() : body,
                .action = std::move(action),
                .isInteractable = refusal.empty(),
                .nonInteractableMsg = refusal,
                .face = QColor(look.face)});
}

/// Adds a button to attack if a legion of the player stands on the other side, or else to march there.
void PnlEmpireLegion::offerAttack(const MoveableSpriteData& enemy)
{
    const bool isArmy = enemy.objectType == MMVO::LEGION || enemy.objectType == MMVO::INVASION_MARKER;
    const auto attackers = isArmy ? findAttackers(client, enemy) : std::vector<const Legion*>();
    if (attackers.empty()) return offerMarch(enemy);
    const Places& places = client.things.places;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const bool areBarbarians = enemy.objectType == MMVO::INVASION_MARKER;
    const std::string spoils = areBarbarians ? describeSpoils(places, enemy.endShardID, now) : std::string();
    if (!spoils.empty())
        m_banner.SetSubHeadingText(ui::escaped(client.empire.nameOf(enemy.endShardID)) + "\n" +
                                   ui::Text(describeBarbariansDeparture(places, enemy.endShardID, now)));
    if (attackers.size() == 1)
        return AddButton(
            Order::attack,
            [this, enemy, id = attackers.front()->legionID] {
                if (const Legion* legion = client.user.legions.getLegion(id)) openBattle(client, *legion, enemy);
            },
            whyNoAttack(client, *attackers.front(), enemy), spoils);
    AddButton(
        Order::attackLegionWithMoreThanOneLegion,
        [this, enemy] {
            m_attackers.SetupPanel(key_SelectALegionToAttackWith(), attackOptions(client, enemy));
            m_attackers.open(Item(root, "LegionBanner"));
        },
        {}, spoils);
}

/// Adds a button to march to the barbarians' goal, where they can be fought.
void PnlEmpireLegion::offerMarch(const MoveableSpriteData& enemy)
{
    EmpireMap* map = EmpireMap::of(canvas);
    if (enemy.objectType != MMVO::INVASION_MARKER || !map || !findAttackers(client, enemy).empty()) return;
    const std::string leaving =
        describeBarbariansDeparture(client.things.places, enemy.endShardID, client.serverClock.getCurrentSystemTime());
    m_banner.SetSubHeadingText(ui::escaped(client.empire.nameOf(enemy.endShardID)) + "\n" +
                               ui::Text(leaving.empty() ? Loc::EmpireMap::key_FightThemThere() : leaving));
    AddButton(
        Order::setTarget, [map, target = enemy.endShardID] { map->sendLegion(target); },
        map->legionInFocus() ? std::string() : Loc::EmpireMap::key_CityHasNoLegion(),
        Loc::Tooltips::key_MarchHereBody());
}

void PnlEmpireLegion::layButtons()
{
    constexpr double kDistance = 150;  // from the traveller
    // The arc's angles in degrees for 0, 1, 2, 3 and 4 buttons.
    m_ring.showArc(kDistance, {0, 0, 42, 84, 174});
}

void PnlEmpireLegion::SetupButtons()
{
    if (isPanelClosing()) return;
    m_situation = findSituation();
    m_ring.ClearAll();
    const auto traveller = mover();
    if (!traveller) return FadeAwayAndDestroyPanel();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    if (traveller->userID != client.user.userID) {
        if (traveller->isMoving(now)) offerMarch(*traveller);
        else offerAttack(*traveller);
        return layButtons();
    }

    if (traveller->objectType == MMVO::EXPLORER && areOnTheWayOut(*traveller))
        AddButton(
            Order::cancelMove,
            [this, id = traveller->objectID] {
                askToTurnBack(Loc::EmpireMap::key_ConfirmCollectorsBack(), [this, id] {
                    CancelExplorersParams request;
                    request.explorerID = id;
                    client.act<CancelExplorers>(request);
                });
            },
            {}, Loc::EmpireMap::key_CollectorsTurnBack());
    const Legion* legion =
        traveller->objectType == MMVO::LEGION ? client.user.legions.getLegion(traveller->objectID) : nullptr;
    if (!legion) return layButtons();
    if (traveller->isMoving(now)) {
        if (!legion->cancelled)
            AddButton(Order::cancelMove, [this, id = traveller->objectID, start = traveller->startTime] {
                const int64_t elapsed = (client.serverClock.getCurrentSystemTime() - start) / 1s;
                const std::string time = FormatTimeFromSeconds(elapsed, kInSentence);
                askToTurnBack(fill(Loc::EmpireMap::key_ConfirmCallBack(), {time}), [this, id] {
                    CancelMoveLegionParams request;
                    request.legionID = id;
                    client.act<CancelMoveLegion>(request);
                });
            });
        return layButtons();
    }
    offerCommands(*legion);
    layButtons();
}

/// Asks before turning back, as the time already spent is lost.
void PnlEmpireLegion::askToTurnBack(const std::string& question, const Action& turnBack)
{
    const auto onConfirmed = [this, turnBack] {
        turnBack();
        FadeAwayAndDestroyPanel();
    };
    ui::CreateQuestionPanel(*this, {.message = question,
                                    .answers = {{Loc::Tooltips::key_LegionUICancelMoveTitle(), onConfirmed},
                                                {Loc::General::key_Cancel()}}});
}

/// Adds the orders of the player's own legion. They are disabled while it is in battle.
void PnlEmpireLegion::offerCommands(const Legion& legion)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const std::string lockReason =
        canDoAnything(legion, now) ? std::string() : GetLegionBattleLockTimeErrorString(legion.battleLockTimeout, now);
    AddButton(
        Order::move, [this] { SetupMove(); }, lockReason);
    if (const auto& open = canvas.to<ui::ways::Fort>().OpenLegionFortSetup) {
        AddButton(
            Order::fort, [&open, id = legion.legionID] { open(id); }, lockReason);
        m_ring.setBubble(toInt(Order::fort), battle::needsRepair(legion) ? "!" : "");
        showRepair();
    }
    if (const auto& open = canvas.to<ui::ways::Army>().OpenBarracks)
        AddButton(
            Order::legion,
            [this, &open, id = legion.legionID] {
                constexpr int kNoBarracks = -1;
                FadeAwayAndDestroyPanel();
                open(kNoBarracks, id);
            },
            lockReason);
    const auto& openCityAttack = canvas.to<ui::ways::Fort>().OpenEmpireSelectCityPlayerToAttackPanel;
    if (openCityAttack && isKeptOutByGuards(client, legion.legionID))
        return AddButton(
            Order::attackCity, [] {}, Loc::EmpireMap::key_CityIsGuarded());
    if (!openCityAttack || !canAttackCity(client, legion.legionID)) return;
    AddButton(
        Order::attackCity,
        [this, &openCityAttack, id = legion.legionID] {
            openCityAttack(id);
            FadeAwayAndDestroyPanel();
        },
        lockReason);
}

void PnlEmpireLegion::SetupMove()
{
    const auto traveller = mover();
    const Legion* legion = traveller ? client.user.legions.getLegion(traveller->objectID) : nullptr;
    if (!legion) return;
    m_ring.ClearAll();
    const int64_t shardID = traveller->endShardID;
    AddButton(Order::mainMenu, [this] {
        if (const auto current = mover()) SetupBanner(*current);
        SetupButtons();
    });
    AddButton(
        Order::goHome,
        [this, id = legion->legionID, isAway = shardID != legion->homeShard] {
            ui::BringLegionHome(*this, id, isAway);
        },
        ui::whyNotToBarracks(canvas, *legion));
    if (!client.things.places.areBarbariansAt(shardID, client.serverClock.getCurrentSystemTime()))
        AddButton(Order::setTarget, [this] { chooseTarget(); });
    else m_banner.SetSubHeadingText(Loc::EmpireMap::key_BarbariansBarTheWay());
    AddButton(
        Order::enterCity, [this] { enter(); }, whyNoEntry(*traveller, *legion));
    layButtons();
}

std::string PnlEmpireLegion::whyNoEntry(const MoveableSpriteData& mover, const Legion& legion) const
{
    MoveLegionParams request;
    request.legionID = mover.objectID;
    request.targetShardID = MoveLegion::kAnyEntrance;
    request.asFriend = !mover.hostile;
    const std::string whyNot = client.explain<MoveLegion>(request);
    if (whyNot.empty()) return {};
    const std::string reason =
        refusalToEnter(client.user, client.empire, legion);  // more specific for this kind of place
    return reason.empty() ? whyNot : reason;
}

void PnlEmpireLegion::enter()
{
    const auto traveller = mover();
    const Legion* legion = traveller ? client.user.legions.getLegion(traveller->objectID) : nullptr;
    if (!legion) return;
    if (const std::string whyNot = whyNoEntry(*traveller, *legion); !whyNot.empty())
        return ui::ShowError(canvas, whyNot);
    if (!hasGates(traveller->endShardID)) {
        MoveLegionParams request;
        request.legionID = traveller->objectID;
        request.targetShardID = MoveLegion::kAnyEntrance;
        request.asFriend = !traveller->hostile;
        return march(request);
    }
    canvas.open<PnlSelectEntryPoint>(traveller->objectID);
    FadeAwayAndDestroyPanel();
}

void PnlEmpireLegion::chooseTarget()
{
    HidePanel();
    const auto isInReach = [this](int64_t shardID) {
        MoveLegionParams request;
        request.legionID = mover() ? mover()->objectID : 0;
        request.targetShardID = shardID;
        request.asFriend = !ShardIdentifier::isSacredSpaceShard(shardID);
        return client.check<MoveLegion>(request) == kAccepted;
    };
    canvas.modes.begin<ChoosePlaceMode>(canvas, *EmpireMap::of(canvas), isInReach, whileOpen([this](int64_t shardID) {
                                            UnHidePanel();
                                            const auto traveller = mover();
                                            if (!traveller || shardID <= 0) return;
                                            if (shardID != traveller->endShardID) return askHowToMarch(shardID);
                                            ui::ShowNote(canvas, Loc::EmpireMap::key_LegionIsThereAlready());
                                        }));
}

bool PnlEmpireLegion::ClosePopup()
{
    if (isPanelClosing()) return false;
    FadeAwayAndDestroyPanel();
    return true;
}

/// Explains why the legion can't march. If barbarians hold the legion where it stands, the text names that place, as
/// the panel that shows it only names the goal.
std::string PnlEmpireLegion::whyNoMarch(const MoveLegionParams& request) const
{
    const auto traveller = mover();
    return traveller && client.check<MoveLegion>(request) == ErrorCodes::ERROR_CODE_MOVE_LEGION__INVASION_PRESENT
               ? fill(Loc::EmpireMap::key_BarbariansHoldLegionAt(),
                      {withoutMarkup(client.empire.nameOf(traveller->endShardID))})
               : client.explain<MoveLegion>(request);
}

void PnlEmpireLegion::askHowToMarch(int64_t targetShardID)
{
    const auto traveller = mover();
    const Legion* legion = traveller ? client.user.legions.getLegion(traveller->objectID) : nullptr;
    if (!legion) return;
    const March plan = planMarch(client.things.places, client.user, *legion, targetShardID);
    BehaviourPnlMoveToCity::Question question{.targetShardID = targetShardID, .seconds = plan.seconds};
    MoveLegionParams request;
    request.legionID = traveller->objectID;
    request.targetShardID = targetShardID;
    request.asFriend = true;
    question.friendReason =
        ShardIdentifier::isSacredSpaceShard(targetShardID) ? Loc::EmpireMap::key_OnlyAsEnemy() : whyNoMarch(request);
    request.asFriend = false;
    question.enemyReason = plan.canBeHostile ? whyNoMarch(request) : Loc::EmpireMap::key_OnlyAsFriend();

    const Advice forFriend = adviseFriend(client, targetShardID, plan.seconds);
    const Advice forEnemy =
        plan.canBeHostile ? adviseEnemy(client, targetShardID, plan.seconds) : Advice{question.enemyReason};
    question.friendNote = forFriend.note;
    question.enemyNote = forEnemy.note;
    request.ownerShardID = client.things.places.ownerOf(targetShardID);
    const auto onChosen = [=, this](bool asFriend) {
        MoveLegionParams order = request;
        order.asFriend = asFriend;
        const auto startMarch = [=, this] { march(order); };
        const std::string& doubt = asFriend ? forFriend.doubt : forEnemy.doubt;
        if (doubt.empty()) startMarch();
        else askIfUseless(doubt, startMarch);
    };
    canvas.open<BehaviourPnlMoveToCity>(question, whileOpen(onChosen));
}

/// Asks before a march that would achieve nothing.
void PnlEmpireLegion::askIfUseless(const std::string& doubt, const Action& march)
{
    ui::CreateQuestionPanel(*this, {.message = doubt + "\n\n" + key_AreYouSureYouWantToContinue(),
                                    .answers = {{Loc::Tooltips::key_LegionUIMarchTitle(), march}, {key_Cancel()}}});
}

void PnlEmpireLegion::march(const MoveLegionParams& request) const
{
    if (!mover()) return;
    client.act<MoveLegion>(request, lifetime, [&canvas = canvas](const MoveLegion_ReturnData& reply) {
        if (!reply.Success) return;
        const bool hasEntered = reply.entityID > 0;
        if (!hasEntered) return canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::DispatchLegion);
        showLegionInside(canvas.client, reply);
        canvas.client.scenes.OpenShardScene(reply.newShardID);
    });
}
