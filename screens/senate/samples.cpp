/*
 * Fills the client with invented senate data and registers the senate's panels as samples to be
 * opened one by one. Most samples go through openHall(), which writes the data, opens the scene
 * and the panel, and then reports the change. The samples share one client, so the filling starts
 * from an empty senate. The data follows from fixed formulas, so that a sample shows the same
 * seats each time; only the times depend on the server's clock.
 */
#include "client/Client.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerSenate.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchQueue.h"
#include "screens/senate/PnlTributeHallSimplified.h"
#include "screens/senate/SenateAccessPanel.h"
#include "screens/senate/SenateAntechamberPanel.h"
#include "screens/senate/SenateHall.h"
#include "screens/senate/SenatePanel.h"
#include "screens/senate/SenateTutorialPanel.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

constexpr int kOwnSeat = SenateStructure::generateNodeID(/*x=*/9, /*y=*/30);
constexpr int kSeatInCircle = SenateStructure::generateNodeID(/*x=*/12, /*y=*/4);

/// Fills the hall on a day of Mars, who is active for the player.
void fillHall(Client& client, int ownSeat)
{
    ClientUserData& user = client.user;
    // Empties the senate before the reference is bound to it. Otherwise the seats and the
    // antechamber of the previous sample would remain, and the loops below would add to them.
    Senate& senate = client.things.senate = {};
    senate.activeGod = SenateGods::Mars;
    client.things.alliances = {};
    // An alliance for each house; their names aren't shown
    for (const SenateGods house : kAllGods) client.things.alliances.create({}).HouseID = toInt(house);
    // Raised before use, so the holders get 9001, 9002 and so on, apart from the IDs 8000 to 8007
    // of those in the antechamber.
    int64_t userID = 9000;
    std::map<int64_t, std::string> names;
    for (const SenateNode& seat : SenateStructure::getAllUseableNodes()) {
        // A number from 0 to 100. Node 1 gets 41 and is taken anywhere; node 2 gets 82, which is
        // taken in the circle (up to 95) but free in the chambers (up to 78). The player's own
        // seat is skipped as well, since it is taken separately below.
        const int percentile = seat.nodeID * 7919 % 101;  // leaves some seats free, always the same ones
        const int percentTaken = seat.isInCircle() ? 95 : 78;
        if (percentile > percentTaken || seat.nodeID == ownSeat) continue;
        SenateEmpireData& holder = senate.seats.emplace_back();
        holder.userID = ++userID;
        holder.nodeID = seat.nodeID;
        // Gives 1 to 7. In row 30, the seats with x = 9 and x = 10 both get 4, and x = 12 gets 5.
        holder.allianceID = 1 + (seat.x * 2 + seat.y / 6) / 7 % 7;  // neighbours often share one
        holder.devotionResearchLevel = 20;
        // Each row towards y = 0 adds 2, so holders near the circle tend to be stronger; x adds 0
        // to 4 for variety.
        holder.power = 12 + (SenateStructure::kLastRow - seat.y) * 2 + seat.x % 5;
        // The remainder lets the list of names start again when there are more holders than names.
        names[userID] = ui::kSamplePeople[size_t(userID) % std::size(ui::kSamplePeople)];
    }
    for (int index = 0; index < 8; ++index) {
        SenateAntechamberData& waiting = senate.antechamber.emplace_back();
        waiting.userID = 8000 + index;
        waiting.rank = 40 + index * 3;
        waiting.power = index * 4;
        waiting.allianceID = 1 + index % 7;
        // The first entered 10 minutes ago, the last 3510 minutes ago, so those who have waited
        // longer also have more power.
        waiting.entryDate = client.serverClock.getCurrentSystemTime() - index * 500min - 10min;
        // Indexed without a remainder, so the list needs at least eight names.
        names[waiting.userID] = ui::kSamplePeople[index];
    }
    user.names.setUserNames(names);
    user.rank = 64;
    user.movedFromProtected = true;  // has left the newcomers' homeland, as the senate requires
    user.senatePointLevel = 84'000'000;
    user.coinBase = 250'000;
    grantResearch(user, Researches::Senate_Politics, 5);
    grantResearch(user, Researches::Senate_Bribery, 1);
    for (const auto god : {SenateGods::Mars, SenateGods::Vulcan}) {
        grantResearch(user, getGodResearch(god, SenateResearchType::Devotion), 12);
        grantResearch(user, getGodResearch(god, SenateResearchType::Worship), 4);
        setGodActive(user, god, true);
        setGodPower(user, god, 40);
    }
    // Comes after the loop, which has kept this seat free. With kNoSeat the player stays without
    // one.
    if (ownSeat != SenateHall::kNoSeat) senate.takeSeat(user.userID, ownSeat);
    SenateClientData& data = client.senate.senateData.emplace();
    data.activeGod = SenateGods::Mars;
    data.nextGod = SenateGods::Neptune;
    data.nextChange = client.serverClock.getCurrentSystemTime() + 327min;
    data.userData.emplace().nextProcessTime = client.serverClock.getCurrentSystemTime() + 1000s;
    user.stats.SV_Senate = true;  // otherwise the tutorial would open, as on the first visit
}

