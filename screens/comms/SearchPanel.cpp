/*
 * Lets the player pick the recipients of a letter from several lists of names or a search, working
 * on a copy of the draft's recipients. The copy is written back to the draft when the player
 * confirms or when keepChoice() finds a difference. Switching lists goes through show(), and both
 * a switch and a changed choice end in populateSearchList(), which rebuilds the offered and the
 * chosen rows from scratch. Rows for a whole group bypass the copy and go straight to the frame.
 */
#include "screens/comms/SearchPanel.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/comms/PlayerMail.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/Markup.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/SendMail.h"
#include "model/politics/Members.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "screens/comms/NameSearch.h"
#include "ui/Dialogs.h"

#include <algorithm>

using namespace Loc::General;
using namespace Loc::Tooltips;

// The frame and the copied recipients must be set before show(), which builds rows from both, and
// setUpListButtons() must have filled m_lists by then, because show() looks up the button there.
void SearchPanel::Init(BehaviourPnlCommunications& frame)
{
    m_frame = &frame;
    m_recipients = frame.draft.recipients;
    m_search.setHint(key_EnterUsernameEllipsis());
    m_search.set("minLength", GameSettings::MIN_USERNAME_SEARCH_LENGTH);
    m_search.onAsk(
        [this](const QString&) {
            // The names are stored before show(), which reads m_found at once to build its rows.
            searchNames(client, m_search, lifetime, [this](std::vector<std::string> names) {
                m_found = std::move(names);
                show(List::Found);
            });
        },
        /*onEmptied=*/[this] {  // also called when the text is too short for a search
            // A text that is too short but not empty leaves the current list in place.
            if (m_search.text().isEmpty()) show(List::Recent);
        });
    setUpListButtons();

    const auto toggleStar = [this](const RecipientRow& row, const QString&) { toggleFavourites(row.name); };
    root.set("starHint", ui::hint(key_MailPanelAddFavouritesTitle(), key_MailPanelAddFavouritesBody()));
    root.set("unstarHint", ui::hint(key_MailPanelRemoveFavouriteTitle(), key_MailPanelRemoveFavouriteBody()));
    // A name chosen in this list stays visible, so without this check a second tap would add it
    // twice.
    m_results.onTap([this](const RecipientRow& row) {
        if (!row.isAlreadyChosen) ShouldAddToRecipientList(row);  // adds a player, or chooses a whole group
    });
    m_results.onAct(toggleStar);
    m_chosen.onTap([this](const RecipientRow& row) {
        std::erase(m_recipients, row.name);
        populateSearchList();
    });
    m_chosen.onAct(toggleStar);
    m_chosen.setEmptyText(Loc::Comms::key_ChooseNamesOnTheLeft());
    m_ok.setText(key_Ok());
    m_ok.setHint(key_MailPanelConfirmButtonTitle(), key_MailPanelConfirmButtonBody());
    // The draft is written first, so that it already holds the choice when the frame is told.
    m_ok.onClick([this] {
        addressLetter();
        m_frame->onRecipientsChosen();
    });
    // toggleFavourites() doesn't rebuild the rows itself; this handler is what refreshes them.
    onChange({Topic::Mail}, [this] { populateSearchList(); });
    show(List::Recent);
    m_search.focus();
}

// Setting the kind as well turns a draft that was addressed to a whole group into one for the
// named players.
void SearchPanel::addressLetter() const
{
    m_frame->draft.recipients = m_recipients;
    m_frame->draft.kind = MailType::Normal;
}

void SearchPanel::keepChoice() const
{
    // A draft to a whole alliance has an empty list, and so has the untouched copy; going on would
    // turn it into a normal letter to nobody. The order counts too: removing A from {A, B} and
    // adding it again gives {B, A}, which is a change.
    if (m_recipients == m_frame->draft.recipients) return;  // perhaps a whole alliance, which has no names
    addressLetter();
    m_frame->keepDraft();
}

