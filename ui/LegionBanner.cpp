#include "ui/LegionBanner.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/ArmyTexts.h"
#include "loc/Refusals.h"
#include "model/rules/Legions.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Profile.h"

namespace ui {

void LegionBanner::ShouldShowLegionIcon(int legionNum) const
{
    const Text emblem = legionNum > 0 ? GetLegionIcon(legionNum) : Text();
    set("flag", emblem);
}

void LegionBanner::showOwn(const Client& client, const Legion& legion, const std::string& march) const
{
    ShouldShowLegionIcon(legion.legionNameID);
    UpdateGodBanner(client.alliance.getUserHouse());
    std::string text = GetLegionName(legion.legionNameID);
    addPart(text, "\n", march);
    if (!hasTroops(legion)) text += "\n" + explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY);
    SetSubHeadingText(text);
}

void LegionBanner::UpdateGodBanner(SenateGods god) const { set("god", toInt(god)); }

void LegionBanner::showLeader(UICanvasManager& canvas, int64_t userID) const
{
    const Client& client = canvas.client;
    UpdateUserSeal(sealOf(client, userID), client.user.names.getUserRank(userID));
    UpdateGodBanner(client.things.alliances.houseOfPlayer(userID));
    const auto& profile = canvas.to<ways::Profile>();
    if (profile.canOpenPlayer()) SetButtonListener([&profile, userID] { profile.OpenPlayer(userID); });
}

void LegionBanner::ShouldShowCountAndRightIcon(const Text& sprite, const Text& count) const
{
    set("sprite", sprite);
    set("count", count);
}

void LegionBanner::SetButtonListener(const Action& action) const
{
    enable(bool(action));
    if (action) onClick(action);
}

}
