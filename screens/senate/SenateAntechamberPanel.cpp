/*
 * Lists the players who wait in the senate's antechamber and lets the player join them. Init()
 * wires the controls, then UpdatePanel() builds rows, note and total from the client's senate
 * data, and does so again when the senate or balances change and once a minute. The button is also
 * updated each second on its own, without rebuilding the rows. After the player has entered, the
 * list is rebuilt before FindMe() pulses the player's row, since the row has to exist first.
 */
#include "screens/senate/SenateAntechamberPanel.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/politics/PlayerSenate.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Senate.h"
#include "model/actions/SenateAction.h"
#include "model/politics/SenateStructure.h"
#include "screens/senate/SenatePanel.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Profile.h"

#include <algorithm>

using namespace Loc::General;
using namespace Loc::Senate;

void SenateAntechamberPanel::Init()
{
    heading.setText(key_Antechamber());
    root.set("texts", QVariantMap{{"count", Text(key_PlayersInChamber())},
                                  {"player", Text(key_PlayerName())},
                                  {"house", Text(key_House())},
                                  {"rank", Text(key_Rank())},
                                  {"power", Text(key_Power())},
                                  {"time", Text(key_TimeInChamber())}});
    m_rows.setEmptyText(key_NoPlayersInAntechamber());
    m_rows.onTap([this](const AntechamberRow& row) {
        if (!row.isOwn) canvas.to<ui::ways::Profile>().OpenPlayer(row.id);
    });
    Button(content, "btnHelpRound").onClick([this] {
        if (auto* panel = canvas.find<SenatePanel>()) panel->ShowSenateTutorialPanel();
    });
    m_enterAntechamber.onPay([this] { EnterAntechamber(); });
    onChange({Topic::Senate, Topic::Balances}, [this] { UpdatePanel(); });
    every(1min, [this] { UpdatePanel(); });                 // waiting times grow
    every(1s, [this] { UpdateEnterAntechamberButton(); });  // the button's text may be a countdown
    UpdatePanel();
    FindMe();
}

void SenateAntechamberPanel::UpdatePanel()
{
    if (isPanelClosing()) return;
    const Senate& senate = client.things.senate;
    // Read once, so that the rows and the note count from the same moment.
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<AntechamberRow> rows;
    for (const SenateAntechamberData& waiting : senate.antechamber) {
        AntechamberRow& row = rows.emplace_back();
        row.id = waiting.userID;
        row.isOwn = waiting.userID == client.user.userID;
        row.person = personCell(client, waiting.userID, client.user.names.getUserName(waiting.userID));
        row.god = houseIDOf(client.things.alliances.houseOf(waiting.allianceID));
        row.rank = ShortenValString(waiting.rank);
        row.power = waiting.power < 1 ? key_None() : ShortenValString(waiting.power);
        // Whole minutes, rounded down but at least 1: an entry 40 seconds ago gives 0 and is shown
        // as 1, and so is one that lies slightly ahead of the clock.
        const int64_t minutes = std::max<int64_t>(1, (now - waiting.entryDate) / 1min);
        // Below an hour a single unit is enough, such as 45 minutes. From an hour on there are
        // two, so 135 minutes become 2 hours and 15 minutes.
        const TimeStyle withoutSeconds{.numSignificantvalues = minutes < 60 ? 1 : 2};
        row.time = FormatTimeFromSeconds(minutes * 1min / 1s, withoutSeconds);
    }
    m_rows.show(std::move(rows));
    root.set("note", waitingNote(now));
    // The total comes from the server, and may still lack the player.
    root.set("number", ShortenValString(std::max(senate.numUsersInAntechamber, int32_t(senate.antechamber.size()))));
    UpdateEnterAntechamberButton();
    // Asks the client for an order under way instead of remembering the tap, so a panel that is
    // opened anew shows it too.
    m_enterAntechamber.setSent(
        client.deeds.isOnItsWay<SenateAction>(SenateAction::orderTo(SenateActions::EnterAntechamber)));
}

/// Returns what waiting costs, or for a player who waits already, how much time is left to take a seat. Empty for
/// senators.
SenateAntechamberPanel::Text SenateAntechamberPanel::waitingNote(DateTime now) const
{
    const int64_t userID = client.user.userID;
    if (client.senate.IsUserInSenate()) return {};
    const std::vector<SenateAntechamberData>& antechamber = client.things.senate.antechamber;
    const auto* ownEntry = findIn(antechamber, userID, &SenateAntechamberData::userID);
    // To enter, a player must be able to pay for one day, so this minimum is also the daily price.
    if (!ownEntry)
        return fill(key_WaitingCosts(), {std::to_string(SenateStructure::getEnterAntechamberSenatePointMinLimit())});
    // The wait is counted from the entry. If the longest wait were 5 days, a player who entered 2
    // days ago would have 3 left.
    const DateTime end = ownEntry->entryDate + SenateStructure::kLongestWait;
    return fill(key_TakeSeatWithin(), {timeUntil(end, now)});
}

void SenateAntechamberPanel::UpdateEnterAntechamberButton()
{
    root.set("isOutside", !client.senate.IsUserInSenateOrAntechamber());
    // An empty refusal means that entering is allowed, and the button carries its usual text.
    // Otherwise the refusal serves as both text and reason.
    const std::string refusal = client.explain<SenateAction>(SenateAction::orderTo(SenateActions::EnterAntechamber));
    m_enterAntechamber.setText(refusal.empty() ? key_EnterAntechamber() : refusal);
    m_enterAntechamber.setReason(refusal);
}

void SenateAntechamberPanel::EnterAntechamber()
{
    client.senate.DoSenateAction(SenateActions::EnterAntechamber, lifetime, [this] {
        UpdatePanel();
        FindMe();
    });
}

void SenateAntechamberPanel::FindMe()
{
    // A player who isn't waiting has no row to pulse, which is common when the panel opens.
    if (client.senate.IsUserInAntechamber()) m_rows.pulse(client.user.userID);
}
