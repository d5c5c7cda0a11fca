/*
 * Turns the residents of a city into the cells and rows that its council tables draw: leader,
 * deputies, the list for votes and promotions, and the list for evictions. Both lists start from
 * resident(), which fills the shared columns, and then add their own. The parameters of an order
 * are built once and serve both to check it and to ask whether it is on its way, so the answers
 * concern the same order. A player without a slot in the city gets rows without buttons.
 */
#include "screens/politics/CouncilRows.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/GameTick.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/General.h"
#include "model/actions/CityPolitics.h"
#include "model/city/Council.h"
#include "model/rules/GameSettings.h"
#include "ui/Colours.h"
#include "ui/IconNames.h"
#include "ui/UserSealAndSurround.h"

using namespace Loc::General;
using enum CityLeaderActions;

namespace {

PersonCell person(const Client& client, const ShardResources& slot)
{
    PersonCell cell = personCell(client, slot.SR8_UserID(), slot.SR80_Username());
    cell.leader = ui::leaderName(ui::leaderTypeOf(slot)).toStdString();
    return cell;
}

CouncillorCell councillor(const Client& client, const ShardResources& slot)
{
    CouncillorCell cell{person(client, slot), slot.ID, FormatNumberToStringWithCommas(slot.SR2_CurrentVotes())};
    cell.id = slot.SR8_UserID();
    cell.rank = slot.SR2_Rank();
    return cell;
}

ResidentRow resident(const Client& client, const ShardResources& slot)
{
    return {.id = slot.SR8_UserID(),
            .slot = slot.ID,
            .person = person(client, slot),
            .rank = std::to_string(slot.SR2_Rank()),
            .isOwn = slot.SR8_UserID() == client.user.userID};
}

/// Returns why the player can't vote for a citizen, or an empty text. The panel has its own words for the usual
/// reasons.
std::string whyNoVote(Client& client, const CastCityVoteParams& request)
{
    // An allowed vote ends up in `default` too, so the empty text that citizenRows() takes as
    // permission comes from explain().
    switch (client.check<CastCityVote>(request)) {
    case ErrorCodes::ERROR_CODE_CITYVOTE__RANK_TOO_LOW: return key_InsufficientRank();
    case ErrorCodes::ERROR_CODE_CITYVOTE__NO_VOTES_TO_CAST: return key_InsufficientVotes();
    default: return client.explain<CastCityVote>(request);
    }
}

CityLeaderActionParams orderAbout(const ShardResources& citizen, CityLeaderActions action)
{
    return {.action = action, .slotID = citizen.ID, .targetUserID = citizen.SR8_UserID()};
}

}

std::optional<CouncillorCell> leaderCell(const Client& client, const Shard& city)
{
    const auto leader = getCityLeader(city);
    return leader ? std::optional(councillor(client, *leader)) : std::nullopt;
}

std::vector<CouncillorCell> deputyCells(const Client& client, const Shard& city)
{
    std::vector<CouncillorCell> deputies;
    for (const ShardResources& slot : deputiesOf(city)) deputies.push_back(councillor(client, slot));
    return deputies;
}

VoteEffect effectOfVote(const Client& client, const Shard& city, const CastCityVoteParams& request)
{
    CastCityVote_ReturnData reply;
    CastCityVote::grant(city, client.user, request, reply);  // only calculates the result
    // The slot must exist in the city, since the pointer is followed unasked. citizenRows() passes
    // the ID of a resident it is just visiting.
    const ShardResources citizen = *city.getShardResourcePtr(request.slotID);
    VoteEffect effect{.makesLeader = reply.targetIsNowLeader && !citizen.SR1_Status_IsLeader()};
    // Votes that the grant hands back didn't fit under the cap. If 3 are left, the text names the
    // cap and the number 3; if 0 are left, it stays empty.
    if (reply.numVotesRemaining > 0)
        effect.text = " " + fill(Loc::AlliancesPanel::key_VotesBeyondCap(),
                                 {FormatNumberToStringWithCommas(GameSettings::CITY_VOTE_CAP),
                                  std::to_string(reply.numVotesRemaining)});
    if (effect.makesLeader)
        effect.text += " " + fill(Loc::AlliancesPanel::key_VotesMakeLeader(), {escaped(citizen.SR80_Username())});
    return effect;
}