/// Fills three shelves, from which the player may take goods now.
void fillShelves(Client& client)
{
    GameSettingsDataCore& settings = client.user.gameSettingsData.emplace();
    constexpr Commodities kGoods[] = {Commodities::Wine, Commodities::Marble, Commodities::Honey};
    for (size_t slot = 1; slot <= std::size(kGoods); ++slot) {  // shelves count from 1
        settings.TributeHall_Slot_Commodity[slot] = kGoods[slot - 1];
        // Gives 2400, 1200 and 800, so that the shelves differ.
        settings.TributeHall_Slot_CurrentAmount[slot] = int32_t(2400 / slot);
    }
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // Together the two spans make 86,400 seconds: the shelves are reset once a day, and 50,000
    // seconds of this day are over.
    settings.TributeHall_LastReset = now - 50'000s;
    settings.TributeHall_NextReset = now + 36'400s;
    client.user.tribute.nextCollectionTime = now - 1min;
    std::vector<int32_t>& votes = client.things.tributeVotes[0];  // those on the third shelf's next goods
    votes.clear();
    // Steps of 7 within 23 give 0, 7, 14, 21, 5 and so on; the first 23 numbers are all different.
    for (int32_t commodity = 0; commodity < int32_t(kNumCommodities); ++commodity)
        votes.push_back(commodity * 7 % 23);  // arbitrary numbers
}

void openHall(ui::UICanvasManager& canvas, int ownSeat = kOwnSeat)
{
    // The data has to be there first, because the scene opens the hall and its panel as soon as it
    // starts.
    fillHall(canvas.client, ownSeat);
    // Calls the scene updater itself and so passes by the CanViewSenate check that register_senate
    // puts before it.
    canvas.client.scenes.OpenSenateScene();
    canvas.openOnce<SenatePanel>();  // the scene does this only at its start, and the previous sample closed the panel
    // The data was written straight into the client, so the change is reported here, once the
    // panel is open to hear of it.
    canvas.client.notices.changed(Topic::Senate);
    canvas.client.notices.deliver();
}

/// Opens the panel of a seat within the player's reach, either a taken or a free one.
void openSeat(ui::UICanvasManager& canvas, bool isTaken)
{
    openHall(canvas);
    // Seats within reach of kOwnSeat, which openHall gives to the player by default. Both must
    // stay the same seat.
    const auto seats =
        allWhere(SenateStructure::getAllMoveableNodes(SenateStructure::getNode(kOwnSeat)), [&](const SenateNode* seat) {
            return bool(canvas.client.things.senate.find(seat->nodeID)) == isTaken;
        });
    // back() needs at least one match. Whoever changes kOwnSeat or the percentages in fillHall has
    // to check that both a taken and a free seat remain within reach.
    SenateHall::of(canvas)->select(seats.back()->nodeID);
}

}

void samples_senate(ui::Samples& samples)
{
    samples.add("SenatePanel", [](ui::UICanvasManager& canvas) { openHall(canvas); });
    samples.add("SenatePanel, from the circle", [](ui::UICanvasManager& canvas) { openHall(canvas, kSeatInCircle); });
    samples.add("SenatePlayerUI", [](ui::UICanvasManager& canvas) { openSeat(canvas, /*isTaken=*/true); });
    samples.add("SenatePlayerUI, free seat", [](ui::UICanvasManager& canvas) { openSeat(canvas, /*isTaken=*/false); });
    // The hall is opened in the preparing step, because the sample itself uses the result of
    // find() without a check.
    samples.add(
        "SenateGodsPanel", [](ui::UICanvasManager& canvas) { canvas.find<SenatePanel>()->ShowGodsPanel(); },
        /*before=*/[](ui::UICanvasManager& canvas) { openHall(canvas); });
    // Without a seat for the player, the senate panel is opened in the state that this sample is
    // named after.
    samples.add("SenateAntechamberPanel", [](ui::UICanvasManager& canvas) { openHall(canvas, SenateHall::kNoSeat); });
    for (int page = 0; page < 4; ++page)
        samples.add("SenateTutorialPanel, " + std::to_string(page + 1), [page](ui::UICanvasManager& canvas) {
            // The tutorial panel can be found only after the senate panel has shown it. Pages
            // count from 0, the sample names from 1.
            openHall(canvas);
            canvas.find<SenatePanel>()->ShowSenateTutorialPanel();
            canvas.find<SenateTutorialPanel>()->ShowPage(page);
        });
    for (const std::string suffix : {"", ", vote", ", target"})
        samples.add("PnlTributeHallSimplified" + suffix, [suffix](ui::UICanvasManager& canvas) {
            openHall(canvas);
            // Filled before the panel is opened, so that it finds the goods at its start.
            fillShelves(canvas.client);
            ui::makeHome(canvas);  // a suburb that can get the tribute
            auto& panel = canvas.open<PnlTributeHallSimplified>();
            const ui::Item root(&panel.fader());
            // Taps are imitated by calling the item's methods by name. The compiler doesn't check
            // these names, so they must be kept equal to those in the panel's root item.
            if (suffix == ", vote") QMetaObject::invokeMethod(root.get(), "voteTapped", Q_ARG(int, 0));
            if (suffix != ", target") return;
            QMetaObject::invokeMethod(root.get(), "shelfTapped", Q_ARG(int, 0));
            // Follows the tap on a shelf, since a target is chosen for the goods of that shelf.
            QMetaObject::invokeMethod(ui::Item(root, "mainPanel/Content/target").get(), "chosen", Q_ARG(int, 0));
        });
    samples.add("SenateAccessPanel", [](ui::UICanvasManager& canvas) { canvas.open<SenateAccessPanel>(); });
}
