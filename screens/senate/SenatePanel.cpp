/*
 * Runs the controls that lie over the hall: the side panel with the ruling god and the costs, the
 * tribute, the imperial points, and one of three further panels at a time. UpdateOnce() shows the
 * state after each relevant notice and compares seat and power with those of its last run to
 * report losses. everySecond() renews what changes with the clock alone, and followHall() moves
 * the drawn marks along with the camera. ShowPanel() is the one place that switches between the
 * further panels, and it keeps m_curPanelType true to what is open.
 */
#include "screens/senate/SenatePanel.h"

#include "base/SetIfDifferent.h"
#include "base/Share.h"
#include "client/Act.h"
#include "client/player/PlayerNames.h"
#include "client/player/PlayerQuests.h"
#include "client/politics/PlayerSenate.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Senate.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/TributeHall.h"
#include "model/actions/SenateAction.h"
#include "model/actions/TributeHall.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/Statistics.h"
#include "screens/senate/SenateAntechamberPanel.h"
#include "screens/senate/SenateGodsPanel.h"
#include "screens/senate/SenateHall.h"
#include "screens/senate/SenateTutorialPanel.h"
#include "screens/senate/SenateWords.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Politics.h"

using namespace Loc::General;
using enum ui::SenatePanelType;

void SenatePanel::Init()
{
    // Has to come first, because leaveRoom() and the connections below use the hall.
    m_hall = SenateHall::of(canvas);
    root.set("turnHint",
             hint(Loc::Tooltips::key_SenateUIConcalveRotateTitle(), Loc::Tooltips::key_SenateUIConcalveRotateBody()));
    root.onTapped("turned(int)", [this](int direction) { m_hall->RotateSenatorCircle(direction); });
    setUpSide();
    m_points.onClick([this] { ClickedOnImperialPointsCommodityIcon(); });
    Label(m_tribute, "txt").setText(Loc::TributeHall::key_Tribute());
    Label(m_tribute, "txtRestocked").setText(Loc::TributeHall::key_ResetIn());
    const Button tribute(m_tribute, "btn");
    tribute.setHint(Loc::Tooltips::key_TributeHallTributeHallRestockingTitle(),
                    Loc::Tooltips::key_TributeHallTributeHallRestockingBody());
    tribute.onClick([this] { canvas.to<ui::ways::Politics>().OpenTributeHallSimplified(); });
    m_restockingTime.setForm(kClock);

    const auto leaveRoom = [this] {
        // "sideWidth" is in the panel's own units, while the hall wants pixels of the window. On a
        // panel that starts at the left edge and is drawn at 1.5 times its size, 300 units become
        // 450 pixels.
        m_hall->leaveRoomAtLeft(root.get()->mapToScene({root.value("sideWidth").toDouble(), 0}).x());
        followHall();
    };
    connect(root.get(), &QQuickItem::widthChanged, this, leaveRoom);
    connect(m_hall, &SenateHall::moved, this, [this] { followHall(); });
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] {
        if (!isPanelClosing()) root.set("isCovered", canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone());
    });
    // The signal reports only later changes of the width, so the first room is made by hand.
    leaveRoom();

    onChange({Topic::Senate, Topic::Balances, Topic::Research}, [this] { UpdateOnce(); });
    every(1s, [this] { everySecond(); });
    UpdateOnce();
    beginVisit();
}

/// Opens the tutorial on the player's first visit, and the antechamber for players without a seat.
void SenatePanel::beginVisit()
{
    if (client.user.isWorldEnded) return;
    if (!client.user.stats.SV_Senate) {
        client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Senate);
        return ShowPanel(senateTutorial);
    }
    // A player who came to look at someone's seat keeps a free view of it. SenateHall::open()
    // decides whether this is a visit, so it must have run before Init().
    if (!client.senate.IsUserInSenate() && !m_hall->isVisiting()) ShowPanel(antechamber);
}

// ---- The hall's panels

void SenatePanel::toggle(ui::SenatePanelType type)
{
    // After the world's end these panels stay closed. For the gods' panel, UpdateOnce() disables the button instead.
    if (client.user.isWorldEnded && type != godsPanel) return;
    // Pressing the button of the panel that is already open closes it, because ShowPanel(none)
    // fades all three away and opens nothing.
    ShowPanel(m_curPanelType == type ? none : type);
}

