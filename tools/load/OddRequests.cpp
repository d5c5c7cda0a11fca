/*
 * Plays a world inside this process, without a server or socket, to find the calls that hold it up
 * longest. sendOddRequests() opens the world's database, logs one guest in and goes through the
 * world's table of requests. For each of them OddValues builds JSON from the type description of
 * the record, and the world answers it. The longest step of each call is kept in a CallTimes, and
 * print() lists them at the end. Granted requests can change the world, so the folder should be a
 * copy.
 */
#include "tools/load/OddRequests.h"

#include "base/Clock.h"
#include "base/Find.h"
#include "base/LocalWorldLines.h"
#include "base/Resources.h"
#include "model/rules/GameSettings.h"
#include "net/Envelope.h"
#include "world/CallTable.h"
#include "world/Succession.h"
#include "world/WorldServer.h"

#include <algorithm>
#include <cstdio>
#include <random>
#include <thread>

namespace {

struct CallTimes {
    // One entry for each call. The time is that of the longest single step, not of a whole request
    // with all its repetitions.
    std::string name;
    double slowest = 0;  // milliseconds
    std::string slowestRequest;
    int granted = 0;
};

/// Prints the calls, the slowest first.
void print(std::vector<CallTimes> allTimes)
{
    std::ranges::sort(allTimes, std::greater(), &CallTimes::slowest);
    constexpr double kSlow = 20;  // milliseconds from which on the request is printed, too
    for (const CallTimes& call : allTimes)
        std::printf("%7.1f ms  %s (%d granted)  %s\n", call.slowest, call.name.c_str(), call.granted,
                    call.slowest > kSlow ? call.slowestRequest.c_str() : "");
}

/// Random values: some that exist in this world, and some that are never valid.
class OddValues {
public:
    // Collects the candidates once, so later changes in the world don't reach them. m_people must
    // be filled before m_texts, which reads the name of its first entry.
    OddValues(World& world, const Citizen& player) : m_userID(player.userID)
    {
        m_numbers = {0, -1, 1, 2, 3, 17, 40, 1000, INT32_MAX, INT32_MIN, player.userID, player.lastShardVisited};
        append(m_numbers, partOfEach(player.legions, &Legion::legionID));
        for (const auto& [xyID, place] : world.map.mapData)
            if (m_chance() % 20 == 0) m_places.push_back(place.shardID);
        m_homes = partOfEach(player.cityData, &PlayerCityData::thisShardID);
        const std::vector<int64_t> people = world.citizens.ids();
        for (int i = 0; i < 20; ++i) m_people.push_back(people[m_chance() % people.size()]);
        m_texts = {"", "Anna", "a", world.citizens.read(m_people.front())->userName,
                   std::string(4 * GameSettings::MAX_MAIL_BODY_LENGTH, 'a')};
    }

    // Each member leaves a comma behind it, so the last one is removed; a record without members
    // becomes "{}". Nested records come through here as well, each with its own string.
    std::string request(const RecordInfo& info, int64_t sessionID)
    {
        std::string json = "{";
        writeMembers(info, sessionID, json);
        if (json.back() == ',') json.pop_back();
        json += '}';
        return json;
    }

private:
    // The values must not be empty, since the modulo would divide by zero.
    template <class Values> auto pick(const Values& values) { return values[m_chance() % values.size()]; }

    // Writes the members of the base record first, then the record's own up to the entry without a
    // type, which ends the array. The outermost record gets the real session; nested ones get 0,
    // but still the player's real userID.
    void writeMembers(const RecordInfo& info, int64_t sessionID, std::string& json)
    {
        if (info.base) writeMembers(*info.base, sessionID, json);
        for (const MemberInfo* member = info.members; member->type; ++member) {
            json += "\"" + std::string(member->name) + "\":";
            if (member->name == "sessionID") json += std::to_string(sessionID);
            else if (member->name == "userID") json += std::to_string(m_userID);
            else writeValue(*member->type, member->name, json);
            json += ',';
        }
    }

