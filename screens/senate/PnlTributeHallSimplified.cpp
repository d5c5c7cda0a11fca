/*
 * Runs the tribute hall as one panel with three views: the shelves (an empty view name), "target"
 * for choosing a suburb, and "vote". Tapping a shelf or a vote button stores the slot in m_slot
 * and calls show(), which switches the view and refreshes. refresh() also runs each second and on
 * changes of the senate or empire; it rebuilds shelves and vote buttons and fills the view that is
 * open. State is partly kept in the scene's own properties, such as "view", "canCollect" and
 * "mayVote", which are written before other methods read them back. Votes and collections go to
 * the client's tribute hall, and their replies return to the shelves or refresh.
 */
#include "screens/senate/PnlTributeHallSimplified.h"

#include "base/Find.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "client/Act.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/politics/TributeHall.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/TributeHall.h"
#include "model/actions/TributeHall.h"
#include "screens/senate/SenateWords.h"
#include "ui/CitySelectorItem.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <cmath>

using namespace Loc::TributeHall;
using enum Commodities;

// Shelf taps count from 0 and slots from 1, so the first shelf arrives as 0 and becomes slot 1.
// Vote buttons can't be converted like that, because a slot without a button is left out: if only
// kFourthShelf has one, its index is 0. m_voteSlots translates it.
void PnlTributeHallSimplified::Init()
{
    heading.setText(key_Tribute());
    root.onTapped("shelfTapped(int)", [this](int shelf) { PressShelfCom(shelf + 1); });
    root.onTapped("voteTapped(int)", [this](int vote) { OpenVotingPanel(m_voteSlots[vote]); });
    m_goods.onTap([this](const TributeVoteTile& tile) { castTributeHallVote(Commodities(tile.id)); });
    m_target.set("texts", QVariantMap{{"tribute", Text(withColon(key_Tribute()))},
                                      {"forum", Text(Loc::General::key_InForum())}});
    m_target.onTapped("chosen(int)", [this](int index) {
        // The index counts in the order of getUserShardIDs(), which showCities() follows when it
        // builds the list.
        m_targetShard = client.user.cities.getUserShardIDs()[index];
        showCities();
    });
    m_vote.set("votesText", withColon(Loc::General::key_Votes()));
    m_vote.set("ruleText", key_OneVote());
    m_collect.setText(key_CollectTribute());
    m_collect.onPay([this] { CollectTributeCommodity(); });
    SetBackButtonListener([this] { show(""); });
    ShouldShowBackButton(false);
    m_time.setForm(kClock);
    onChange({Topic::Senate, Topic::Empire}, [this] { refresh(); });
    // Collecting can become possible just because time passes, which needs no change of the senate
    // or empire, so the state is also checked by the clock.
    every(1s, [this] { refresh(); });
    refresh();
}

void PnlTributeHallSimplified::show(const char* view)
{
    // Set before refresh() below, which reads the view back to decide whether to fill the cities
    // or the votes.
    root.set("view", view);
    const std::string_view name = view;
    ShouldShowBackButton(!name.empty());
    if (name.empty()) heading.setText(key_Tribute());
    else if (name == "target") heading.setText(key_SelectTargetPanelHeading());
    else heading.setText(m_vote.value("mayVote").toBool() ? key_SelectACommodity() : Loc::General::key_Votes());
    refresh();
}

// ---- The shelves

