/*
 * Binds one seat of the senate to its panel: it shows the holder, the costs and the power needed,
 * and offers the actions that are within reach. Init wires the signals, UpdatePlayerToShow picks
 * the seat, and refresh then runs on every change of the senate or the balances, filling in the
 * texts first and the buttons after them. A tap arrives as an index into m_actions, which the
 * latest refresh has built, and is checked there before DoSenateAction sends the request and
 * closes the panel. The position on screen takes a separate path, from the hall's moved signal to
 * followSeat.
 */
#include "screens/senate/SenatePlayerUI.h"

#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/player/UserInfo.h"
#include "client/politics/PlayerAlliance.h"
#include "client/politics/PlayerSenate.h"
#include "engine/AudioManager.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Senate.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/SenateAction.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/Gods.h"
#include "screens/senate/SenateHall.h"
#include "screens/senate/SenateWords.h"
#include "ui/Colours.h"
#include "ui/Descriptions.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Senate.h"

using namespace Loc::General;
using enum SenateActions;

namespace {

constexpr const char* kPowerSprite = "IcnCrossedSwordsSENATE";

/// Congratulates the player on the first seat, on entering the circle, and on the emperor's seat.
void celebrate(ui::UICanvasManager& canvas, const SenateNode* seatBefore, const SenateNode* seat)
{
    using namespace Loc::Senate;
    // Without a seat after the move there is nothing to celebrate.
    if (!seat) return;
    const bool wasInCircle = seatBefore && seatBefore->isInCircle();
    std::string text;
    // The emperor's seat is tested first and without regard to the former seat. The circle counts
    // only when the player comes from outside it, and a first seat inside the circle gets the
    // circle's text. A move from one chamber seat to another matches no case, so the text stays
    // empty and neither sound nor note follows.
    if (seat->IsEmperor()) text = key_NowEmperor();
    else if (seat->isInCircle() && !wasInCircle) text = key_NowInCircle();
    else if (!seatBefore) text = key_NowSenator();
    if (text.empty()) return;
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::RankUp);
    ui::ShowNote(canvas, text, ui::NotePlace::MiddleOfScreen, 8s);
}

/// Returns why the player can't reach the seat. `ownSeat` is a node's ID or a special value such as
/// Senate::kInAntechamber.
std::string whyOutOfReach(int ownSeat, const SenateNode& seat)
{
    using namespace Loc::Senate;
    // The two special values are handled before canMoveToNode, so that it is asked only about a
    // player who has a seat.
    if (ownSeat == Senate::kNotInSenate) return key_EnterAntechamberFirst();
    if (ownSeat == Senate::kInAntechamber) return key_BeginInLastRow();
    // The circle can be turned. Its seats are only within reach of the chambers while they are on the chambers' side.
    return SenateStructure::canMoveToNode(ownSeat, seat.nodeID) ? key_TurnCircleFirst() : key_SeatNotLinked();
}

/// Returns the look of an action's button, as the QML file expects it.
QVariantMap buttonOf(SenateActions action, bool isTaken)
{
    using namespace Loc::Tooltips;
    // `isTaken` matters only to Move, whose hint has a body only if somebody holds the seat.
    switch (action) {
    case Attack:
        return {{"name", "btnAttack"},
                {"sprite", "senate_shield_action_sword"},
                {"face", ui::kClay},
                {"hint", hint(key_SenateUISenateSeatAttackTitle(), key_SenateUISenateSeatAttackBody())}};
    case Move:
        return {{"name", "btnMove"},
                {"sprite", "senate_shield_action_move"},
                {"face", ui::kLaurel},
                {"hint", hint(key_SenateUISenateSeatMoveTitle(), isTaken ? key_SenateUISenateSeatMoveBody() : "")}};
    default:  // Donate
        return {{"name", "btnDonate"},
                {"sprite", "senate_shield_action_handshake"},
                {"face", ui::kTyrian},
                {"hint", hint(key_SenateUISenateSeatDonateTitle(), key_SenateUISenateSeatDonateBody())}};
    }
}

/// Shows the power of both players after an attack or a donation.
void showPowers(ui::UICanvasManager& canvas, int nodeID)
{
    using namespace Loc::Senate;
    // Looks the seat up again when the reply has arrived, as the holder's power may have changed
    // with the action. A seat that has become free shows 0.
    const SenateEmpireData* holder = canvas.client.things.senate.find(nodeID);
    ui::ShowNote(canvas,
                 withColon(key_TargetsTotalPower(), holder ? holder->power : 0) + "\n" +
                     withColon(key_YourDynamicPower(), canvas.client.senate.GetActiveGodPower()),
                 ui::NotePlace::MiddleOfScreen);
}

}

