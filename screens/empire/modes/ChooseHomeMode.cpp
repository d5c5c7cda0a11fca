/*
 * Runs the search for a suburb's new plot on the empire map, from the first hint to its resumption
 * after a look at a city. An offer tells which suburb is meant and whether it is founded or moved;
 * the mode keeps it while the player looks around. Since the suburb can change in the meantime,
 * the code derives the offer anew from its city ID wherever it matters and doesn't rely on the
 * stored one.
 */
#include "screens/empire/modes/ChooseHomeMode.h"

#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "loc/Markup.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/NewHome.h"
#include "model/rules/Belongings.h"
#include "model/rules/Relocation.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/PnlEmpireLegion.h"
#include "screens/empire/PnlJoinCity.h"
#include "screens/empire/PnlSelectValidPositionToSendLegion.h"
#include "ui/Descriptions.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"

using namespace Loc::EmpireMap;

namespace {

// Builds the text about open provinces. A suburb that isn't found counts as having the homeland
// only. A founding gets one sentence; a move gets the paid rule, preceded by the free move if the
// current city still grants one.
std::string describeAllowedCities(const Client& client, const HomeOffer& offer)
{
    const PlayerCityData* suburb = findSuburb(client.user, offer.cityID);
    const int allowedLevel = suburb ? suburb->allowedProvinceLevel : kHomeland;
    if (!offer.isMove()) return ui::GetStringOfAllowedProvinceLevelsForFounding(allowedLevel);
    const std::string freeMove = Loc::SuburbPanel::key_freeMigrationHelp1();
    const std::string paidMove = ui::GetStringOfAllowedProvinceLevelsForRelocation(allowedLevel);
    if (!hasFreeMove(client.user, offer.currentShardID)) return paidMove;
    // If only the homeland is open, `freeMove` has already named it.
    if (allowedLevel < kInnerEmpire) return freeMove + "\n\n" + Loc::SuburbPanel::key_freeMigrationHelp2();
    return freeMove + "\n\n" + paidMove;
}

}

ChooseHomeMode::ChooseHomeMode(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& offer)
    : ReachMode(canvas, map,
                [&client = canvas.client, id = offer.cityID](int64_t shardID) {
                    // The home may have been lost since the start.
                    return canLiveIn(client, offerFor(client, id), shardID);
                }),
      offer(offer)
{
}

// Clears the map of panels that belong to other tasks before it asks, because ask() opens the
// prompt and refreshes the map.
bool ChooseHomeMode::begin()
{
    m_canvas.fadeAway<PnlEmpireLegion>();
    // Of an earlier choice; it may only be hidden.
    if (auto* formerChoice = m_canvas.find<PnlJoinCity>()) formerChoice->DestroyPanel();
    const bool isHomeless = m_canvas.client.user.cities.NumPlayerCities() == 0;
    ask({.task = offer.isMove() ? key_ChooseWhereToMove() : key_ChooseWhereToFound(),
         .note = key_GreyCitiesAreClosed(),
         .sprite = "IcnForum",
         .cancelText = isHomeless ? "" : Loc::General::key_NotNow(),
         .isBesideCities = true});
    return true;
}

void chooseHome(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& offer, ProvinceZones region)
{
    constexpr double kShownHeight = 420;  // map units; shows a few provinces
    // No region, or the one in which the suburb already lies, leaves the choice open. A move then
    // starts at the present home. A founding, or a wish for another region, starts at a suggested
    // city instead.
    const bool isAnyRegion = region == ProvinceZones::none || region == regionOf(offer.currentShardID);
    const bool startsAtHome = offer.isMove() && isAnyRegion;
    const int64_t firstShown = startsAtHome ? offer.currentShardID : suggestCity(canvas.client, offer, region);
    canvas.modes.begin<ChooseHomeMode>(canvas, map, offer);
    map.flyNear(firstShown, kShownHeight);
    ui::CreateQuestionPanel(canvas, {.heading = Loc::General::key_Information(),
                                     .message = describeAllowedCities(canvas.client, offer),
                                     .answers = {{Loc::General::key_Ok()}},
                                     .advisor = AdvType::sntr});
}

void continueChoice(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& interrupted)
{
    // A negative city ID means that no search was interrupted. The comparison fails once the
    // suburb has moved or is lost, because the offer derived now differs from the stored one. A
    // search that chooseFirstHome() has just begun isn't replaced either.
    const bool isStillWanted = interrupted.cityID >= 0 && !canvas.modes.as<ChooseHomeMode>() &&
                               offerFor(canvas.client, interrupted.cityID) == interrupted;
    if (isStillWanted) canvas.modes.begin<ChooseHomeMode>(canvas, map, interrupted);
}

void chooseFirstHome(ui::UICanvasManager& canvas, EmpireMap& map)
{
    const HomeOffer offer = offerForHomeless(canvas.client);
    if (offer.cityID < 0) return;
    // The mode begins before a city is suggested, so the player can search the map even if there
    // is none to show; only the message is left out then.
    canvas.modes.begin<ChooseHomeMode>(canvas, map, offer);
    const int64_t city = suggestCity(canvas.client, offer);
    const VillageMapData* place = canvas.client.empire.GetVillageMapDataFromShardID(city);
    if (!place) return;
    map.show(city);
    ui::CreateQuestionPanel(
        canvas, {.heading = Loc::General::key_Information(),
                 .message = fill(key_YouHaveNoCity(), {HighlightText(place->cityName)}),
                 .answers = {{.text = Loc::General::key_Ok(),
                              .action = [&canvas, city] { canvas.to<ui::ways::Empire>().OpenEmpireCityPanel(city); },
                              .costsNothing = true}},
                 .advisor = AdvType::bldr});
}

// A running search comes first, then a player without a city, then the displayed city. The order
// matters: a homeless player has no displayed city from which an offer could be derived.
HomeOffer currentOffer(const ui::UICanvasManager& canvas)
{
    const Client& client = canvas.client;
    // The suburb may have been lost since the search began. Then it can be founded anew instead of moved.
    if (const auto* mode = canvas.modes.as<ChooseHomeMode>()) return offerFor(client, mode->offer.cityID);
    if (client.user.cities.NumPlayerCities() == 0) return offerForHomeless(client);
    return offerFor(client, client.user.cities.GetCityID(client.game.PlayingShardID));
}