void SenatePanel::ShowPanel(ui::SenatePanelType type)
{
    m_curPanelType = type;
    // Ends the guard of the previous panel before that panel fades away. Otherwise its closing
    // could set the type back to none after a new panel has been opened, for instance on the way
    // from the gods to the antechamber.
    m_curPanel.end();
    const auto resetWhenClosed = [this](BehaviourPanel& panel) {
        panel.onClose(m_curPanel.guard([this] {
            m_curPanelType = none;
            UpdateOnce();
        }));
    };
    // A selected seat has a panel of its own, which closes here to make room.
    m_hall->select(SenateHall::kNoSeat);
    canvas.fadeAway<SenateGodsPanel>();
    canvas.fadeAway<SenateAntechamberPanel>();
    canvas.fadeAway<SenateTutorialPanel>();
    if (type == godsPanel) resetWhenClosed(canvas.open<SenateGodsPanel>());
    if (type == antechamber) resetWhenClosed(canvas.open<SenateAntechamberPanel>());
    if (type == senateTutorial) resetWhenClosed(canvas.open<SenateTutorialPanel>());
    // Brings the button of the gods' panel up to date, whose state and hint depend on
    // m_curPanelType.
    UpdateOnce();
}

// ---- The side panel

void SenatePanel::setUpSide()
{
    m_gods.onClick([this] { ShowGodsPanel(); });
    m_rulingTime.setForm(kCountdown);
    // The countdown may end before the server names the next ruling god. Until new data arrive,
    // the side panel says that the change is near.
    m_rulingTime.onEnd([this] { m_side.set("isOver", true); });
    m_nextActionTime.setForm({.numSignificantvalues = 2});
    m_nextActionTime.setSentence(fill(Loc::Senate::key_NextActionInX(), {ui::TimeLeft::kTime}));
    // When the wait is over, nothing but the clock has changed, so the update that clears
    // "mustWait" is called from here.
    m_nextActionTime.onEnd([this] { UpdateOnce(); });
}

void SenatePanel::UpdateOnce()
{
    if (isPanelClosing()) return;
    // Stands before the check for data, because in an ended world the method goes no further and
    // the button must still be disabled.
    m_gods.enable(!client.user.isWorldEnded);
    if (!client.senate.senateData) return;  // never arrives in an ended world
    reportSeatChange();
    using namespace Loc::Senate;
    const SenateClientData& data = *client.senate.senateData;
    const SenateGods god = client.senate.GetActiveGod();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    m_side.set("texts", QVariantMap{{"cause", Text(key_CurrentPoliticalCause())},
                                    {"description", Text(GetGodSmallDescription(god))},
                                    {"soon", Text(key_RefreshingSoon())},
                                    {"gods", Text(key_TheGods())},
                                    {"upNext", Text(key_UpNext())},
                                    {"points", Text(key_SenatePoints())},
                                    {"now", Text(key_NextActionAvailableNow())}});
    m_side.set("god", toInt(god));
    m_side.set("nextGod", toInt(data.nextGod));
    m_side.set("points", senatePoints(client));
    m_side.setIfDifferent("costs", costs());
    m_side.set("hasPlace", client.senate.IsUserInSenateOrAntechamber() && !client.user.isWorldEnded);
    m_side.set("mustWait", nextSenateAction(client.user) > now);
    m_nextActionTime.setUntil(nextSenateAction(client.user));
    m_rulingTime.setUntil(data.nextChange);
    // The time of the change can already have passed when these data are shown. The timer's end
    // alone would not cover that case, nor take the mark back once newer data arrive.
    m_side.set("isOver", data.nextChange <= now);
    m_side.set("hasWorldEnded", client.user.isWorldEnded);
    const bool isOpen = m_curPanelType == godsPanel;
    m_side.set("isGodsPanelOpen", isOpen);
    using namespace Loc::Tooltips;
    m_gods.setHint(isOpen ? key_SenateUIToggleGodsOffTitle() : key_SenateUIToggleGodsOnTitle(),
                   isOpen ? key_SenateUIToggleGodsOffBody() : key_SenateUIToggleGodsOnBody());
    // Shows the parts with a clock at once and not up to a second later. The player's seat may
    // have changed too, so its mark is placed anew.
    everySecond();
    followHall();
}