void SearchPanel::setUpListButtons()
{
    const Alliances& alliances = client.things.alliances;
    const Shard* shard = client.scenes.shownCity();
    std::vector<ui::Option> options;
    // Both vectors grow together, so a button's index is also the index of its list in m_lists,
    // even when some buttons are left out.
    const auto add = [&](List list, ui::Option option) {
        m_lists.push_back(list);
        options.push_back(std::move(option));
    };
    const bool isCity = shard && ShardIdentifier::isPlayerShard(shard->ShardID);
    // Newcomers may look at a city of the main world, but few there get letters from the island.
    if (isCity && ShardIdentifier::isFeedInShard(shard->ShardID) == client.game.isOnFeedInWorld())
        add(List::City, {.text = key_City(), .hint = key_MailPanelCityButtonBody()});
    if (client.alliance.UserAlliance())
        add(List::Alliance, {.text = key_Alliance(), .hint = key_MailPanelAllianceButtonBody()});
    if (SendMail::maySend(MailType::HouseAll, client.user, alliances))
        add(List::House, {.text = key_House(), .hint = key_MailPanelHouseButtonBody()});
    add(List::Favourites, {.sprite = "IcnStar", .hint = key_MailPanelFavouritesBody()});
    m_listButtons.setOptions(options);
    m_listButtons.onTap([this](int index) {  // a second tap returns to the recent recipients
        show(m_lists[index] == m_list ? List::Recent : m_lists[index]);
    });
}

void SearchPanel::show(List list)
{
    m_list = list;
    // Recent and Found have no button, so for them the lookup in m_lists finds no match.
    m_listButtons.select(indexIn(m_lists, list));
    if (list == List::City) m_heading.setText(key_CityMembers());
    else if (list == List::Alliance) m_heading.setText(key_AllianceMembers());
    else if (list == List::House) m_heading.setText(key_HouseMembers());
    else if (list == List::Favourites) m_heading.setText(key_Favourites());
    else if (list == List::Found) m_heading.setText(key_SearchResults());
    else m_heading.setText(key_RecentRecipients());
    // Names chosen in the previous list now count as chosen earlier. If Anna was tapped in one
    // search, she stays in its results, but the next search leaves her out and only the chosen
    // list shows her.
    m_justChosen.clear();
    m_results.showAnew({});  // so that the new list starts at the top
    populateSearchList();
}

// Returns the names unfiltered. populateSearchList() drops those that can't be chosen, and needs
// the full list to explain why nothing is left.
std::vector<std::string> SearchPanel::listedNames() const
{
    if (m_list == List::Found) return m_found;
    if (m_list == List::Recent) return client.mail.contacts(UserConnections::Mail_Recent);
    if (m_list == List::Favourites) return client.mail.contacts(UserConnections::Mail_Favourite);
    std::vector<std::string> names;
    if (m_list == List::City) {
        if (const Shard* shard = client.shards.playingShard())  // by now, the screen may show another map
            for (const ShardResources& slot : shard->getResidents()) names.push_back(slot.SR80_Username());
    } else if (m_list == List::Alliance) {
        if (const Alliance* alliance = client.alliance.UserAlliance())
            for (const AllianceMember& member : membersOf(*alliance))
                if (std::string name = client.user.names.nameOf(member); !name.empty())
                    names.push_back(std::move(name));
    }
    return names;  // none for a house: a letter can only go to all its members
}

// The raw name serves for comparing and storing, while the escaped one is only for display, where
// special characters could be read as markup.
RecipientRow SearchPanel::rowOf(const std::string& name, bool isInRecipientsList) const
{
    return {.id = name,
            .name = name,
            .text = escaped(name),
            .isFavourite = client.mail.isFavourite(name),
            .isInRecipientsList = isInRecipientsList};
}

