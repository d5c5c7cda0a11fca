/*
 * Shows the winner of the latest glory round: the house with its banners and points, and the
 * officers with seal, rank, name and alliance. Everything is filled once in Init from the result
 * held by the alliances. Tapping an officer opens that player's profile, while a tap on a vacant
 * office does nothing.
 */
#include "screens/politics/PnlGloryRoundWinners.h"

#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/epochs/EpochNow.h"
#include "client/player/ClientUserData.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "model/politics/Members.h"
#include "model/rules/TextFilter.h"
#include "ui/GodBanner.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;

void PnlGloryRoundWinners::Init()
{
    const bool isNewEpoch = readEpoch(client.user, client.empire.alliances).hasJustBegun;
    heading.setText(isNewEpoch ? key_LastEpochResult() : key_LastGloryRoundWinners());
    const auto& result = client.empire.alliances.getLatestGloryRoundInfo();
    // Without a result the panel keeps just its heading.
    if (!result) return;
    const auto house = HouseIDForClient(result->houseID);
    for (const char* banner : {"gBannerLeft", "gBannerRight"}) ui::GodBanner(content, banner).SetGod(house);
    Label(content, "txtHouse").setText(getHouseNameFull(house));
    Label(content, "txtNumGlory").setText(fill(key_WithX(), {FormatNumberToStringWithCommas(result->gloryPoints)}));
    QVariantList officers;
    // Vacant offices are shown, too, unless all are vacant.
    const size_t numShown = result->officers.empty() ? 0 : kMaxOfficers;
    // With two officers, rows 0 and 1 are filled and the others up to kMaxOfficers are shown as
    // vacant. Officers beyond kMaxOfficers would not appear.
    for (size_t index = 0; index < numShown; ++index) {
        if (index >= result->officers.size()) {
            officers << QVariantMap{{"name", Text(key_NoDeputatusAppointed())}};
            continue;
        }
        const GloryRoundEndMemberInfo& officer = result->officers[index];
        // Player and alliance names are escaped so that characters in them can't act as markup.
        // The alliance name is censored before that.
        officers << QVariantMap{{"seal", Text(ui::sealOf(client, officer.userID))},
                                {"rank", officer.rank},
                                {"name", Text(escaped(client.user.names.getUserName(officer.userID)))},
                                {"alliance", Text(fill(key_Of(), {escaped(CensorString(officer.allianceName))}))}};
    }
    root.set("officers", officers);
    // The handler keeps its own copy of the officers, so an index still fits the rows drawn here
    // if the alliances later hold another result. The cast to size_t makes a negative index huge,
    // so the same comparison rejects it.
    root.onTapped("officerTapped(int)", [this, officers = result->officers](int index) {
        if (size_t(index) < officers.size())  // vacant offices follow
            canvas.to<ui::ways::Profile>().OpenPlayer(officers[index].userID);
    });
}