    // Optional and List pass the member's name on to their elements, so a list of places is filled
    // with places, too.
    void writeValue(const TypeInfo& type, std::string_view name, std::string& json)
    {
        using enum TypeInfo::Form;
        // Without the first letter, since there are thisShardID and shardID, targetUserID and userID
        const bool isPlace = name.find("hard") != name.npos;
        const bool isPerson = name.find("ser") != name.npos;
        switch (type.form) {
        case Boolean: json += m_chance() % 2 ? "true" : "false"; break;
        case Int8:
        case UInt8: json += std::to_string(m_chance() % 100); break;
        case Int16:
        // Two draws in three give 0 to 59, the others one of m_numbers cut to 32 bits. Int16
        // members get the same numbers, so INT32_MAX is far out of their range.
        case Int32: json += std::to_string(int32_t(m_chance() % 3 ? m_chance() % 60 : pick(m_numbers))); break;
        case Int64:
            // A third of the draws for a place come from the map and a third from the player's
            // cities. The rest fall through to the branches below.
            if (isPlace && m_chance() % 3) json += std::to_string(pick(m_chance() % 2 ? m_places : m_homes));
            else if (isPerson && m_chance() % 3) json += std::to_string(pick(m_people));
            else json += std::to_string(pick(m_numbers));
            break;
        case Float:
        case Double: json += std::to_string(pick(m_numbers)); break;
        case Text: json += "\"" + pick(m_texts) + "\""; break;
        case Bytes: json += "\"" + std::string(m_chance() % 2 ? 4000 : 40, 'A') + "\""; break;
        case Date: json += "\"2030-01-01T00:00:00Z\""; break;
        case Record: json += request(*type.record, 0); break;
        case Optional:
            if (m_chance() % 8) writeValue(*type.element, name, json);
            else json += "null";
            break;
        case List: {
            json += '[';
            // Nested lists multiply: 999 elements with 999 each make almost a million values.
            // sendOddRequests() skips a body that becomes too long.
            const size_t length = pick(std::vector<size_t>{0, 1, 2, 8, 999});
            for (size_t i = 0; i < length; ++i) {
                if (i) json += ',';
                writeValue(*type.element, name, json);
            }
            json += ']';
        }
        }
    }

    const int64_t m_userID;
    // The fixed seed repeats the same draws in each run, so a slow request comes up again if the
    // world is the same.
    std::mt19937 m_chance{1};
    std::vector<int64_t> m_numbers;
    std::vector<int64_t> m_places;
    std::vector<int64_t> m_homes;
    std::vector<int64_t> m_people;
    std::vector<std::string> m_texts;
};

}

// The guests must not be empty, since the first of them sends all requests.
void sendOddRequests(const std::filesystem::path& folder, const std::vector<Guest>& guests, int requestsOfEachCall)
{
    const Resources& resources = Resources::ofProgram();
    Worlds worlds(std::make_unique<Database>(folder / kWorldFile));
    Succession succession(worlds, resources, {}, /*hasIslands=*/false);
    succession.open(DateTime::machineNow());
    World& world = *worlds.find(guests.front().worldID);
    worlds.worksInSteps = true;  // as in the server
    const auto account = worlds.accounts.logInGuest(guests.front().id);
    const int64_t userID = world.citizens.findByAccount(account->id)->userID;
    int64_t sessionID = 0;
    const auto openSession = [&] {
        worlds.write([&] {
            Citizen& citizen = *world.citizens.find(userID);
            citizen.rank = 100;  // enough for most calls
            sessionID = world.openSession(userID);
        });
    };
    openSession();
    OddValues oddValues(world, *world.citizens.read(userID));

    std::vector<CallTimes> allTimes;
    int number = 0;
    for (const auto& [name, info] : world.calls().requests()) {
        CallTimes& times = allTimes.emplace_back(std::string(name));
        for (int i = 0; i < requestsOfEachCall; ++i) {
            // An earlier request may have ended the session. Without a new one, the following
            // requests would be tried with a stale session.
            if (!world.isInSession(*world.citizens.read(userID), sessionID)) openSession();
            const std::string request = oddValues.request(*info, sessionID);
            const std::string body = toJson(envelopeOf(std::string(name), request, ++number));
            // This also skips the tick below, and the request counts neither as granted nor as
            // slow.
            if (int(body.size()) > WorldServer::kLongestBody) continue;  // the server refuses it without reading
            double milliseconds = 0;                                     // of the longest step
            std::string answer;
            // Keeps the longest step instead of the sum: steps of 3, 12 and 5 ms give 12. The
            // pause between them isn't measured.
            const auto measure = [&milliseconds](const auto& step) {
                const auto start = processorTime();
                step();
                milliseconds = std::max(milliseconds, double((processorTime() - start) / 1.0ms));
            };
            // An empty answer means that other threads still work for this request, so it is repeated.
            while (true) {
                // A repetition sends the same body, and so the same call number.
                measure([&] { answer = world.answer(body); });
                if (!answer.empty()) break;
                measure([&] { worlds.doNextStep(); });
                std::this_thread::sleep_for(1ms);
            }
            times.granted += answer.find("\"Success\":true") != answer.npos;
            if (milliseconds > times.slowest) {
                constexpr size_t kPrintedLength = 300;
                times.slowest = milliseconds;
                times.slowestRequest = request.substr(0, kPrintedLength);
            }
            constexpr int kRequestsPerTick = 50;
            // The tick runs outside measure(), so its time is charged to no call. With 100
            // requests of a call, it follows those with i = 0 and 50.
            if (i % kRequestsPerTick == 0) world.tick();
        }
    }
    print(std::move(allTimes));
}