// The hall has to be set before UpdatePlayerToShow, because both the buttons and the position ask
// it about the seat. A change that arrives before a seat is chosen does no harm, as refresh
// returns while m_seat is null.
void SenatePlayerUI::Init(int nodeID)
{
    m_hall = SenateHall::of(canvas);
    connect(m_hall, &SenateHall::moved, this, [this] { followSeat(); });
    Button(root, "playerInfoCont/btnExit").onClick([this] { OnCustomClose(); });
    m_donate.setText(Loc::Senate::key_Donate());
    root.onTapped("tapped(int)", [this](int index) { DoOnButtonClick(index); });
    // The amount is read at the moment of the tap, so it is what the stepper shows then.
    m_donate.onClick([this] { DoSenateAction(Donate, m_donateStepper.amount()); });
    onChange({Topic::Senate, Topic::Balances}, [this] { refresh(); });
    UpdatePlayerToShow(nodeID);
}

/// Clears the hall's selection, which closes this panel.
void SenatePlayerUI::OnCustomClose() { m_hall->select(SenateHall::kNoSeat); }

// Resetting m_holderID makes refresh treat a taken seat as one with a new holder, so it asks for
// that player's details even if the former seat had the same holder. That also starts the timer
// which blocks taps, so the timer has to be invalidated after refresh and not before it.
void SenatePlayerUI::UpdatePlayerToShow(int nodeID)
{
    m_seat = SenateStructure::getNode(nodeID);
    root.set("isDonating", false);
    m_holderID = -1;
    refresh();
    m_sinceNewHolder.invalidate();  // the player has chosen this holder, so taps count at once
    followSeat();
}

// Brings everything but the position up to date. It may run at any time and as often as needed:
// without a seat, or while the panel closes, it does nothing.
void SenatePlayerUI::refresh()
{
    if (!m_seat || isPanelClosing()) return;
    const int64_t holderID = client.things.senate.holderOf(m_seat->nodeID);
    // Only a real change of holder starts the timer and sends a question. The reply calls refresh
    // again, but by then the ID is equal, so it doesn't ask a second time.
    if (setIfDifferent(m_holderID, holderID)) {
        m_sinceNewHolder.start();
        root.set("isDonating", false);  // the donation was meant for the former holder
        if (holderID > 0) askForHolder(holderID);
    }
    UpdatePlayerInfoCont();
    AddButtons();
}

void SenatePlayerUI::followSeat()
{
    if (!m_seat || isDestroyed()) return;  // a panel that fades away still moves along with the hall
    root.set("center", m_hall->placeOn(*root.get(), *m_seat));
    root.set("seatWidth", m_hall->widthOn(*root.get(), *m_seat));
}

// ---- The holder

void SenatePlayerUI::askForHolder(int64_t userID)
{
    // The reply itself isn't read here: refresh takes the name and the rank from the client's own
    // stores. A failed reply leaves the panel as it is. The callback uses `this`, so it is bound
    // to the panel's lifetime.
    askAboutUser(client, userID, lifetime, [this](const GetUserInfoData_ReturnData& reply) {
        if (reply.Success && reply.userInfo) refresh();
    });
}

