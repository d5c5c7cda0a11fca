#include "world/citizens/Correspondence.h"

#include "base/Find.h"
#include "model/city/Glory.h"
#include "model/politics/Members.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/NeighbourTexts.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Occasions.h"
#include "world/citizens/Raids.h"
#include "world/citizens/Turn.h"
#include "world/news/Readers.h"
#include "world/politics/Membership.h"

#include <algorithm>
#include <map>

void writeLetter(Turn& turn, Citizen& reader, const std::string& title, const std::string& text,
                 const std::string& subject)
{
    reader.companions.lastLetter = turn.world.now();
    turn.call(SendMailParams{.recipients = {{reader.userName}},
                             .title = title,
                             .body = neighbourText(text, {reader.userName, turn.citizen.userName, subject})});
}

bool mayWriteTo(World& world, const Citizen& reader)
{
    constexpr auto kSameEvening = 12h;  // the rival has said enough for one
    const Companions& companions = reader.companions;
    const DateTime last = std::max(reader.movedIn, companions.lastLetter);
    return isPersonPresent(world, reader.userID, kInGame) && last + kPauseOfNeighbours <= world.now() &&
           companions.rivalSpoke + kSameEvening <= world.now();
}

/// Returns whether the citizen writes to players for the whole alliance: as its princeps or, if that is a player, as
/// the simulated member who joined first.
static bool speaksFor(World& world, const Alliance& alliance, const Citizen& citizen)
{
    const AllianceMember* speaker = nullptr;
    for (const AllianceMember& member : membersOf(alliance)) {
        const Citizen* other = world.citizens.readSimulated(member.UserID);
        if (!other) continue;
        if (IsPrincep(member)) return other == &citizen;
        if (!speaker || member.joinDate < speaker->joinDate) speaker = &member;
    }
    return speaker && speaker->UserID == citizen.userID;
}

/// Returns whether the alliance's house has won a glory round with glory that the player has sent, or the city that the
/// player leads.
static bool hasHelpedToWin(World& world, const Alliance& alliance, const GloryRoundEndInfo& round,
                           const Citizen& person)
{
    const SenateGods house = HouseIDForClient(alliance);
    if (HouseIDForClient(round.houseID) != house) return false;
    const Calendar& calendar = world.clock.calendar;
    const bool wasFirst = calendar.epoch == 1 && calendar.round == 2;  // all glory up to its end belongs to it
    return std::ranges::any_of(foundedCities(person), [&](int64_t home) {
        const City* city = world.cities.read(home);
        const auto slot = slotIn(city, person.userID);
        if (!slot) return false;
        return std::ranges::any_of(getGloryDonationEvents(city->shard), [&](const CityGloryInfo& event) {
            const DateTime time = world.cities.present.timeOfTick(event.tick);
            return (event.userID == person.userID || slot->SR1_Status_IsLeader()) && contains(event.houses, house) &&
                   (wasFirst || time > round.date - kGloryRound) && time <= round.date;
        });
    });
}

/// Thanks a player who has helped to win the last glory round, once for each round.
static void thankForGlory(Turn& turn, const Alliance& alliance, Citizen& person)
{
    const auto& round = turn.world.clock.calendar.lastRound;
    if (!round) return;
    const int daysSinceRound = int((turn.world.now() - round->date) / 24h) + 1;
    turn.everyDays(daysSinceRound, ("glory of " + std::to_string(person.userID)).c_str(), [&] {
        if (!hasHelpedToWin(turn.world, alliance, *round, person)) return false;
        writeLetter(turn, person, neighbourText("AllianceTitle", {alliance.name}), nextText(person, "AllianceRoundWon"),
                    alliance.name);
        return true;
    });
}

/// Welcomes players who have joined the citizen's alliance, thanks them for the glory with which their house has won a
/// round, and writes to them once a week about what has happened to them.
void speakForAlliance(Turn& turn)
{
    constexpr auto kNews = 48h;
    World& world = turn.world;
    const Alliance* alliance = world.alliances.allianceOf(turn.citizen.userID);
    if (!alliance || !speaksFor(world, *alliance, turn.citizen)) return;
    const std::string title = neighbourText("AllianceTitle", {alliance->name});
    const DateTime ownJoinDate = getMemberData(*alliance, turn.citizen.userID)->joinDate;
    for (const AllianceMember& member : membersOf(*alliance)) {
        if (!isPersonPresent(world, member.UserID)) continue;
        Citizen& person = *world.citizens.find(member.UserID);
        const bool isWelcomed = person.companions.allianceID == alliance->AllianceID || member.joinDate < ownJoinDate;
        if (!isWelcomed) {
            person.companions.allianceID = alliance->AllianceID;
            writeLetter(turn, person, title, nextText(person, "AllianceGreeting"), alliance->name);
            continue;
        }
        thankForGlory(turn, *alliance, person);
        if (!mayWriteTo(world, person)) continue;
        turn.everyDays(7, ("news for " + std::to_string(person.userID)).c_str(), [&] {
            const std::vector<std::string> news = listNews(world, person, kNews);
            if (news.empty()) return false;
            writeLetter(turn, person, title, nextText(person, "Alliance" + news.front()), alliance->name);
            return true;
        });
    }
}

/// Answers the letters that players have written to the citizen, once a day, and once more while raiders are near a
/// friend. Letters to an alliance are answered by a single member. Simulated citizens keep no letters.
void answerLetters(Turn& turn)
{
    constexpr auto kRememberedRaid = 14 * 24h;
    World& world = turn.world;
    Citizen& citizen = turn.citizen;
    if (!citizen.hasNewMail) return;
    const auto needsHelp = [&](const Citizen* person) { return areRaidersNear(world, *person, homeOf(citizen)); };
    const bool isHelpNeeded = std::ranges::any_of(personsWith(world, citizen, &Companions::friendID), needsHelp);
    turn.everyDays(1, isHelpNeeded ? "letters in a raid" : "letters", [&] {
        const Alliance* alliance = world.alliances.allianceOf(citizen.userID);
        const bool answersForAlliance = alliance && speaksFor(world, *alliance, citizen);
        std::map<std::string, std::string> titles;  // of the last letter, by sender
        for (const MailItem& letter : world.letters.listAfter(citizen.userID, /*mailID=*/0)) {
            const bool isOwn = hasFlag(letter.flags, MailFlags::SentMail);
            if (!isOwn && (letter.messageType == MailType::Normal || answersForAlliance))
                titles[letter.senderUserName] = letter.title;
        }
        world.letters.removeAll(citizen.userID);
        citizen.hasNewMail = false;
        for (const auto& [name, title] : titles) {
            Citizen* sender = findReader(world, name);  // may have moved from the island
            if (!sender) continue;
            const Companions& companions = sender->companions;
            const char* occasion =
                alliance && world.alliances.allianceOf(sender->userID) == alliance ? "LetterToAlly" : "Letter";
            if (companions.friendID == citizen.userID) {
                const bool canHelp = canStrikeRaiders(turn, *sender);
                occasion = !needsHelp(sender) ? "LetterToFriend" : canHelp ? "LetterInRaid" : "LetterInRaidAway";
            }
            if (companions.rivalID == citizen.userID) occasion = "LetterToRival";
            if (findRaiderOf(world, *sender, kRememberedRaid) == &citizen) occasion = "LetterToRaider";
            const DateTime lastLetter = companions.lastLetter;  // an answer delays no letter that comes unasked
            writeLetter(turn, *sender, title, nextText(*sender, occasion));
            sender->companions.lastLetter = lastLetter;
        }
        return !titles.empty();
    });
}
