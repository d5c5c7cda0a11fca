/*
 * Shows the race of the houses for glory and leads to the other epoch panels. Init sets the fixed
 * texts and the buttons, registers refresh for changes in three topics, and calls it once for the
 * first picture. refresh works out the changing values anew from the client state, so the panel
 * keeps no copy of the race that could become stale. Other panels are opened through the functions
 * in ui::ways, without a dependency on their classes.
 */
#include "screens/epochs/PnlEpochsScreen.h"

#include "base/Settings.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/epochs/EpochNow.h"
#include "client/epochs/GloryPillars.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/Numbers.h"
#include "loc/texts/Epochs.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Politics.h"

using namespace Loc::General;
namespace Tips = Loc::Tooltips;

namespace {

/// Returns the multiplier in its agreed form, "1.2x", though other panels write "x1.2"; empty for 0.
ui::Text multiplierOf(float multiplier) { return multiplier == 0 ? "" : withoutZeros(multiplier) + "x"; }

}

void PnlEpochsScreen::Init()
{
    root.set("roundsToWinLabel", key_GloryRoundsToWin());
    root.set("roundsToWinHint", Tips::key_GloryUIGloryRoundsIndicatorBody());
    root.set("leaderHint", Tips::key_GloryUIWinningHouseBody());
    root.set("increaseHint", Loc::Epochs::key_GloryOfYesterday());
    root.set("multiplierHint", Loc::Epochs::key_GloryMultiplier());
    setUpButtons();
    onChange({Topic::Empire, Topic::Account, Topic::Balances}, [this] { refresh(); });
    refresh();

    // The name of the setting ends with the user's ID, so each account that plays with these
    // settings gets the tutorial once. A setting that was not yet written counts as true.
    const std::string settingName = "EpochTutorialInitialOpening" + std::to_string(client.user.userID);
    const bool isFirstOpening = canvas.settings.flag(settingName, /*otherwise=*/true);
    if (!isFirstOpening) return;
    canvas.settings.writeFlag(settingName, false);
    canvas.to<ui::ways::Epochs>().OpenEpochTutorialPanel();
}

void PnlEpochsScreen::setUpButtons()
{
    // The lambdas keep a reference to the canvas's own object, not copies of its functions, so a
    // click calls the function that is assigned at that time.
    const auto& ways = canvas.to<ui::ways::Epochs>();
    m_exit.onClick([this] { OnCustomClose(); });
    m_help.setHint(Tips::key_GloryUIMoreInfoButtonTitle(), Tips::key_GloryUIMoreInfoButtonBody());
    m_help.onClick([&ways] { ways.OpenEpochTutorialPanel(); });
    m_rewards.setText(key_EpochRewards());
    m_rewards.onClick([&ways] { ways.OpenEpochRewardsPanel(); });
    m_lastRound.onPay([this] { canvas.to<ui::ways::Politics>().OpenGloryRoundWinnersPanel(); });
    m_banner.SetListener([&ways] { ways.OpenEpochInfoPanel(); });
    m_worldEnd.onClick([&ways] { ways.OpenLastEpochBeforeWorldEndPanel(); });
}

void PnlEpochsScreen::refresh()
{
    const ClientUserData& user = client.user;
    const EpochNow now = readEpoch(user, client.empire.alliances);
    const std::vector<GloryPillar> pillars = gloryPillars(client.things.alliances.houses);
    QVariantList houses;
    for (const GloryPillar& pillar : pillars)
        houses << QVariantMap{
            {"god", toInt(pillar.god)},
            {"glory", Text(FormatNumberToStringWithCommas(pillar.glory))},
            {"increase", Text(pillar.increase > 0 ? FormatNumberToStringWithCommas(pillar.increase) : "")},
            {"multiplier", multiplierOf(pillar.multiplier)},
            {"roundsWon", pillar.roundsWon},
            {"flameSize", pillar.flame},
            {"rise", pillar.rise}};
    // refresh also runs for changes that don't concern the houses; an equal list is then not set
    // again.
    root.setIfDifferent("houses", houses);
    // With seven pillars the index is 7 / 2 = 3, the fourth. If even the leader has no glory,
    // nobody leads yet and the page gets `none`. The list must have at least one pillar.
    const bool hasLeader = pillars[pillars.size() / 2].glory > 0;  // the leader stands in the middle
    root.set("leadingGod", toInt(hasLeader ? now.leader : SenateGods::none));
    root.set("leaderLabel", user.isWorldEnded ? key_LastGloryRoundWinners() : Tips::key_GloryUIWinningHouseTitle());
    m_banner.UpdateToCurrentData(now);
    // Once the world has ended there is no current round to number.
    if (!user.isWorldEnded) m_banner.SetRoundNumber(now.round);

    // The label is empty if describeRoundEnd has nothing to announce, so no caption stands without
    // a countdown.
    root.set("countdownLabel", describeRoundEnd(client).empty() ? "" : key_WinnerDeclaredIn());
    root.set("until", ui::milliseconds(user.gloryRoundEndDate));
    root.set("roundsToWin", user.GetNumGloryRoundsForCurrentEpoch());
    root.set("lastDaysText", now.isLastRound ? key_TheLastDaysOfTheEmpireAreUponUs() : "");
    root.set("lastRoundText", key_ThisIsTheFinalGloryRound());

    // Just after the start of an epoch, the latest result is the one that closed the epoch before.
    m_lastRound.setText(now.hasJustBegun ? key_LastEpochResult() : key_LastRoundResult());
    // An empty reason leaves the button usable. Without a finished round there is no result to
    // open, and the button says so.
    m_lastRound.setReason(client.empire.alliances.getLatestGloryRoundInfo() ? "" : Loc::Epochs::key_NoRoundHasEnded());
    // The function converts to false while nothing has been assigned to it; the button is then
    // hidden, as a click could open nothing.
    m_lastRound.show(bool(canvas.to<ui::ways::Politics>().OpenGloryRoundWinnersPanel));
    m_rewards.show(!user.isWorldEnded);
    m_rewards.setBubble(user.hasEpochRewardToClaim ? "!" : "");
}

void PnlEpochsScreen::OnCustomClose() { client.scenes.CloseEpochsScreenAndGoToPreviousScreen(); }