/// Reports when other players, or the hourly cost, have changed the player's seat or power. Reads the seat from the
/// server's last answer, because the senate points come with it: they tell why a seat was lost.
void SenatePanel::reportSeatChange()
{
    const auto& ownData = client.senate.senateData->userData;
    // Without own data the seat is -1. Below, every negative number means that the player holds no
    // seat.
    const int seat = ownData ? ownData->nodeID : -1;
    // Stores the new seat before any return, so each call compares with the one just before it and
    // a change is reported once.
    const int seatBefore = std::exchange(m_seat, seat);
    // A new time of the last action means that the player has acted since the last call. A change
    // of seat or power is then taken as the player's own doing and not reported.
    const bool isOwnAction = setIfDifferent(m_lastActionTime, client.user.senate.lastActionTime);
    // Must run before the return below, because it also stores the present power. If it were
    // skipped, a later call would compare with an outdated value and report an old loss.
    const bool isAttacked = updatePower();
    if (seatBefore < 0 || isOwnAction) return;
    using namespace Loc::Reports;
    const auto report = [this](const std::string& news) {
        ui::ShowError(canvas, news, ui::NotePlace::MiddleOfScreen, 8s);
    };
    if (seat == seatBefore) {
        if (isAttacked) report(key_Senate_Attacked() + "\n" + withColon(Loc::Senate::key_YourDynamicPower(), m_power));
        return;
    }
    // Whoever holds the former seat now is taken to be the one who pushed the player out.
    const int64_t successorID = client.things.senate.holderOf(seatBefore);
    const std::string successor = escaped(client.user.names.getUserName(successorID));
    if (seat >= 0) return report(successor.empty() ? key_Senate_Moved() : fill(key_Senate_Moved_desc(), {successor}));
    // Running out of points is checked first, so it is given as the reason even if someone else
    // has taken the seat since.
    if (client.user.senatePointLevel <= 0) report(key_Senate_Removed_Cost());
    else if (successorID > 0) report(fill(key_Senate_Removed_Moved_desc(), {successor}));
    else return;  // the player has given up the seat
    // ShowPanel() calls UpdateOnce() and so comes back to this method. That ends well because
    // m_seat already holds the new, negative value, at which the inner call returns.
    ShowPanel(antechamber);
}

/// Reads the player's power. Returns whether it has fallen since the last call. Power belongs to the god who rules
/// today, GetActiveGod(). It only counts if the same god ruled then and the player has activated the god.
bool SenatePanel::updatePower()
{
    const SenateGods god = client.senate.GetActiveGod();
    // Both old values are replaced whatever the result. A fall from 50 to 40 under one god returns
    // true. A fall from 50 to 0 because another god now rules returns false, and the next call
    // compares with 0.
    const SenateGods godBefore = std::exchange(m_god, god);
    const int power = client.senate.GetActiveGodPower();
    const int powerBefore = std::exchange(m_power, power);
    return power < powerBefore && god == godBefore && client.senate.DoesPlayerHaveCurrentGodSetAsActive();
}

/// Returns the lines that explain how many senate points the player's place costs each hour.
QVariantList SenatePanel::costs() const
{
    using namespace Loc::Senate;
    // Null in the antechamber, where the list therefore has no line for a seat but can still have
    // the multiplier and the total.
    const SenateNode* seat = SenateStructure::getNode(client.senate.GetMyNodeID());
    QVariantList lines;
    const auto add = [&](const std::string& name, const Text& value, const std::string& hint, bool isTotal = false) {
        lines << QVariantMap{{"name", Text(name)}, {"value", value}, {"hint", Text(hint)}, {"isTotal", isTotal}};
    };
    if (!client.senate.IsUserInSenateOrAntechamber() || client.user.isWorldEnded) return lines;
    if (seat) {
        std::string hint = key_SeatCostInfo();
        const int dailyIncrease = SenateStructure::GetSenatePointDayCost(seat->y);
        if (dailyIncrease > 0)
            hint += "\n\n" + fill(key_InnerChamberIncrementorExplaination(), {ShortenValString(dailyIncrease)});
        const SenateEmpireData* ownData = client.things.senate.find(seat->nodeID);
        // If the list of senators does not contain the player yet, the cost is worked out for day
        // 0.
        add(key_SeatCost(), seatCost(seat->y, ownData ? ownData->daysInCircle : 0), hint);
    }
    const int multiplier = SenateStructure::GetActiveGodsMultiplier(numActiveGods(client.user));
    // A multiplier of 1 changes nothing and gets no line.
    if (multiplier > 1) add(key_GodsMultiplier(), "x" + QString::number(multiplier), key_GodsMultiplierInfo());
    const int perDay = GetSenatePointsPerDay(client.things.senate, client.user);
    add(key_HourlySpend(), perHour(perDay), {}, /*isTotal=*/true);
    // Without a cost the points do not run out, so there is no time to show.
    if (perDay < 1) return lines;
    const int64_t hours = countPaidHours(client.things.senate, client.user, client.serverClock.getCurrentSystemTime());
    // With 0 hours left the text is "< " and the time for one hour, since the time is never
    // formatted from less than that. With 30 hours it is made from 108000 seconds. The line is
    // marked as bad if fewer than kHoursPerDay hours remain.
    lines << QVariantMap{
        {"name", Text(key_PointsLast())},
        {"value", Text((hours < 1 ? "< " : "") +
                       FormatTimeFromSeconds(std::max<int64_t>(1, hours) * 1h / 1s, {.numSignificantvalues = 2}))},
        {"isBad", hours < kHoursPerDay}};
    return lines;
}

