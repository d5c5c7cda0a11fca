#include "world/citizens/Chat.h"

#include "base/Find.h"
#include "model/city/CityHistory.h"
#include "model/city/Council.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Legions.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/TextFilter.h"
#include "world/citizens/Advice.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Correspondence.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Occasions.h"
#include "world/citizens/Raids.h"
#include "world/citizens/Turn.h"
#include "world/citizens/Welcome.h"
#include "world/politics/Membership.h"
#include "world/politics/Merits.h"

#include <algorithm>
#include <array>
#include <ranges>

namespace {

constexpr auto kNews = 24h;
constexpr const char* kFriendElected = "FriendElected";

/// What a neighbour could speak about, and the players whom the text names.
struct Remark {
    std::string occasion;
    std::vector<std::string> names;
};

/// Returns what the player's rival has to say about their ranks; "" = nothing, so that the neighbours can speak about
/// something else.
std::string findNewsOfRanks(World& world, const Citizen& person)
{
    constexpr auto kSilence = 21 * 24h;
    constexpr auto kSilenceAfterChange = 10 * 24h;  // others have their say first
    constexpr int kAlmostEqual = 5;
    const Companions& companions = person.companions;
    const Citizen* rival = world.citizens.read(companions.rivalID);
    if (!rival || person.movedIn + kPauseOfNeighbours > world.now()) return {};
    if (companions.rivalSpoke == DateTime())
        return rival->rank > person.rank + kAlmostEqual ? "RivalFarAhead" : "RivalHello";
    if (rival->rank == person.rank) return {};
    const bool isAhead = rival->rank > person.rank;
    const bool hasChanged = isAhead != companions.isRivalAhead;
    if (companions.rivalSpoke + (hasChanged ? kSilenceAfterChange : kSilence) > world.now()) return {};
    if (isAhead) return hasChanged ? "RivalAhead" : "RivalStillAhead";
    return hasChanged ? "RivalBehind" : "RivalHello";
}

/// Returns the city's leader if the leader has changed within a time.
std::optional<const ShardResources> findNewLeader(const Shard& city, DateTime::Duration time)
{
    const auto inOffice = leadersTimeInOffice(city);
    return inOffice > 0s && inOffice < time ? getCityLeader(city) : std::nullopt;
}

/// Returns what has happened to the city and to a resident within a day. Nobody is told of own deeds, only thanked.
std::vector<Remark> listRemarks(const Turn& turn, const Shard& city, const Citizen& resident)
{
    const std::string name = resident.userName;
    const Companions& companions = resident.companions;
    const bool isFriend = companions.friendID == turn.citizen.userID;
    std::vector<Remark> remarks;
    for (const std::string& occasion : listNews(turn.world, resident, kNews, city.ShardID)) {
        const bool isKnown = isFriend && occasion == "Robbed";  // the friend has written a letter about it
        if (!isKnown) remarks.push_back({occasion, {name}});
    }
    const auto leader = turn.isPeaceful() ? std::nullopt : findNewLeader(city, kNews);
    const int64_t leaderID = leader ? leader->SR8_UserID() : 0;
    const bool isSaidByCompanions =
        homeOf(resident) == city.ShardID && contains(std::array{companions.friendID, companions.rivalID}, leaderID);
    if (leader && leaderID != turn.citizen.userID && leaderID != resident.userID && !isSaidByCompanions)
        remarks.push_back({"NewLeader", {leader->SR80_Username()}});
    if (!remarks.empty()) return remarks;
    std::map<int, double> donations = donationsWithin(city, kNews);
    const int residentsSlot = city.getUserShardResources(resident.userID)->ID;
    const double given = donations[residentsSlot];
    const int ownSlot = city.getUserShardResources(turn.citizen.userID)->ID;
    const double ownPart = donations[ownSlot];
    const bool isRival = companions.rivalID == turn.citizen.userID;
    if (given > 0) remarks.push_back({isRival && ownPart > given ? "RivalGift" : "Gift", {name}});
    const std::vector<ShardHistory> history = getShardHistory(city);  // the newest come first
    const auto* upgrade = findWhere(history, [&](const ShardHistory& event) {
        return event.type == ShardHistoryTypes::Upgrade && event.forumSlotID != ownSlot &&
               event.forumSlotID != residentsSlot;
    });
    if (upgrade && upgrade->tick + kNews / 1ms > city.gameTick()) remarks.push_back({"Upgrade", {upgrade->userName}});
    return remarks;
}

/// Returns whether the citizen has saved the player from a raider within a time, and has written about it.
bool hasRescued(World& world, const Citizen& citizen, const Citizen& person, DateTime::Duration time)
{
    constexpr int kNumLetters = 10;
    return std::ranges::any_of(world.letters.newest(person.userID, kNumLetters), [&](const MailItem& letter) {
        return letter.senderUserID == citizen.userID && letter.dateSent + time > world.now() &&
               letter.body.starts_with(neighbourText("FriendWon"));
    });
}

/// Returns whether one of the latest lines was about the same occasion.
bool isRepeated(const std::string& occasion, const std::vector<ChatEntry>& lines)
{
    constexpr size_t kNumCompared = 3;
    return std::ranges::any_of(
        lines | std::views::reverse | std::views::take(kNumCompared),
        [&](const ChatEntry& line) { return line.message.starts_with(neighbourText(occasion)); });
}

/// Returns what the turn's citizen answers to a player: a word about a common siege or a raid, or advice on the way to
/// the city's lead if the player has half as many votes as the leader. None of it is said again soon after the
/// citizen's `formerAnswers`, except that a legion is on its way.
Remark answerTo(Turn& turn, const Shard& city, const Citizen& person, const std::vector<ChatEntry>& formerAnswers)
{
    if (person.companions.rivalID == turn.citizen.userID) return {"AnswerOfRival", {person.userName}};
    const Legion* legion = turn.citizen.legions.empty() ? nullptr : &turn.citizen.legions.front();
    const auto isWithOwn = [&](const Legion& besieger) {
        return besieger.hostile && placeOf(besieger) == placeOf(*legion);
    };
    const bool isOnItsWay = legion && legion->hostile && isMarching(*legion, turn.world.now());
    if (isOnItsWay && std::ranges::any_of(person.legions, isWithOwn)) return {"AnswerSiege", {person.userName}};
    constexpr auto kRememberedRaid = 3 * 24h;
    if (!isRepeated("AnswerRescued", formerAnswers) && hasRescued(turn.world, turn.citizen, person, kRememberedRaid))
        return {"AnswerRescued", {person.userName}};
    const Citizen* raider = findRaiderOf(turn.world, person, kRememberedRaid, city.ShardID);
    const bool hasNoSuburb = raider && homeOf(*raider) < 1;  // unlike players, whom the answer doesn't fit
    if (hasNoSuburb && !isRepeated("AnswerRobbed", formerAnswers))
        return {"AnswerRobbed", {person.userName, raider->userName}};
    const bool isFriend = person.companions.friendID == turn.citizen.userID;
    const auto leader = isFriend ? findLeaderWithinReach(turn, city, person) : std::nullopt;
    if (turn.everyDays(kDaysUntilAdviceAgain, nameOfAdvice("FriendOnVotes", person).c_str(),
                       [&] { return leader.has_value(); }))
        return {"AnswerVotes", {person.userName, leader->SR80_Username()}};
    if (turn.world.plan.isIsland()) return {"AnswerOnIsland", {person.userName}};
    return {isFriend ? "AnswerOfFriend" : "Answer", {person.userName}};
}

/// What has been said in a city's chat lately.
struct Talk {
    std::vector<ChatEntry> ofNeighbours;                // without their answers
    std::map<int64_t, std::vector<ChatEntry>> answers;  // by neighbour
    std::string question;         // the player's latest lines since a neighbour last spoke; empty = none
    bool isAmongPlayers = false;  // others have spoken since then, too
};

Talk listTalk(World& world, int64_t cityShardID, int64_t personID)
{
    constexpr int kLinesOfPlayers = 50;    // more since a neighbour's last line count as a pause
    constexpr auto kForgotten = 7 * 24h;   // then a city's only neighbour may speak again, also about the same
    constexpr auto kSameTalk = 20h;        // what others have said earlier isn't part of the player's talk
    constexpr auto kSameQuestion = 10min;  // the first of several lines can have the name of the one who is asked
    Talk talk;
    DateTime lastOfPlayer;
    DateTime lastOfOthers;  // since a neighbour last spoke
    for (const ChatEntry& line : world.letters.listChat(cityShardID, /*lastID=*/0, kLinesOfPlayers)) {
        if (line.date + kForgotten <= world.now()) continue;
        const bool isNeighbours = line.message.starts_with(kNeighbourTexts);
        if (line.message.starts_with(neighbourText("Answer"))) talk.answers[line.userID].push_back(line);
        else if (isNeighbours) talk.ofNeighbours.push_back(line);
        const bool isPlayers = line.userID == personID;
        if (isNeighbours || (isPlayers && lastOfPlayer + kSameQuestion <= line.date)) talk.question.clear();
        if (isPlayers) {
            talk.question += line.message + "\n";
            lastOfPlayer = line.date;
        }
        if (isNeighbours) lastOfOthers = {};
        else if (line.userID != personID) lastOfOthers = line.date;
        talk.isAmongPlayers = lastOfOthers + kSameTalk > line.date;
    }
    return talk;
}

/// Returns the resident whom the player's question names, if only by the first name; nullptr = nobody. Of namesakes the
/// friend is meant.
const Citizen* findAddressee(World& world, const Shard& city, const Citizen& person, const std::string& question)
{
    constexpr size_t kShortestFirstName = 4;  // as for whole names: "The" isn't one
    const Citizen* addressee = nullptr;
    for (const ShardResources& slot : city.getResidents()) {
        const Citizen* resident = world.citizens.read(slot.SR8_UserID());
        if (!resident || resident == &person || hasLeft(*resident)) continue;
        const std::string& name = resident->userName;
        const bool isNamed = containsWord(question, name.substr(0, name.find(' ', kShortestFirstName)));
        if (isNamed && (!addressee || resident->userID == person.companions.friendID)) addressee = resident;
    }
    return addressee;
}

/// Returns whether the player's question follows what the rival has said.
bool isReplyToRival(World& world, const Talk& talk, const Companions& companions)
{
    constexpr auto kReply = 24h;
    return !talk.ofNeighbours.empty() && talk.ofNeighbours.back().userID == companions.rivalID &&
           talk.ofNeighbours.back().date + kReply > world.now();
}

/// Returns whether a neighbour with these answers has said enough for today. A call for help against raiders gets an
/// answer of its own.
bool hasAnswered(World& world, const std::vector<ChatEntry>& answers, bool isCallForHelp)
{
    constexpr auto kAnswerPause = 20h;  // until the next evening
    if (answers.empty() || answers.back().date + kAnswerPause <= world.now()) return false;
    return !isCallForHelp || answers.back().message.starts_with(neighbourText("AnswerRaid"));
}

/// Returns what a player's rival or friend has to say about the city's lead, which one of the three has just won; "" =
/// nothing.
std::string findNewsOfOffice(const Shard& city, const Citizen& person, const Talk& talk)
{
    constexpr auto kRecently = 3 * 24h;
    const auto leader = findNewLeader(city, kRecently);
    const int64_t rivalID = person.companions.rivalID;
    if (!leader || rivalID < 1) return {};
    std::string occasion;
    if (leader->SR8_UserID() == rivalID) occasion = "RivalElected";
    if (leader->SR8_UserID() == person.userID) occasion = "RivalOutvoted";
    if (leader->SR8_UserID() == person.companions.friendID) occasion = kFriendElected;
    return isRepeated(occasion, talk.ofNeighbours) ? "" : occasion;
}

/// Returns whether the player's friend and rival live in the city. On the island nobody has them.
bool hasCompanionsIn(const World& world, int64_t cityShardID, const Citizen& person)
{
    return homeOf(person) == cityShardID && !world.plan.isIsland();
}

}