void SenatePlayerUI::UpdatePlayerInfoCont()
{
    const SenateEmpireData* holder = client.things.senate.find(m_seat->nodeID);
    const bool isOwn = holder && holder->userID == client.user.userID;
    // -1 tells the QML file that the seat lies outside the circle; otherwise it gets the seat's
    // row.
    root.set("ringOfCircle", m_seat->isInCircle() ? m_seat->y : -1);
    root.setIfDifferent("costAndYields", costAndYields(isOwn));
    m_powers.setLines(powers());
    Text title = ui::getSenatePositionName(getSenateLocation(m_seat->nodeID));
    // The test for a positive ID keeps a holder without an alliance from counting as an ally of a
    // player who has none either.
    const bool isOfOwnAlliance =
        holder && holder->allianceID > 0 && holder->allianceID == idOf(client.alliance.UserAlliance());
    if (isOfOwnAlliance && !isOwn) title += "\n" + Text(Loc::Senate::key_OfYourAlliance());
    root.set("title", title);
    // A free seat has to clear what the former holder left behind, since the panel is reused for
    // other seats and the holder may leave while it is open.
    if (!holder) {
        root.set("name", Loc::Senate::key_AvailableSeat());
        root.set("holder", QVariant());
        m_userSeal.SetTxtAndSurroundRank(0);
        return m_userSeal.DisplayAsEmpty();
    }
    // Players' names are escaped so that characters in them aren't read as markup.
    root.set("name", escaped(client.user.names.getUserName(holder->userID)));
    root.set("holder",
             QVariantMap{{"seal", Text(ui::sealOf(client, holder->userID))},
                         {"god", toInt(client.things.alliances.bannerOf(holder->allianceID))},
                         {"power", Text(ShortenValString(isOwn ? client.senate.GetActiveGodPower() : holder->power))}});
    m_userSeal.UpdateSealToUserID(holder->userID);
    m_userSeal.SetTxtAndSurroundRank(client.user.names.getUserRank(holder->userID));
}

/// Returns the lines about the seat's cost and about what it yields: imperial points and glory.
QVariantList SenatePlayerUI::costAndYields(bool isOwn) const
{
    const auto line = [](const std::string& sprite, const std::string& name, const Text& details, const Text& value,
                         bool isBad = false) {
        return QVariantMap{
            {"sprite", Text(sprite)}, {"name", Text(name)}, {"details", details}, {"value", value}, {"isBad", isBad}};
    };
    // The amounts here are per day, and perHour turns them into the hourly values shown.
    const int dailyRise = getDailyRise(client.user, m_seat->y);
    // The imperial points that the seat yields in a day. It stores at most the points of one day.
    const int dailyPoints = getDailySenateImperialAmountAndCap(m_seat->y, client.user.CurrentEpoch());
    // These two obstacles concern the player's own seat only. Each one blanks the value, marks the
    // line as bad and puts the reason in its details; other players' seats show the normal yield.
    const bool isIdle = isOwn && !client.senate.DoesPlayerHaveCurrentGodSetAsActive();
    const bool isHouseless = isOwn && client.alliance.getUserHouse() == SenateGods::none;
    Text priceDetails = key_PerHour();
    if (dailyRise > 0) priceDetails += "\n" + Text(fill(key_IncreasesDailyBy(), {perHour(dailyRise).toStdString()}));
    return {line(ui::GetComIcon(Commodities::SenatePoints), Loc::Senate::key_SenateSeatCost(), priceDetails,
                 perHour(GetSenatePointsPerDayForSeat(client.things.senate, client.user, m_seat->nodeID))),
            line(ui::GetComIcon(Commodities::fakeImperialPoints), key_ImperialPoints(),
                 isIdle ? Text(key_CurrentGodNotActiveNoImperialPointsCollected())
                        : key_PerHour() + " · " + withColon(key_Cap(), dailyPoints),
                 isIdle ? Text() : perHour(dailyPoints), isIdle),
            line(ui::GetComIcon(Commodities::fakeGlory), key_Glory(),
                 isHouseless ? Loc::Senate::key_NoHouseForGlory() : Loc::Senate::key_GloryForHouse(),
                 isHouseless ? Text() : QString::number(m_seat->gloryAmount), isHouseless)};
}

