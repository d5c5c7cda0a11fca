/*
 * Registers two sample screens of the army, each as a function that opens one panel on the canvas
 * it is given. The barracks sample first changes the client's user data, because its panel
 * receives only IDs. The troop info sample passes its pages directly to the panel.
 */
#include "base/Find.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "screens/army/SubPnlBarracks.h"
#include "screens/army/TroopInfoPanel.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

// Shared by the legion, its cohorts and the call that opens the panel, so that all three refer to
// the same legion.
constexpr int kLegionID = 7;

/// Returns a legion of seven cohorts: full ones, incomplete ones, one without troops, and one without a troop type.
Legion sampleLegion(int64_t userID)
{
    Legion legion{.UserID = userID, .legionID = kLegionID, .legionNameID = 5};
    // The list of formations is optional, so it has to exist before the loop appends to it.
    legion.formations.emplace();
    using enum TroopTypes;
    // Counts are measured against the soft cap of 4 below: 4 is full, 2 or 3 incomplete, 0 empty.
    // The setup IDs run from 1 to 7, as each is the list's size before the append, plus one.
    for (const auto& [troop, count] : {std::pair(Rabble, 4),
                                       {LightInfantry, 2},
                                       {RangedArcher, 4},
                                       {Legionary, 3},
                                       {HeavyCavalry, 4},
                                       {Sapper, 0},
                                       {TroopTypes(-1), 0}})
        legion.formations->push_back({.setupID = int64_t(legion.formations->size()) + 1,
                                      .legionID = kLegionID,
                                      .troopType = troop,
                                      .currentOccupancy = count,
                                      .softCap = 4});
    return legion;
}

}

void samples_army(ui::Samples& samples)
{
    samples.add("SubPnlBarracks", [](ui::UICanvasManager& canvas) {
        // The legion has archers, although the player hasn't researched them.
        eraseFrom(canvas.client.user.researches, Researches::Troop_RangedArcher, &ResearchItem::researchItem);
        // Must come before the panel is opened with this legion's ID.
        canvas.client.user.legions.setLocalUserLegion(sampleLegion(canvas.client.user.userID));
        canvas.open<SubPnlBarracks>(/*buildingID=*/-1, kLegionID);
    });
    samples.add("TroopInfoPanel", [](ui::UICanvasManager& canvas) {
        canvas.open<TroopInfoPanel>(std::vector<TroopInfoPanel::Page>{{eTroopType::romanArcher, 3},
                                                                      {eTroopType::romanVelite, 12},
                                                                      {eTroopType::romanHeavyCav, 20}},
                                    /*firstShown=*/1);
    });
}