void PnlTributeHallSimplified::refresh()
{
    // Without the game settings there is nothing to build from. The views then keep what they show
    // until a later refresh.
    if (isPanelClosing() || !client.user.gameSettingsData) return;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const DateTime nextTurn = client.user.tribute.nextCollectionTime;
    const bool canCollect = CanCollectFromTributeHall(client.user, now);
    root.set("canCollect", canCollect);
    // If collecting isn't possible, there are two reasons. With the next collection at 12:00 and
    // the time 11:00, the turn is known and the clock runs to 12:00. If it is 13:00 and collecting
    // is still refused, the player waits for the restock, and the clock runs to
    // TributeHall_NextReset instead.
    const bool isTurnKnown = nextTurn > now;
    const bool waitsForRestock = !canCollect && !isTurnKnown;
    root.set("isTurnKnown", isTurnKnown);
    root.set("waitsForRestock", waitsForRestock);
    m_time.setSentence(waitsForRestock ? key_ResetIn() + " " + ui::TimeLeft::kTime
                                       : fill(key_CollectionAvailableIn(), {ui::TimeLeft::kTime}));
    m_time.setUntil(waitsForRestock ? client.user.settings().TributeHall_NextReset : nextTurn);
    root.set("texts", QVariantMap{{"top", Text(canCollect ? key_SelectATribute() : key_TributeNotAvailable())},
                                  {"turn", Text(canCollect ? key_TributeAvailableForCollection()
                                                           : key_TributeCollectionSlotMessage())},
                                  {"turnHint", hint(Loc::Tooltips::key_TributeHallTributeRestockTitle(),
                                                    Loc::Tooltips::key_TributeHallTributeRestockBody())},
                                  {"vote", Text(key_VoteForTheNextTribute())}});
    // shelves() reads "canCollect" back from the scene, so it must follow the line that sets it.
    // As this runs each second, the lists are replaced only if they differ.
    root.setIfDifferent("shelves", shelves());
    root.setIfDifferent("votes", voteButtons());
    if (root.value("view").toString() == "target") showCities();
    if (root.value("view").toString() == "vote") showVotes();
}

QVariantList PnlTributeHallSimplified::shelves() const
{
    using namespace Loc::Tooltips;
    const GameSettingsDataCore& settings = client.user.settings();
    const bool canCollect = root.value("canCollect").toBool();
    QVariantList shelves;
    for (size_t slot = 1; slot <= kNumShelves; ++slot) {
        // The settings are indexed by the slot number itself, hence the loop from 1 up to and
        // including kNumShelves.
        const Commodities commodity = settings.TributeHall_Slot_Commodity[slot];
        const bool isLocked = commodity == nothing;
        // Stays empty for a locked shelf other than kFourthShelf and the last one; those two have
        // explanations of their own.
        Text explanation;
        if (isLocked && slot == kFourthShelf)
            explanation = hint(key_TributeHallSlotIVTitle(), key_TributeHallSlotIVBody());
        else if (isLocked && slot == kNumShelves)
            explanation = hint(key_TributeHallSlotVTitle(), key_TributeHallSlotVBody());
        else if (!isLocked && canCollect)
            explanation = hint(key_TributeHallAvailableSlotsTitle(), key_TributeHallAvailableSlotsBody());
        else if (!isLocked)
            explanation = hint(key_TributeHallUnavailableSlotsTitle(), key_TributeHallUnavailableSlotsBody());
        shelves << QVariantMap{
            {"sprite", isLocked ? Text() : Text(ui::GetComIcon(commodity))},
            {"amount", isLocked ? Text() : Text(ShortenValString(settings.TributeHall_Slot_CurrentAmount[slot]))},
            {"isLocked", isLocked},
            {"hint", explanation}};
    }
    return shelves;
}

void PnlTributeHallSimplified::PressShelfCom(int slot)
{
    // The refusals are checked in order: a locked shelf, then a player who can't collect now, then
    // one without a suburb. m_slot changes only after all three are passed, so a refused tap
    // leaves the choice as it was.
    const bool isLocked = client.user.settings().TributeHall_Slot_Commodity[slot] == nothing;
    if (isLocked) {
        if (slot == kFourthShelf) ui::ShowError(canvas, key_ReasonForLockSlot4());
        if (slot == kNumShelves) ui::ShowError(canvas, key_ReasonForLockSlot5());
        return;
    }
    if (!root.value("canCollect").toBool()) return ui::ShowError(canvas, key_CantCollect());
    const std::vector<int64_t> cities = client.user.cities.getUserShardIDs();
    if (cities.empty()) return ui::ShowError(canvas, key_NoSuburbForTribute());
    m_slot = slot;
    const int64_t selectedCity = client.game.PlayingShardID;
    // The city being played is chosen in advance, but only if the player has a suburb there.
    // Otherwise -1 makes the player choose one before collecting.
    m_targetShard = contains(cities, selectedCity) ? selectedCity : -1;
    show("target");
}