std::vector<CitizenRow> citizenRows(Client& client, const Shard& city)
{
    std::vector<CitizenRow> rows;
    const auto ownSlot = city.getUserShardResources(client.user.userID);
    for (const ShardResources& slot : city.getResidents()) {
        // The reference holds until the next emplace_back(), which may move the rows, so it must
        // not be kept beyond this pass.
        CitizenRow& row = rows.emplace_back(CitizenRow{resident(client, slot)});
        row.god = houseIDOf(client.things.alliances.houseOfPlayer(row.id));
        row.votes = FormatNumberToStringWithCommas(slot.SR2_CurrentVotes());
        // Without a slot of their own the player can neither promote nor vote here, and the hint
        // below reads `ownSlot`.
        if (!ownSlot) continue;
        const auto promotion = orderAbout(slot, AppointDeputy);
        // A promotion that isn't allowed is left out, while the vote button follows in either case
        // and carries its reason. One button is therefore the vote, two are promotion and vote.
        if (client.check<CityLeaderAction>(promotion) == kAccepted)
            row.buttons.emplace_back(buttonCell(key_Promote())).isSent =
                client.deeds.isOnItsWay<CityLeaderAction>(promotion);
        const CastCityVoteParams request{.slotID = slot.ID, .targetUserID = slot.SR8_UserID()};
        ButtonCell& vote = row.buttons.emplace_back(buttonCell(key_AddVotes(), whyNoVote(client, request)));
        vote.isSent = client.deeds.isOnItsWay<CastCityVote>(request);
        // A refused vote stops here, because effectOfVote() may only be asked about an allowed
        // one.
        if (!vote.reason.empty()) continue;
        vote.hint = fill(Loc::AlliancesPanel::key_AddVotesHint(), {std::to_string(ownSlot->SR2_VotesToCast())}) +
                    effectOfVote(client, city, request).text;
    }
    return rows;
}

std::optional<EvictionAction> offeredEviction(const Shard& city, const ShardResources& viewer,
                                              const ShardResources& citizen, int64_t gameTick)
{
    if (!viewer.HasAuthorityToEvictOtherPlayers()) return {};
    const bool isRunning = citizen.SR5_EvictionTimer() > 0;
    if (viewer.ID == citizen.ID) {
        if (isRunning || !viewer.SR1_Status_IsLeader()) return {};
        return EvictionAction{ResignLeadership, key_RelinquishRole()};
    }
    // For an inactive citizen the timer alone decides: 0 offers the start of the eviction,
    // anything above 0 its cancellation.
    if (isCityUserInactive(citizen, gameTick))
        return isRunning ? EvictionAction{CancelKickInactivity, key_CancelEviction()}
                         : EvictionAction{KickInactive, key_Evict()};
    // For an active citizen the viewer's own vote decides: if it isn't among the voters yet, it
    // can be added, otherwise taken back.
    if (!contains(getEvicterUserIDs(city, citizen), viewer.SR8_UserID()))
        return EvictionAction{StartKickUnwanted, key_Evict()};
    // The order is the same in both cases, only the words differ. If the eviction is running and
    // needs every vote it has, taking back this one ends it; with a vote to spare it goes on.
    const bool endsEviction = isRunning && needsEveryEvictionVote(city, citizen);
    return EvictionAction{CancelKickUnwanted, endsEviction ? key_CancelEviction() : key_CancelVote()};
}

std::vector<AdministrationRow> administrationRows(const Client& client, const Shard& city)
{
    std::vector<AdministrationRow> rows;
    const auto ownSlot = city.getUserShardResources(client.user.userID);
    const int64_t now = client.gameTick.getCurrentGameTick();
    for (const ShardResources& slot : city.getResidents()) {
        AdministrationRow& row = rows.emplace_back(AdministrationRow{resident(client, slot)});
        const bool isInactive = isCityUserInactive(slot, now);
        row.activity =
            isInactive ? ui::inRed("<b>" + Loc::AlliancesPanel::key_Inactive() + "</b>") : ui::inGreen(key_Active());
        if (!isInactive)  // the eviction of an inactive citizen needs no votes
            for (const int64_t voter : getEvicterUserIDs(city, slot))
                row.eviction.voterIcons.push_back(
                    ui::GetLeaderIcon(ui::leaderTypeOf(city.getUserShardResources(voter))));
        if (slot.SR5_EvictionTimer() > 0) row.eviction.until = client.gameTick.timeOf(slot.SR5_EvictionTimer());
        if (const auto eviction = ownSlot ? offeredEviction(city, *ownSlot, slot, now) : std::nullopt) {
            // A row has one button at most, and `action` tells what it orders, so the two must be
            // set together.
            row.action = eviction->action;
            row.buttons.emplace_back(buttonCell(eviction->text)).isSent =
                client.deeds.isOnItsWay<CityLeaderAction>(orderAbout(slot, eviction->action));
        }
    }
    return rows;
}
