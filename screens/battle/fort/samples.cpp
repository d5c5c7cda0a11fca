/*
 * Fills the client with invented data and opens real screens on it, so that they can be looked at
 * without a server's reply. Each sample first grants research and coins, then builds a legion and
 * stores it with the user, and only then opens its screen, which is given little more than the
 * legion's ID. The samples write into the client's own user data, so what one sets stays there for
 * the next.
 */
#include "battle/forts/FortItems.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/ResearchQueue.h"
#include "screens/battle/fort/PnlSelectInCityTargetToAttack.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

// Some and BeingRepaired damage the same items; the latter also sets the fort's `repairing` flag.
enum class Damage { None, Some, BeingRepaired };

/// Opens the plan of a legion's marching fort.
void openFort(ui::UICanvasManager& canvas, Damage damage)
{
    ClientUserData& user = canvas.client.user;
    constexpr int kLegionID = 77;
    constexpr int kResearchLevel = 14;
    for (const Researches research :
         {Researches::Legion_Fortifications, Researches::Troop_Rabble, Researches::Troop_LightInfantry,
          Researches::Troop_Legionary, Researches::Troop_RangedArcher, Researches::Fortification_Walls,
          Researches::Fortification_Towers, Researches::Fortification_Firepots, Researches::Fortification_Stake_Traps,
          Researches::Fortification_Scorpio, Researches::Fortification_Onager})
        grantResearch(user, research, kResearchLevel);
    user.coinBase = 4100;
    std::vector<CityDefenseItem> items = battle::defaultCityPlans();
    // Takes buildings and troops alike, as both enums are reduced to the one byte that a fort item
    // has for its type.
    const auto add = [&](auto type, int x, int y) { items.push_back(battle::makeFortItem(uint8_t(type), {x, y})); };
    for (const int x : {25, 41})
        for (const int y : {24, 11}) add(eBuildings::tower, x, y);
    for (int x = 27; x < 40; x += 3) add(eTroopType::romanlegionary, x, 29);
    add(eTroopType::romanArcher, 29, 16);
    add(eTroopType::romanArcher, 37, 16);
    add(eBuildings::onager, 30, 19);
    add(eBuildings::scorpio, 38, 23);
    // Of the items added above, this hits the scorpio in row 23, the towers in row 24 and the
    // legionaries in row 29, but not those in rows 11, 16 and 19. The third damage value
    // alternates with the index: 0 for even items, kFullDamage for odd ones.
    constexpr int kFirstDamagedRow = 22;
    if (damage != Damage::None)
        for (size_t i = 0; i < items.size(); ++i)
            if (items[i].y >= kFirstDamagedRow)
                items[i].damage = {kFullDamage, kFullDamage, uint8_t(i % 2 * kFullDamage), 60};  // of each man

    Legion legion{.UserID = user.userID, .legionID = kLegionID, .legionNameID = 3};
    CityDefenseSetups_Forts& fort = legion.legionFortPlans.emplace();
    fort.legionID = kLegionID;
    // Plan and damage are written from the same list, so it must be complete and its damage set by
    // now.
    fort.setupData = battle::writeFortPlan(items);
    fort.damageData = battle::writeFortDamage(items);
    fort.repairing = damage == Damage::BeingRepaired;
    // Set for every kind of damage; 5000 s show as 1 h 23 min 20 s.
    fort.repairEndTime = canvas.client.serverClock.getCurrentSystemTime() + 5000s;
    // Must come before the map is opened, which gets only the legion's ID.
    user.legions.setLocalUserLegion(legion);
    canvas.client.scenes.OpenBattleMap({BattleOpening::Purpose::PlanLegion, kLegionID, /*cameFromShard=*/true});
}

/// Opens the choice of a target in a city with five players.
void openAttack(ui::UICanvasManager& canvas)
{
    ClientUserData& user = canvas.client.user;
    for (const auto& [research, level] : {std::pair(Researches::CityAttack_GloryRaid, 1),
                                          {Researches::CityAttack_ImperialPointRaid, 3},
                                          {Researches::CityAttack_Pillaging, 6}})
        grantResearch(user, research, level);
    user.rank = 30;
    user.coinBase = 4100;
    const Legion legion{.UserID = user.userID, .legionID = 78};
    user.legions.setLocalUserLegion(legion);
    PreAttackCity_ReturnData reply{.thisShardID = 4711, .legion = legion};
    canvas.client.things.places.at(reply.thisShardID).glory = 1800;
    reply.targets.emplace();
    for (const auto& [name, rank] : {std::pair("Quintus Fabius", 31),
                                     {"Livia Drusilla", 27},
                                     {"Marcus Varro", 24},
                                     {"Decimus Brutus", 240},  // a rank of three digits
                                     {"Flavia Minor", 12}}) {
        // The rank decides what a target offers, so that the rows differ. Rank 31 is odd and above
        // 20: arch, imperial points, goods and houses. Rank 240 has the same without an arch, and
        // rank 12 has none of them. The user IDs, such as 131, stay distinct as long as the ranks
        // do.
        PreAttackInfo& target = reply.targets->emplace_back();
        target.username = name;
        target.userID = 100 + rank;
        target.rank = rank;
        target.hasArch = rank % 2;
        target.hasImperialPoints = rank > 20;
        target.hasCommodity.emplace(kNumCommodities, uint8_t(rank > 12));
        const bool isProtected = rank == 24;  // Marcus Varro, whose row shows a countdown
        if (isProtected) target.cooldownEndTime = canvas.client.serverClock.getCurrentSystemTime() + 20'000s;
        target.houseBrackets.emplace(kNumHouseBrackets, rank > 20);
    }
    // Passes the prepared reply straight to the panel, bypassing the request and the check of
    // `Success` in register.cpp.
    canvas.open<PnlSelectInCityTargetToAttack>(legion.legionID, reply);
}

}

void samples_fort(ui::Samples& samples)
{
    samples.add("PnlFortPlanning", [](ui::UICanvasManager& canvas) { openFort(canvas, Damage::None); });
    samples.add("PnlFortPlanning, damaged", [](ui::UICanvasManager& canvas) { openFort(canvas, Damage::Some); });
    samples.add("PnlFortPlanning, being repaired",
                [](ui::UICanvasManager& canvas) { openFort(canvas, Damage::BeingRepaired); });
    samples.add("PnlSelectInCityTargetToAttack", openAttack);
}
