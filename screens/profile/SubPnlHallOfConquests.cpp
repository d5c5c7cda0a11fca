/*
 * Shows the statues of the hall by filter and lets the player put one up, take it down or mark it
 * as a favourite. `m_chosen` connects the parts: Init() and taps on tiles set it, and the texts,
 * request() and both button actions read it. A filter changes the rows but not the choice, so the
 * buttons may act on a statue that the list doesn't show. Taps and changes of the account or city
 * end in UpdateItemsAfterEquippingAndFavouriting(), which renews rows and buttons together.
 */
#include "screens/profile/SubPnlHallOfConquests.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/player/PlayerSkins.h"
#include "loc/TopperTexts.h"
#include "loc/texts/General.h"
#include "model/actions/SetSkinItem.h"
#include "model/rules/Skins.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;
using ui::TopperFilterTypes;
using enum ForumTopperIDs;

namespace {

/// All statues in the order of the hall: first each kind from stone to gold, then those of worlds, ordered by metal.
constexpr ForumTopperIDs kAllToppers[] = {
    alphaStone,         alphaBronze,      alphaSilver,    alphaGold,    brokenHelmetStone, brokenHelmetBronze,
    brokenHelmetSilver, brokenHelmetGold, shieldStone,    shieldBronze, shieldSilver,      shieldGold,
    foxStone,           foxBronze,        foxSilver,      foxGold,      betaStone,         betaBronze,
    betaSilver,         betaGold,         communityDelta, stoneWorld1,  stoneWorld2,       stoneWorld3,
    stoneWorld4,        stoneWorld5,      stoneWorld6,    stoneWorld7,  stoneWorld8,       stoneWorld9,
    stoneWorld10,       bronzeWorld1,     bronzeWorld2,   bronzeWorld3, bronzeWorld4,      bronzeWorld5,
    bronzeWorld6,       bronzeWorld7,     bronzeWorld8,   bronzeWorld9, bronzeWorld10,     silverWorld1,
    silverWorld2,       silverWorld3,     silverWorld4,   silverWorld5, silverWorld6,      silverWorld7,
    silverWorld8,       silverWorld9,     silverWorld10,  goldWorld1,   goldWorld2,        goldWorld3,
    goldWorld4,         goldWorld5,       goldWorld6,     goldWorld7,   goldWorld8,        goldWorld9,
    goldWorld10};

// The ranges go by the numbers of the enumerators and not by the order of kAllToppers, so a new
// statue numbered inside a range joins that group. What lies outside both, such as betaGold or
// stoneWorld1, belongs to the events. `all` and `favourites` are never returned; rows() treats
// them apart.
TopperFilterTypes GetFilterGroupForTopperItemType(ForumTopperIDs topper)
{
    if (isBetween(topper, brokenHelmetStone, shieldGold)) return TopperFilterTypes::military;
    if (isBetween(topper, foxStone, foxGold)) return TopperFilterTypes::political;
    return TopperFilterTypes::events;
}

// Ownership, favourites and requests go by this name, while the tiles use the enumerator's number
// as their id.
std::string itemOf(ForumTopperIDs topper) { return nameOfTopper(toInt(topper)); }

}

void SubPnlHallOfConquests::Init()
{
    heading.setText(key_HallOfConquestsHeading());
    SetBackButtonListener([this] {
        canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({});
        DestroyPanel();
    });
    // In the order of TopperFilterTypes
    m_filters.setOptions({{key_All()},
                          {key_Favourites()},
                          {key_ToppersPoliticalFilter()},
                          {key_ToppersMilitaryFilter()},
                          {key_ToppersEventsFilter()}});
    m_filters.onTap([this](int filter) {
        // The option's index is cast straight to the filter, so an option added or moved above
        // needs the same change in the enum.
        m_filter = TopperFilterTypes(filter);
        m_toppers.showAnew(rows());
        // The rows have just been replaced, so the choice has to be marked again.
        m_toppers.choose(toInt(m_chosen));
    });
    m_toppers.setEmptyText(key_NoToppersInThisGroup());
    m_toppers.onTap([this](const TopperTileRow& row) {
        m_chosen = ForumTopperIDs(row.id);
        UpdateItemsAfterEquippingAndFavouriting();
    });
    btnEquip.onPay([this] { EquipUnequipAction(); });
    btnFavourite.onClick([this] { FavouriteUnfavouriteAction(); });
    // Chooses the statue on the player's forum, otherwise the last one in the hall's order that the player has won.
    for (const ForumTopperIDs topper : kAllToppers)
        if (owns(topper)) m_chosen = topper;
    // This comes after the loop so that it takes precedence. A player who owns shieldStone and
    // foxGold starts with foxGold, which stands later in the hall, unless shieldStone is on the
    // forum. The test is needed because equipped() may return a value that is no statue.
    if (isTopper(equipped())) m_chosen = equipped();
    onChange({Topic::Account, Topic::City}, [this] { UpdateItemsAfterEquippingAndFavouriting(); });
    UpdateItemsAfterEquippingAndFavouriting();
}