void expectAnswersInChat(World& world, const Shard& city, const Citizen& person, const std::string& line)
{
    if (const Citizen* addressee = findAddressee(world, city, person, line)) expectAnswer(world, addressee->userID);
    if (hasCompanionsIn(world, city.ShardID, person)) {
        expectAnswer(world, person.companions.friendID);
        expectAnswer(world, person.companions.rivalID);
    } else {  // anybody answers
        for (const ShardResources& slot : city.getResidents()) expectAnswer(world, slot.SR8_UserID());
    }
}

/// Says something in the city's chat if a player is there to read it. The neighbour whom the player has named, or else
/// the player's friend or rival, answers what the player has written, each at most once a day, unless players talk to
/// each other. While raiders are near, only the friend answers, and tells whether help comes. On the island, and in the
/// cities of later suburbs, anybody answers, but not about raiders. Otherwise the neighbours together speak once in two
/// days: the player's rival or friend when the player or one of them has won the city's lead, the rival every three
/// weeks about their ranks, or sooner if one of them has overtaken the other, or else anybody about what has happened
/// within a day.
void speakInChat(Turn& turn)
{
    World& world = turn.world;
    const int64_t home = homeOf(turn.citizen);
    const City* city = world.cities.findAwake(home);
    if (!city) return;
    for (const ShardResources& slot : city->shard.getResidents()) {
        if (!isPersonPresent(world, slot.SR8_UserID(), kInGame)) continue;
        Citizen& resident = *world.citizens.find(slot.SR8_UserID());
        Companions& companions = resident.companions;
        Talk talk = listTalk(world, home, resident.userID);
        const ChatEntry last = talk.ofNeighbours.empty() ? ChatEntry() : talk.ofNeighbours.back();
        const std::vector<ChatEntry>& ownAnswers = talk.answers[turn.citizen.userID];
        const bool isRaided = areRaidersNear(world, resident, home);
        const bool hasCompanions = hasCompanionsIn(world, home, resident);
        // The friend who would answer lives elsewhere.
        if (isRaided && !hasCompanions) continue;
        const Citizen* addressee = findAddressee(world, city->shard, resident, talk.question);
        const bool isForPlayers = talk.isAmongPlayers || (addressee && isPerson(*addressee));
        // On the island each of the two answers is given once.
        const bool isAllSaid = world.plan.isIsland() && contains(companions.lastTexts, std::string("AnswerOnIsland2"));
        const bool isAsked = !talk.question.empty() && !isAllSaid && (isRaided || !isForPlayers) &&
                             !hasAnswered(world, ownAnswers, isRaided);
        const bool isWelcomed = nextWelcome(resident) == DateTime::maximum();
        const bool mayRemark = isWelcomed && !isRaided && last.date + kPauseOfNeighbours <= world.now();
        if (!isAsked && !mayRemark) continue;
        const std::string newsOfRanks = findNewsOfRanks(world, resident);
        const std::string newsOfOffice = findNewsOfOffice(city->shard, resident, talk);
        std::vector<Remark> remarks;
        if (isAsked) {
            int64_t answererID = hasCompanions ? companions.friendID : turn.citizen.userID;
            if (!isRaided && addressee) answererID = addressee->userID;
            else if (!isRaided && hasCompanions && isReplyToRival(world, talk, companions))
                answererID = companions.rivalID;
            if (turn.citizen.userID != answererID) continue;
            if (isRaided)
                remarks = {{canStrikeRaiders(turn, resident) ? "AnswerRaid" : "AnswerRaidAway", {resident.userName}}};
            else remarks = {answerTo(turn, city->shard, resident, ownAnswers)};
        } else if (hasCompanions && (!newsOfOffice.empty() || !newsOfRanks.empty())) {
            const bool isForFriend = newsOfOffice == kFriendElected;
            if (turn.citizen.userID != (isForFriend ? companions.friendID : companions.rivalID)) continue;
            if (!newsOfOffice.empty() && turn.isPeaceful()) {  // others still have to vote after the server's absence
                expectAnswer(world, turn.citizen.userID);
                continue;
            }
            remarks = {{newsOfOffice.empty() ? newsOfRanks : newsOfOffice, {resident.userName}}};
            if (newsOfOffice.empty()) {
                companions.isRivalAhead = turn.citizen.rank > resident.rank;
                companions.rivalSpoke = world.now();
            }
        } else if (last.userID != turn.citizen.userID && !hasAnswered(world, ownAnswers, /*isCallForHelp=*/false)) {
            remarks = listRemarks(turn, city->shard, resident);
            std::erase_if(remarks,
                          [&](const Remark& remark) { return isRepeated(remark.occasion, talk.ofNeighbours); });
        }
        if (remarks.empty()) continue;
        const auto& [occasion, names] = remarks[nextGenerator(world.chance)() % remarks.size()];
        turn.call(SendShardChatParams{.thisShardID = home, .body = neighbourText(nextText(resident, occasion), names)});
        return;
    }
}
