/*
 * Fills in the functions of ui::ways::Politics, through which callers can open these panels
 * without knowing their classes. The functions hold the canvas by reference, so it must outlive
 * them. Panels that take arguments from the caller are opened with openAnew, while the others go
 * through openOnce.
 */
#include "screens/politics/PnlAlliance.h"
#include "screens/politics/PnlCityLeaderVoting.h"
#include "screens/politics/PnlDeliverGloryToHouses.h"
#include "screens/politics/PnlGloryPerDay.h"
#include "screens/politics/PnlGloryRoundWinners.h"
#include "screens/politics/PnlLeaderboards.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Politics.h"

void register_politics(ui::UICanvasManager& canvas)
{
    auto& politics = canvas.to<ui::ways::Politics>();
    // Panels of a higher level, such as profiles, have links to this one: it is raised above them.
    const auto openAlliances = [&canvas]() -> PnlAlliance& {
        // The lambda's explicit return type matters here: without it the panel would be returned
        // by value instead of by reference.
        auto& panel = canvas.openOnce<PnlAlliance>();
        canvas.raise(panel);
        return panel;
    };
    politics.OpenAlliancePanel = openAlliances;
    // openAlliances is captured by value, since the local lambda is gone once this function
    // returns.
    politics.ShowAlliance = [openAlliances](int32_t allianceID) { openAlliances().ShowAlliance(allianceID); };
    politics.ShowHouse = [openAlliances](SenateGods god) { openAlliances().ShowHousesForGod(god); };
    politics.OpenCityLeaderVotingPanel = [&canvas](bool viewingOtherCity) {
        canvas.openAnew<PnlCityLeaderVoting>(viewingOtherCity);
    };
    politics.OpenLeaderboardsPanel = [&canvas] { canvas.openOnce<PnlLeaderboards>(); };
    politics.ShowInLeaderboards = [&canvas](int64_t userID, const ui::Action& exit) {
        auto& panel = canvas.openAnew<PnlLeaderboards>();
        canvas.raise(panel);
        // The ranking may still be loading at this point. The panel then remembers the user and
        // jumps there when the list arrives.
        panel.JumpToUserID(userID);
        if (exit) panel.onClose(exit);
    };
    // This panel replaces no other one, so there is nothing to return to.
    politics.OpenDeliverGloryToHousePanel = [&canvas](const ui::Action& /*goBack*/, const ui::Action& /*leave*/) {
        canvas.openOnce<PnlDeliverGloryToHouses>();
    };
    politics.OpenGloryPerDayPanel = [&canvas](const ui::Action& goBack, const ui::Action& leave) {
        canvas.openAnew<PnlGloryPerDay>(goBack, leave);
    };
    politics.OpenGloryRoundWinnersPanel = [&canvas] { canvas.openOnce<PnlGloryRoundWinners>(); };
}
