/*
 * Fills the four tutorial pages once, when the panel opens, and then only turns them. The number
 * of the current page lives in the QML root's "page" property: a tap sends a direction, and
 * ShowPage keeps the sum in range. The figures in the examples of seat costs come from the
 * functions of SenateStructure rather than from fixed texts. Finishing and closing both end in
 * PressExitButton, which either hands over to the antechamber or fades the panel away.
 */
#include "screens/senate/SenateTutorialPanel.h"

#include "client/Client.h"
#include "client/ClientEnums.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/politics/PlayerSenate.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/Senate.h"
#include "model/politics/Members.h"
#include "model/politics/SenateStructure.h"
#include "screens/senate/SenatePanel.h"
#include "screens/senate/SenateWords.h"
#include "ui/Descriptions.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"

using namespace Loc::Senate;
using namespace Loc::General;

namespace {

/// Returns the index of the seat's chamber on the last page: from 0, the antechamber, to 4, the emperor's seat. Players
/// without a seat begin in the antechamber.
int chamberOf(int nodeID)
{
    // The result is an index into the "chambers" list of setExamples, so the two have to keep the
    // same order. Index 3, the conclave, covers every location that isn't named here.
    switch (getSenateLocation(nodeID)) {
    case ClientSenateLocation::none:
    case ClientSenateLocation::antechamber: return 0;
    case ClientSenateLocation::lowerChamber: return 1;
    case ClientSenateLocation::upperChamber: return 2;
    case ClientSenateLocation::emperor: return 4;
    default: return 3;
    }
}

}

void SenateTutorialPanel::Init()
{
    // Read once, so the last page keeps its text while the panel is open, even if the player's
    // seat changes. PressExitButton asks again.
    const bool hasSeat = client.senate.IsUserInSenate();
    const ui::TitledText pages[kPages] = {{key_SenateTutorialHeading1(), key_SenateTutorialBody1()},
                                          {key_SenateTutorialHeading2(), key_SenateTutorialBody2()},
                                          {key_SenateTutorialHeading3(), key_SenateTutorialBody3()},
                                          {hasSeat ? key_SenateTutorialHeadingSeated() : key_SenateTutorialHeading4(),
                                           hasSeat ? key_SenateTutorialBodySeated() : key_SenateTutorialBody4()}};
    QVariantList shownPages;
    for (const auto& [title, body] : pages) shownPages << QVariantMap{{"title", Text(title)}, {"text", Text(body)}};
    root.set("pages", shownPages);
    root.set("exitText", key_Got_it());
    setExamples();
    // The direction is added to the page that the QML root holds at that moment.
    root.onTapped("turned(int)", [this](int direction) { ShowPage(root.value("page").toInt() + direction); });
    root.onTapped("finished()", [this] { PressExitButton(); });
    ShowPage(0);
}

// Turning past either end stays on that page: from page 3, a step of +1 gives 4, which becomes 3,
// and from page 0, a step of -1 gives 0.
void SenateTutorialPanel::ShowPage(int index) { root.set("page", std::clamp(index, 0, kPages - 1)); }

/// Fills the pages with examples: a rich senator's points, a god after five days, and the player's own seal on a seat.
void SenateTutorialPanel::setExamples()
{
    using namespace SenateStructure;
    // The same constants feed the seat's cost, the gods' multiplier and the hourly total, so the
    // three lines of the example belong together. Changing one here changes all the lines that
    // depend on it.
    constexpr int kRow = 1;  // the circle's row next to the emperor
    constexpr int kDaysInCircle = 1;
    constexpr int kActiveGods = 1;
    constexpr double kSenatePoints = 10'000'000;
    // This is the cost of a whole day; perHour converts it for the total below.
    const int costPerDay =
        calcDailySenatePointCost(generateNodeID(0, kRow), /*inAntechamber=*/false, kDaysInCircle, kActiveGods);
    const auto line = [](const std::string& name, const Text& value, bool isTotal = false) {
        return QVariantMap{{"name", Text(name)}, {"value", value}, {"isTotal", isTotal}};
    };
    root.set("example", key_ForExample());
    root.set("points",
             QVariantMap{{"heading", Text(key_SenatePoints())},
                         {"points", Text(ShortenValString(kSenatePoints))},
                         {"costs", QVariantList{line(key_SeatCost(), seatCost(kRow, kDaysInCircle)),
                                                line(key_GodsMultiplier(),
                                                     "x" + QString::number(GetActiveGodsMultiplier(kActiveGods))),
                                                line(key_HourlySpend(), perHour(costPerDay), /*isTotal=*/true)}}});
    QVariantList prices;
    constexpr int kEmperorsRow = 0;
    // Runs from the last row up to the emperor's. The QML file gets the prices as a plain list, so
    // their order is all that tells them apart.
    for (const int row : {kLastRow, kFirstRowOfLowerChamber, kFirstRowOfUpperChamber, kEmperorsRow})
        prices << perHour(GetSenatePointRowCost(row));
    root.set("prices", prices);
    constexpr int kRate = 2;  // power per day
    constexpr int kCap = 10;  // reached after five days
    // The god is shown at the cap: at 2 a day, five days give 10. Rate and cap have to be changed
    // together if the example is to stay at five days.
    root.set("god", QVariantMap{{"god", toInt(SenateGods::Mars)},
                                {"active", true},
                                {"power", kCap},
                                {"cap", kCap},
                                {"rate", kRate},
                                {"texts", QVariantMap{{"rate", Text(withColon(key_DynamicPowerRate()))},
                                                      {"active", Text(key_Active())}}}});
    root.set("day", key_Day());
    // While no god rules, Mars stands in, so that the page has a god and a description to show.
    const SenateGods ruling =
        client.senate.GetActiveGod() == SenateGods::none ? SenateGods::Mars : client.senate.GetActiveGod();
    root.set("ruling", QVariantMap{{"god", toInt(ruling)},
                                   {"heading", Text(key_CurrentPoliticalCause())},
                                   {"description", Text(GetGodSmallDescription(ruling))}});
    root.set("ownSeat",
             QVariantMap{{"seal", Text(ui::sealOf(client, client.user.userID))},
                         {"god", toInt(client.things.alliances.bannerOf(idOf(client.alliance.UserAlliance())))}});
    // From the lowest to the highest, as chamberOf counts them: a player in the upper chamber gets
    // 2, which is the third entry.
    root.set("chambers", QVariantList{Text(key_Antechamber()), Text(key_LowerChamber()), Text(key_UpperChamber()),
                                      Text(key_Conclave()), Text(key_Seat_Emperor())});
    root.set("ownChamber", chamberOf(client.senate.GetMyNodeID()));
}

void SenateTutorialPanel::PressExitButton()
{
    // The hall's panel may be absent, and then this one simply fades away, as it does for players
    // in the senate. ShowAntechamberPanel is a toggle: it opens the antechamber only while that
    // isn't the current panel already.
    auto* panel = canvas.find<SenatePanel>();
    if (panel && !client.senate.IsUserInSenate())
        panel->ShowAntechamberPanel();  // also closes this panel, as the hall shows one at a time
    else FadeAwayAndDestroyPanel();
}