void SearchPanel::populateSearchList()
{
    std::vector<RecipientRow> rows;
    // Adds a row that stands for a whole group, provided the player may send that kind of letter.
    // With a kind numbered 3, the id would be "<3".
    const auto addAll = [&](MailType kind, const std::string& text) {
        if (!SendMail::maySend(kind, client.user, client.things.alliances)) return;
        const std::string id = "<" + std::to_string(toInt(kind));  // no player's name can equal it
        rows.push_back({.id = id, .text = text, .kind = toInt(kind)});
    };
    if (m_list == List::Alliance) addAll(MailType::Alliance, key_MailAllAllianceMembers());
    if (m_list == List::House) {
        addAll(MailType::HouseAll, key_MailAllHouseMembers());
        const Alliance* ownAlliance = client.alliance.UserAlliance();
        // A count of 1 gives no row, a count of 2 does. The null check comes first because the
        // count dereferences the alliance.
        const bool houseHasOtherAlliances =
            ownAlliance && client.things.alliances.countInHouse(HouseIDForClient(*ownAlliance)) > 1;
        if (houseHasOtherAlliances) addAll(MailType::HousePrinceps, key_MailAllHousePrinceps());
    }
    const std::vector<std::string> names = listedNames();
    for (const std::string& name : names) {
        const bool isChosen = contains(m_recipients, name);
        const bool canReceive = name != client.user.m_userName && !client.mail.isBlocked(name);
        // A name chosen since the list was opened stays in it; one chosen earlier is left out.
        const bool wasChosenEarlier = isChosen && !m_justChosen.contains(name);
        if (!canReceive || wasChosenEarlier) continue;
        rows.push_back(rowOf(name, /*isInRecipientsList=*/false));
        rows.back().isAlreadyChosen = isChosen;
    }
    // This looks at the unfiltered names: if a search finds just one blocked player, no row
    // remains and the text tells why. A search that finds nobody reaches the unknown-user text
    // instead.
    const bool isBlocked = std::ranges::any_of(names, [&](const auto& name) { return client.mail.isBlocked(name); });
    if (isBlocked) m_results.setEmptyText(key_BlockedUsers());
    // Other names that are left out above, such as the player's own, need no explanation.
    else if (!names.empty()) m_results.setEmptyText({});
    else if (m_list == List::Found) m_results.setEmptyText(Loc::Refusals::key_GENERIC_UNKNOWN_USER());
    else m_results.setEmptyText(Loc::Comms::key_NoNamesHere());
    m_results.show(std::move(rows));

    std::vector<RecipientRow> chosen;
    // No filter applies here, so a recipient who has been blocked since stays visible and can be
    // removed.
    for (const std::string& name : m_recipients) chosen.push_back(rowOf(name, /*isInRecipientsList=*/true));
    m_chosen.show(std::move(chosen));
    // While the choice isn't confirmed, a tap beside the panel doesn't close it.
    root.set("holdsInput", m_recipients != m_frame->draft.recipients);
    m_count.setText(key_Recipients() + " (" + std::to_string(m_recipients.size()) + "/" +
                    std::to_string(GameSettings::MAX_GROUP_MAIL_RECIPIENTS) + ")");
}

// A group's kind is passed on at once, without touching m_recipients. A single name is added only
// below the limit; at the limit an error appears and the choice stays as it was.
void SearchPanel::ShouldAddToRecipientList(const RecipientRow& row)
{
    if (const auto kind = MailType(row.kind); kind != MailType::Normal) return m_frame->addressToAll(kind);
    constexpr int kMaxRecipients = GameSettings::MAX_GROUP_MAIL_RECIPIENTS;
    if (m_recipients.size() >= size_t{kMaxRecipients})
        return ui::ShowError(canvas, fill(Loc::Comms::key_MostRecipients(), {std::to_string(kMaxRecipients)}));
    m_recipients.push_back(row.name);
    // Must come before the rebuild, or the tapped row would count as chosen earlier and vanish
    // from the list.
    m_justChosen.insert(row.name);
    populateSearchList();
}

void SearchPanel::toggleFavourites(const std::string& name)
{
    client.mail.setContact(name, UserConnections::Mail_Favourite, !client.mail.isFavourite(name));
}