// ---- Every second

void SenatePanel::everySecond()
{
    UpdateTributeHall();
    UpdateImperialPointsCommodityIcon();
}

void SenatePanel::UpdateTributeHall()
{
    // The settings must have arrived, since the lines below read them. Without them, or without a
    // seat, only "canEnter" is set and the other values stay as they were.
    const bool canEnter = client.senate.IsUserInSenate() && !client.user.isWorldEnded && client.user.gameSettingsData;
    m_tribute.set("canEnter", canEnter);
    if (!canEnter) return;
    const GameSettingsDataCore& settings = client.user.settings();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    m_tribute.set("ready", CanCollectFromTributeHall(client.user, now));
    // The share of the period that has passed: if the last reset was at 6:00 and the next is at
    // 18:00, it is a quarter at 9:00.
    m_tribute.set("fill", shareOf(now - settings.TributeHall_LastReset,
                                  settings.TributeHall_NextReset - settings.TributeHall_LastReset));
    m_restockingTime.setUntil(settings.TributeHall_NextReset);
}

void SenatePanel::UpdateImperialPointsCommodityIcon()
{
    m_points.set("isUsable", client.senate.IsUserInSenate() && !client.user.isWorldEnded);
    const int amount = int(client.user.SenateImperialPoints());
    m_points.set("amount", FormatNumberToStringWithCommas(amount));
    m_points.set("full", amount >= int(client.user.senateImperialPointsCap));
    // Only asks whether the order would be accepted and does not send it.
    const ErrorCodes refusal = client.check<SenateAction>(SenateAction::orderTo(SenateActions::CollectImperialPoints));
    m_points.set("isUnavailable", refusal != kAccepted);
    const bool isEarning = client.senate.DoesPlayerHaveCurrentGodSetAsActive();
    m_points.setBubble(isEarning ? "" : "!");
    m_points.setHint(isEarning ? key_ImperialPointsFromSenate() : key_RequiresEnablingCurrentActiveGod());
}

void SenatePanel::ClickedOnImperialPointsCommodityIcon()
{
    // The button can be clicked while its bubble shows "!", so the click explains what is missing
    // instead of sending an order.
    if (!client.senate.DoesPlayerHaveCurrentGodSetAsActive())
        return ui::ShowError(canvas, key_RequiresEnablingCurrentActiveGod());
    // Taken before the order, so that the answer can show the difference: from 120 to 150 points,
    // 30 fly to the counter, even if the seat held 50.
    const int pointsBefore = int(client.user.ImperialPoints());  // as the counter shows them
    // The starting point is fixed at the click, because the button may have moved or vanished when
    // the answer comes.
    const QPointF from = m_points.get()->mapToScene(m_points.get()->boundingRect().center());
    // The callback uses the panel itself, so the order is tied to the panel's lifetime and not
    // sent with Lifetime::forever(), as the gods' panel does for its sounds.
    client.senate.DoSenateAction(SenateActions::CollectImperialPoints, lifetime, [this, pointsBefore, from] {
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::CollectResources);
        // Points for which the player has no room stay at the seat.
        const int gained = int(client.user.ImperialPoints()) - pointsBefore;
        canvas.flights().GoToUIAnimation(Commodities::fakeImperialPoints, gained, from);
    });
}

// Has to run after anything that moves the hall or changes the player's seat, since the view keeps
// the positions as plain numbers until they are set again.
void SenatePanel::followHall()
{
    if (isDestroyed()) return;  // a panel that fades away still moves along with the hall
    const QQuickItem& panel = *root.get();
    root.set("circleCenter", m_hall->placeOn(panel, *SenateStructure::getNode(SenateStructure::EmperorNode)));
    root.set("step", m_hall->stepOn(panel));
    // Without a seat the last position and width stay set.
    if (const SenateNode* ownSeat = SenateStructure::getNode(client.senate.GetMyNodeID())) {
        root.set("ownSeat", m_hall->placeOn(panel, *ownSeat));
        root.set("ownWidth", m_hall->widthOn(panel, *ownSeat));
    }
}
