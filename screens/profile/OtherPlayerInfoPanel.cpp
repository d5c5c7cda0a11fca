/*
 * Builds the profile of another player in stages. Init() sets up the controls and draws at once
 * what the client already knows, then asks for the place in the ranking and for the user's
 * details. Each result is kept in a member and SetPlayerInfo() draws everything again, so the two
 * may come in either order. The menu of actions is filled separately by UpdateButtonTexts(), which
 * runs again when the mail data changes or the player proves to be out of reach. Leaving for a
 * letter or a city destroys the panel.
 */
#include "screens/profile/OtherPlayerInfoPanel.h"

#include "client/Act.h"
#include "client/Things.h"
#include "client/comms/PlayerMail.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/UserInfo.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Senate.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/ErrorCodes.h"
#include "screens/profile/ProfileFacts.h"
#include "ui/CitySelectorItem.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/SupportServiceManager.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Scenes.h"

using namespace Loc::General;
using namespace Loc::Tooltips;

void OtherPlayerInfoPanel::Init(int64_t userID, Action goBack)
{
    // This has to be set before the first drawing below, as the drawing methods read the player
    // from here and take no ID.
    lastUserID = userID;
    keepClearOfSenatePanel(client, root);
    heading.setText(key_OtherPlayerInfoPanelHeading());
    if (goBack) SetBackButtonListener([this, goBack = std::move(goBack)] { FadeAwayAndDestroyPanel(goBack); });
    root.set("gloryName", key_StoredGlory());
    root.set("citizensName", key_Citizens());
    root.set("visitHint", key_OtherPlayerInfoGoToPlayerButtonBody());
    m_cities.onAct([this](const ProfileCity& city, const QString&) { visit(city.id); });
    btnSettings.setHint(key_OtherPlayerInfoPlayerOptionsTitle(), key_OtherPlayerInfoPlayerOptionsBody());
    btnSettings.onClick([this] { m_actionMenu.open(btnSettings); });
    m_actionMenu.setStayingOpen(true);
    // CityShown is among the topics because cities() marks the city whose map is open.
    onChange({Topic::Empire, Topic::CityShown, Topic::Senate}, [this] { SetPlayerInfo(); });
    // Favourites and blocked players come from the mail data, and they decide the wording of the
    // menu and what its entries do.
    onChange({Topic::Mail}, [this] { UpdateButtonTexts(); });
    SetPlayerInfo();
    UpdateButtonTexts();
    findPlaceInRanking(*this, userID, [this](int placeInRanking) {
        m_placeInRanking = placeInRanking;
        SetPlayerInfo();
    });

    m_cities.setLoading();
    askAboutUser(client, userID, lifetime, [this](const GetUserInfoData_ReturnData& reply) {
        // Loading ends with a failed answer too. Of the failures, only an unknown user counts as
        // out of reach.
        m_cities.setLoading(false);
        if (reply.Success && reply.userInfo) show(*reply.userInfo);
        else if (reply.ErrorCode == toInt(ErrorCodes::ERROR_CODE_GENERIC_UNKNOWN_USER)) showOutOfReach();
    });
}

void OtherPlayerInfoPanel::show(const UserInfoData& info)
{
    m_info = info;
    // This method is public and can be called without the request in Init(), so it ends the
    // loading state itself.
    m_cities.setLoading(false);
    SetPlayerInfo();
}

/// The player has left the game, but the name still stands in a letter or a list. Or a newcomer looks at a city of the
/// main world, whose simulated citizens get no letters from the island.
void OtherPlayerInfoPanel::showOutOfReach()
{
    m_isInReach = false;
    m_cities.setEmptyText(client.game.isOnFeedInWorld() ? Loc::Comms::key_NoPostFromIsland()
                                                        : Loc::Comms::key_WriterIsGone());
    // The flag must be set before the menu is filled. The menu then loses the message entry, and
    // keeps the entries for favourite and block only where there is one to take back.
    UpdateButtonTexts();
}

void OtherPlayerInfoPanel::SetPlayerInfo()
{
    const PlayerNames& names = client.user.names;
    m_seal.UpdateSealToUserID(lastUserID, /*andSetInteractable=*/false);
    // The rank from the server's answer comes first. Until there is one, the rank stored with the
    // names is used.
    m_seal.SetTxtAndSurroundRank(m_info ? m_info->rank : names.getUserRank(lastUserID));
    m_seal.ShowLeaderIconFromShardResources(client.shards.citizen(lastUserID));
    txtName.setText(ui::FormatUsernameString(names.getUserName(lastUserID), client.user.m_userName));

    ProfiledPerson person{.userID = lastUserID, .placeInRanking = m_placeInRanking};
    if (m_info) {
        // This counts the cities in the answer, while cities() leaves out those without map data.
        // With three cities in the answer and one of them not on the map, the count is 3 but the
        // list has two rows.
        person.numCities = int(elementsOf(m_info->cities).size());
        person.seat = m_info->senatePosition;
        // The text for an empty list is set only once the details are there. Without them, a text
        // set by showOutOfReach() survives later redraws.
        m_cities.setEmptyText(client.things.senate.isSeated(lastUserID) ? Loc::Senate::key_SeatCanBeTaken()
                                                                        : key_HasNoSuburb());
    }
    m_facts.setLines(profileFacts(*this, person));
    m_cities.show(cities());
}