/// Returns the lines about power: the holder's, the player's, and what the seat requires.
std::vector<ui::Fact> SenatePlayerUI::powers() const
{
    using namespace Loc::Senate;
    std::vector<ui::Fact> lines;
    // Returns a reference into `lines`, which is valid only until the next line is added. Callers
    // have to set their flags at once.
    const auto add = [&](const std::string& name, int value, const Text& why = {}) -> ui::Fact& {
        return lines.emplace_back(
            ui::Fact{.name = name, .value = ShortenValString(value), .sprite = kPowerSprite, .hint = why});
    };
    using namespace Loc::Tooltips;
    const Text powerHint = hint(key_SenateUISenateSeatDPowerTitle(), key_SenateUISenateSeatDPowerBody());
    const SenateEmpireData* holder = client.things.senate.find(m_seat->nodeID);
    const int ownSeat = client.senate.GetMyNodeID();
    const int ownPower = client.senate.GetActiveGodPower();
    if (!holder) {
        // Marked as bad only below the requirement: with 500 required, 499 is bad and 500 isn't.
        add(key_PowerRequiredForSeat(), m_seat->baseRequiredPower).isBad = ownPower < m_seat->baseRequiredPower;
        addWaitOrObstacle(lines);
        return lines;
    }
    if (ownSeat == m_seat->nodeID) add(key_DynamicPowerActiveGod(), ownPower, powerHint);
    // Comparing the two powers makes sense only where the player could act against the holder:
    // from the antechamber, or from a seat that can attack this one.
    const bool showsBothPowers =
        ownSeat == Senate::kInAntechamber || SenateStructure::canAttackNode(ownSeat, m_seat->nodeID);
    if (showsBothPowers)
        add(key_TargetsTotalPower(), holder->power,
            hint(key_SenateUISenateSeatTPowerTitle(), key_SenateUISenateSeatTPowerBody()));
    // On the own seat, the requirement shown is the seat's base power, and a further line tells
    // what others need to take it. On another's seat, the requirement is already what the player
    // needs against this holder.
    const int neededByOthers = SenateAction::powerNeeded(client.things.senate, *m_seat);
    const int needed = ownSeat == m_seat->nodeID ? m_seat->baseRequiredPower : neededByOthers;
    // From the antechamber only the last row is within reach, and it requires no power of its own.
    if (ownSeat != Senate::kInAntechamber) add(key_PowerRequiredForSeat(), needed);
    if (ownSeat == m_seat->nodeID) add(key_OthersTakeItWith(), neededByOthers);
    if (showsBothPowers) {
        // The colour is only about power; the buttons tell what else prevents a move.
        ui::Fact& own = add(key_YourDynamicPower(), ownPower, powerHint);
        // Exactly one of the flags is set, and a tie is good: with 1200 needed, 1200 is good and
        // 1199 is bad. From the antechamber this still compares with `needed`, though its line is
        // left out there.
        own.isGood = ownPower >= needed;
        own.isBad = !own.isGood;
    }
    addWaitOrObstacle(lines);
    return lines;
}

/// Adds what an action here leads to: how long the player has to wait afterwards, what becomes of the holder, and what
/// an attack costs. If the seat is out of reach, adds the reason.
void SenatePlayerUI::addWaitOrObstacle(std::vector<ui::Fact>& lines) const
{
    using namespace Loc::Senate;
    const int ownSeat = client.senate.GetMyNodeID();
    if (ownSeat == m_seat->nodeID) return;
    // Uses the same test as AddButtons, so the consequences appear exactly when there are buttons,
    // and the obstacle when there are none.
    if (m_hall->isWithinReach(*m_seat)) {
        lines.push_back(
            {.name = key_WaitAfterwards(),
             .value = FormatTimeFromSeconds(pauseAfterSenateAction(client.user) / 1s, {.numSignificantvalues = 1}),
             .sprite = "timer"});
        const SenateEmpireData* holder = client.things.senate.find(m_seat->nodeID);
        if (holder)
            lines.push_back(
                {.name = ownSeat == Senate::kInAntechamber ? key_TakingRemovesHolder() : key_TakingSwapsSeats(),
                 .sprite = "senate_shield_action_move"});
        // Both sides lose the lesser of the two powers: 300 against 500 costs each of them 300.
        if (holder && SenateStructure::canAttackNode(ownSeat, m_seat->nodeID))
            lines.push_back({.name = key_AttackCostsBoth(),
                             .value = ShortenValString(std::min(client.senate.GetActiveGodPower(), holder->power)),
                             .sprite = kPowerSprite});
        return;
    }
    ui::Fact& obstacle =
        lines.emplace_back(ui::Fact{.sprite = kPowerSprite, .note = whyOutOfReach(ownSeat, *m_seat), .isBad = true});
    // Only this obstacle can be removed by a tap, as its text sends the player to the antechamber.
    if (ownSeat == Senate::kNotInSenate)
        obstacle.onTap = [this] { canvas.to<ui::ways::Senate>().ShowAntechamberPanel(); };
}

// ---- Actions