// ---- The vote

QVariantList PnlTributeHallSimplified::voteButtons()
{
    using namespace Loc::Tooltips;
    QVariantList buttons;
    // Refilled in step with the buttons, so that an index means the same entry in both lists.
    m_voteSlots.clear();
    for (const int slot : {kThirdShelf, kFourthShelf}) {
        const Commodities ownVote = client.user.tribute.*voteOf(slot);
        // The check wants a commodity as well, but the question here is only whether a vote for
        // this slot would be accepted. The slot's first one serves for that, so each slot needs at
        // least one.
        const auto anyGoods = getTributeHallVoteCommodities(slot).front();
        const bool mayVote = client.check<CastTributeVote>({.slot = slot, .commodity = anyGoods}) == kAccepted;
        // A slot where the player has voted keeps its button even if no further vote is accepted,
        // so that the choice can still be looked at.
        if (!mayVote && ownVote == nothing) continue;
        m_voteSlots.push_back(slot);
        buttons << QVariantMap{{"name", Text(ToRomanNumeral(slot))},
                               {"sprite", ownVote == nothing ? Text() : Text(ui::GetComIcon(ownVote))},
                               {"hint", ownVote == nothing
                                            ? hint(key_TributeHallVoteNotCastTitle(), key_TributeHallVoteNotCastBody())
                                            : hint(key_TributeHallVoteCastTitle(), key_TributeHallVoteCastBody())}};
    }
    return buttons;
}

void PnlTributeHallSimplified::OpenVotingPanel(int slot)
{
    m_slot = slot;
    // Empties the tiles first, as those on show may belong to the other slot. showVotes() then
    // runs before show(), whose heading depends on it.
    m_goods.showAnew({});
    showVotes();
    show("vote");
}

void PnlTributeHallSimplified::showVotes()
{
    const Commodities ownVote = client.user.tribute.*voteOf(m_slot);
    // The votes are stored from kThirdShelf on, so that slot has index 0. A smaller m_slot would
    // reach before the start.
    const std::vector<int32_t>& votes = client.things.tributeVotes[m_slot - kThirdShelf];
    std::vector<TributeVoteTile> tiles;
    for (const Commodities commodity : getTributeHallVoteCommodities(m_slot))
        tiles.push_back({goodsRow(commodity), valueAt(votes, commodity), /*fill=*/0, commodity == ownVote});
    // The fills have to wait until all votes are known. With 30 and 12 votes the leader has 30, so
    // the bars get 1 and 0.4. Dereferencing the result requires at least one tile.
    const int mostVotes = std::ranges::max_element(tiles, {}, &TributeVoteTile::votes)->votes;
    for (TributeVoteTile& tile : tiles) tile.fill = shareOf(tile.votes, mostVotes);
    m_vote.set("mayVote", ownVote == nothing);
    m_goods.show(std::move(tiles));
}

void PnlTributeHallSimplified::castTributeHallVote(Commodities commodity)
{
    const TributeHall_CastVoteParams request{.slot = m_slot, .commodity = commodity};
    // The slot is copied into the callback, because m_slot may have changed when the reply
    // arrives. The view is closed only if it still shows the slot that was voted for; in other
    // cases the data is just refreshed.
    client.tributeHall.vote(request, lifetime, [this, slot = m_slot](const auto& reply) {
        const bool isVoteShown = root.value("view").toString() == "vote" && m_slot == slot;
        if (reply.Success && isVoteShown) show("");
        else refresh();
    });
}

// ---- The suburb that gets the tribute