std::vector<ProfileCity> OtherPlayerInfoPanel::cities() const
{
    std::vector<ProfileCity> cities;
    if (!m_info) return cities;
    for (const UserInfoCityInfo& info : elementsOf(m_info->cities)) {
        const VillageMapData* mapData = client.empire.GetVillageMapDataFromShardID(info.shardID);
        // Name, picture and god come from the map data, so a city without it is skipped before a
        // row is added. Otherwise a half-filled row would stay in the list.
        if (!mapData) continue;
        ProfileCity& city = cities.emplace_back();
        city.id = info.shardID;
        city.name = mapData->cityName;
        city.sprite = ui::cityPicture(mapData->cityLevelBand()).toStdString();
        city.level = withColon(key_ForumLevel(), info.forumLevel);
        city.glory = FormatNumberToStringWithCommas(info.glory);
        city.citizens = std::to_string(mapData->activePlayerCount());
        city.god = toInt(client.empire.GetHouseGod(*mapData));
        city.isMapOpen = client.scenes.isCityShown(info.shardID);
    }
    return cities;
}

/// Fills the menu with the actions that concern this player.
void OtherPlayerInfoPanel::UpdateButtonTexts()
{
    const std::string name = client.user.names.getUserName(lastUserID);
    const bool isFavourite = client.mail.isFavourite(name);
    const bool isBlocked = client.mail.isBlocked(name);
    // Returns an action for the menu. Name and target state are copied when the menu is filled,
    // and callers pass the opposite of the present state: for a favourite, isOn is false and the
    // entry removes it. A menu that wasn't refilled after a change would repeat the old order.
    const auto changeContact = [this, name](UserConnections kind, bool isOn) {
        return [this, name, kind, isOn] { client.mail.setContact(name, kind, isOn); };
    };
    std::vector<ui::SmallOptionsPanel::Option> options;
    // A message needs both a player in reach and a way to open the letters, which may be empty.
    if (m_isInReach && canvas.to<ui::ways::Comms>().OpenCommunicationsPanel)
        options.push_back({.text = key_Message(), .action = [this] { DoOnMessageButtonPress(); }, .sprite = "IcnMail"});
    // A blocked player can't become a favourite.
    if (m_isInReach || isFavourite)
        options.push_back({.text = isFavourite ? key_Unfavourite() : key_Favourite(),
                           .action = changeContact(UserConnections::Mail_Favourite, !isFavourite),
                           .sprite = "star1",
                           .reason = isBlocked ? key_BlockedUsers() : ""});
    if (m_isInReach || isBlocked)
        options.push_back({.text = isBlocked ? key_Unblock() : key_Block(),
                           .action = changeContact(UserConnections::Mail_Blocked, !isBlocked),
                           .sprite = "IcnBlock",
                           .isDangerous = !isBlocked});
    options.push_back({.text = key_Report(),
                       .action = [this] { ui::SupportServiceManager::OpenReportPlayer(canvas); },
                       .sprite = "IcnInfo",
                       .isDangerous = true});
    // Only the title gets the escaped name. The contact actions above use the name as it is,
    // because contacts are looked up by it.
    m_actionMenu.SetupPanel(escaped(name), options, ui::sealOf(client, lastUserID));
}

/// The letter's panel returns here, both after sending and by its back button.
void OtherPlayerInfoPanel::DoOnMessageButtonPress()
{
    // The way back captures the canvas and the user ID instead of this panel, which is destroyed
    // right after. Returning therefore opens a new profile.
    canvas.to<ui::ways::Comms>().OpenCommunicationsPanel(
        ui::Panels::compose, client.user.names.getUserName(lastUserID),
        [&canvas = canvas, userID = lastUserID] { canvas.to<ui::ways::Profile>().OpenPlayer(userID); });
    DestroyPanel();
}

void OtherPlayerInfoPanel::visit(int64_t shardID)
{
    // The own profile may wait behind the ranking that led here. It would return over the suburb.
    if (auto* ownProfile = canvas.find("PnlPlayerInfoAndRankUp")) ownProfile->DestroyPanel();
    // The suburb is opened first because lastUserID belongs to this panel, which the next line
    // destroys.
    canvas.to<ui::ways::Scenes>().ShowForum(shardID, lastUserID);
    DestroyPanel();
}