void SenatePlayerUI::AddButtons()
{
    // The order in m_actions is also the order of the buttons in the QML list, so the index of a
    // tap fits both. They have to be rebuilt together.
    m_actions.clear();
    const Senate& senate = client.things.senate;
    const SenateEmpireData* holder = senate.find(m_seat->nodeID);
    const int ownSeat = client.senate.GetMyNodeID();
    const int power = client.senate.GetActiveGodPower();
    // Has to be set before the first addAction, because dataWithoutDonation reads it. With 300
    // power and room for 120, the result is 120, and requests to attack or move carry 60. A holder
    // without room, or a free seat, gives 0.
    m_maxDonationPossible = holder ? std::max(0, std::min(power, roomForPower(*holder))) : 0;
    if (m_hall->isWithinReach(*m_seat)) {
        const bool isNeighbour = holder && SenateStructure::canAttackNode(ownSeat, m_seat->nodeID);
        if (isNeighbour) addAction(Attack, dataWithoutDonation());
        addAction(Move, dataWithoutDonation());
        // With 0, the refusal would speak of too little power even where the holder has no room for more.
        if (isNeighbour) addAction(Donate, std::max(1, m_maxDonationPossible));
    }
    QVariantList buttons;
    for (const ActionButton& button : m_actions) {
        QVariantMap look = buttonOf(button.action, /*isTaken=*/holder != nullptr);
        // A refused button stays in the ring and can still be tapped, which shows its reason.
        look["refused"] = !button.reason.isEmpty();
        buttons << look;
    }
    root.setIfDifferent("actions", buttons);
    // The upper end is at least 1, so the range is never empty, even if nothing can be donated.
    m_donateStepper.setRange(1, std::max(1, m_maxDonationPossible));
}

// Names the holder whom the latest refresh has shown, or -1 for a free seat, together with the
// current ruling god.
SenateActionParams SenatePlayerUI::makeRequest(SenateActions action, int data) const
{
    SenateActionParams request = SenateAction::orderTo(action, m_seat->nodeID, data);
    request.targetUserID = m_holderID;
    request.rulingGod = client.senate.GetActiveGod();
    return request;
}

// Checks the request against the rules beforehand and keeps the reason for a refusal; an empty
// reason means that the action is allowed. A holder at the power cap gets a text of its own
// instead of the general explanation.
void SenatePlayerUI::addAction(SenateActions action, int data)
{
    const SenateActionParams request = makeRequest(action, data);
    const bool isFull = client.check<SenateAction>(request) == ErrorCodes::ERROR_CODE_SENATE__NOT_ROOM_FOR_POWER;
    m_actions.push_back(
        {action, isFull ? Loc::Error::key_TargetIsAtPowerCap() : client.explain<SenateAction>(request)});
}

// Refreshing first may rebuild m_actions and restart the timer, so both are read only afterwards.
// A tap 200 ms after a change of holder is dropped, one after 600 ms counts, and an invalid timer
// blocks nothing.
void SenatePlayerUI::DoOnButtonClick(int index)
{
    refresh();  // the player's waiting time may have ended since
    constexpr auto kTimeToNoticeHolder = 500ms;
    if (m_sinceNewHolder.isValid() && !m_sinceNewHolder.hasExpired(kTimeToNoticeHolder / 1ms))
        return;  // meant for the former holder
    // The list may have shrunk in the refresh above. The cast turns a negative index into a huge
    // one, so this test catches it too.
    if (size_t(index) >= m_actions.size()) return;
    const ActionButton button = m_actions[index];
    if (!button.reason.isEmpty()) return ui::ShowError(canvas, button.reason);
    if (button.action != Donate) return DoSenateAction(button.action, dataWithoutDonation());
    // Donating takes a second step: this tap only opens the stepper, starting at 1, or closes it
    // again. The request is sent by m_donate.
    m_donateStepper.setAmount(1);
    root.set("isDonating", !root.value("isDonating").toBool());
}

// Sends the action and closes the panel without waiting for the reply.
void SenatePlayerUI::DoSenateAction(SenateActions action, int data)
{
    // The former seat has to be read before the request, since the callback compares it with the
    // new one.
    const SenateNode* seatBefore = SenateStructure::getNode(client.senate.GetMyNodeID());
    // Captures no `this`, because the panel closes right after the request while the reply is
    // still to come. All that the callback needs is therefore passed along, including the seat's
    // ID.
    const auto onDone = [&canvas = canvas, hall = m_hall, action, seatBefore, target = m_seat->nodeID] {
        if (action != Move) return showPowers(canvas, target);
        if (!seatBefore) hall->show(SenateHall::kPlayer);  // flies to the player's first seat
        celebrate(canvas, seatBefore, SenateStructure::getNode(canvas.client.senate.GetMyNodeID()));
    };
    client.senate.DoSenateAction(makeRequest(action, data), Lifetime::forever(), onDone);
    OnCustomClose();
}