bool SubPnlHallOfConquests::owns(ForumTopperIDs topper) const { return contains(client.user.skins, itemOf(topper)); }

/// Returns the statue on the player's forum; see isTopper().
ForumTopperIDs SubPnlHallOfConquests::equipped() const
{
    const auto ownSlot = client.shards.citizen(client.user.userID);
    // Without a slot of the player's own the result is -1, which matches no tile: no row is marked
    // as equipped, and the button offers to put the chosen statue up.
    return ownSlot ? ownSlot->SR2_ForumTopper() : ForumTopperIDs(-1);
}

std::vector<TopperTileRow> SubPnlHallOfConquests::rows() const
{
    std::vector<TopperTileRow> rows;
    for (const ForumTopperIDs topper : kAllToppers) {
        TopperTileRow row;
        row.id = toInt(topper);
        row.sprite = ui::GetSpriteFromToppersSheet(topper);
        row.owned = owns(topper);
        row.favourite = client.skins.isSkinAFavourite(itemOf(topper));
        row.equipped = equipped() == topper;
        // The later tests override this one. `all` and `favourites` are no groups of statues, so
        // for them the comparison is false and the next two lines decide.
        bool isShown = GetFilterGroupForTopperItemType(topper) == m_filter;
        if (m_filter == TopperFilterTypes::all) isShown = true;
        if (m_filter == TopperFilterTypes::favourites) isShown = row.favourite;
        if (isShown) rows.push_back(row);
    }
    return rows;
}

void SubPnlHallOfConquests::UpdateItemsAfterEquippingAndFavouriting()
{
    m_toppers.show(rows());
    // The choice is marked after the rows are in place, since it refers to a row by its id.
    m_toppers.choose(toInt(m_chosen));
    UpdateAllButtons();
}

void SubPnlHallOfConquests::UpdateAllButtons()
{
    root.set("chosen", ui::GetSpriteFromToppersSheet(m_chosen));
    txtHeading.setText(GetTopperName(m_chosen));
    txtDescription.setText(GetTopperDescription(m_chosen));
    // The reason is asked for the same request that a tap would send, so it fits the action that
    // the button names, be it putting up or taking down.
    btnEquip.setReason(client.explain<SetSkinItem>(request()));
    btnEquip.setText(equipped() == m_chosen ? key_Unequip() : key_Equip());
    btnFavourite.setText(client.skins.isSkinAFavourite(itemOf(m_chosen)) ? key_Unfavourite() : key_Favourite());
}

/// Returns the request that puts the chosen statue up, or takes it down if it is up.
SetSkinItemParams SubPnlHallOfConquests::request() const
{
    SetSkinItemParams request{.itemType = SkinTypes::ForumToppers};
    // If foxSilver is up and foxGold is chosen, the request names foxGold. If foxGold itself is
    // up, the name stays empty.
    if (equipped() != m_chosen) request.itemName = itemOf(m_chosen);  // an empty name takes the statue down
    return request;
}

void SubPnlHallOfConquests::EquipUnequipAction()
{
    // The request is made at the moment of the tap, from the choice and the statue that is up
    // then. The button counts as sent until the reply comes; if nothing could be sent, act()
    // returns false and it stays usable.
    btnEquip.setSent(client.act<SetSkinItem>(request(), lifetime, [this](const auto&) {
        btnEquip.setSent(false);
        // This runs whatever the reply says, so text and reason fit the present state after a
        // failure too. The rows are left to the change of account or city.
        UpdateAllButtons();
    }));
}

void SubPnlHallOfConquests::FavouriteUnfavouriteAction()
{
    const std::string item = itemOf(m_chosen);
    if (client.skins.isSkinAFavourite(item)) client.skins.RemoveSkinFavourite(item);
    else client.skins.SetSkinFavourite(item);
}