void PnlTributeHallSimplified::showCities()
{
    const GameSettingsDataCore& settings = client.user.settings();
    const Commodities commodity = settings.TributeHall_Slot_Commodity[m_slot];
    m_target.set("sprite", ui::GetComIcon(commodity));
    QVariantList cities;
    int chosen = -1;
    std::string refusal;  // set if the chosen forum has no room for the goods
    std::string warning;  // set if it has room for only a part of them: the rest would be lost
    const int amount = settings.TributeHall_Slot_CurrentAmount[m_slot];
    m_target.set("amount", ShortenValString(amount));
    for (const int64_t shardID : client.user.cities.getUserShardIDs()) {
        // Taken before the city is appended, so the present size is the index it will get.
        // `chosen` stays -1 if the target is no longer among the player's cities.
        if (shardID == m_targetShard) chosen = int(cities.size());
        // The store may be unknown. The city is then listed with 0 of 0, and the tests for `store`
        // below keep it from being marked as full or as having no storage.
        const std::optional<Store> store = client.deeds.storeIn(shardID);
        const double stored = store ? store->amountOf(commodity) : 0;
        const double cap = store ? store->capOf(commodity) : 0;
        const std::string amounts =
            "<b>" + ShortenValString(std::floor(stored)) + "</b> (" + ShortenValString(cap) + ")";
        if (shardID == m_targetShard && store) {
            // A refusal blocks collecting, while the warning doesn't. With room for 300 and an
            // amount of 500, the note names 300 and the button stays usable unless another rule
            // forbids it.
            refusal = whyNotStored(*store, commodity);
            const double room = store->roomFor(commodity);
            if (refusal.empty() && room < amount)
                warning = fill(Loc::EmpireMap::key_StoreTakesOnly(), {wholeNumber(room)});
        }
        cities << QVariantMap{{"number", client.user.cities.GetCityID(shardID) + 1},
                              {"name", Text(client.empire.nameOf(shardID))},
                              {"sprite", ui::cityPicture(client.empire.levelBandOf(shardID))},
                              {"fill", shareOf(stored, cap)},
                              {"isFull", store && stored >= cap},
                              {"text", Text(store && cap < 1 ? Loc::EmpireMap::key_NoStorage() : amounts)}};
    }
    // The list goes first, since the selected index refers to its entries.
    m_target.setIfDifferent("cities", cities);
    m_target.set("selectedIndex", chosen);
    m_target.set("note", warning);
    // The most basic obstacle wins: no suburb at all, then none chosen, then no room in the forum.
    // Only if none of these applies are the general rules for collecting asked.
    if (cities.isEmpty()) m_collect.setReason(key_NoSuburbForTribute());
    else if (chosen < 0) m_collect.setReason(key_SelectTargetPanelHeading());
    else m_collect.setReason(refusal.empty() ? client.explain<CollectTribute>(request()) : refusal);
}

TributeHall_CollectCommodityParams PnlTributeHallSimplified::request() const
{
    // Built anew from the current choice, so the explanation on the button and the order that is
    // sent rest on the same values.
    return {.thisShardID = m_targetShard,
            .slot = m_slot,
            .commodity = client.user.settings().TributeHall_Slot_Commodity[m_slot]};
}

void PnlTributeHallSimplified::CollectTributeCommodity()
{
    // The player learns the amount even after leaving the senate.
    const auto onAnswer = [this, panel = lifetime.watch(),
                           &canvas = canvas](const TributeHall_CollectCommodity_ReturnData& reply) {
        // This part may run when the panel is gone, so it uses only the reply and the canvas
        // captured on its own. Members may be touched only after the isOver() test below.
        if (reply.Success)
            ui::ShowNote(canvas, withColon(key_Tribute(), ui::amountWithIcon(reply.commodity, reply.amount)));
        if (panel.isOver()) return;
        m_collect.setSent(false);
        if (!reply.Success) return refresh();
        if (root.value("view").toString() == "target") show("");  // not if the player votes meanwhile
    };
    m_collect.setSent(client.tributeHall.collect(request(), Lifetime::forever(), onAnswer));
}
