/*
 * Keeps the epoch and round of each world in memory and in three settings, one list per field.
 * Entries at the same position belong to the same world, so the lists must be written together and
 * in the same order. The settings are held by reference and must outlive the object.
 */
#include "client/epochs/EndOfWorld.h"

#include "base/ByteStream.h"
#include "base/Find.h"
#include "base/Log.h"
#include "base/Settings.h"

#include <algorithm>

namespace {

constexpr const char* kWorldIDsKey = "EOWDataWorldIDs";
constexpr const char* kEpochsKey = "EOWDataEpochNums";
constexpr const char* kRoundsKey = "EOWDataHighestRounds";
constexpr uint8_t kInt32Values = 1;  // the type of the values, at the beginning of a stored list

std::vector<int32_t> readList(const Settings& settings, const char* key)
{
    const auto text = settings.read(key);
    if (!text) return {};
    const Bytes bytes = fromBase64(*text).value_or(Bytes());
    ByteReader reader(bytes);
    // After the type byte, only whole values are accepted: 13 bytes hold three of them, 14 count
    // as damaged.
    if (reader.uint8() != kInt32Values || reader.remaining() % sizeof(int32_t) != 0) {
        logError(std::string("This setting is damaged: ") + key);
        return {};
    }
    std::vector<int32_t> values(reader.remaining() / sizeof(int32_t));
    for (int32_t& value : values) value = reader.int32();
    return values;
}

}

EOWData::EOWData(Settings& settings) : m_settings(settings)
{
    const auto ids = readList(settings, kWorldIDsKey);
    const auto epochs = readList(settings, kEpochsKey);
    const auto rounds = readList(settings, kRoundsKey);
    // Lists of 3, 3 and 2 entries give two worlds; one unreadable list leaves none.
    for (size_t i = 0; i < std::min({ids.size(), epochs.size(), rounds.size()}); ++i)
        m_worlds.push_back({ids[i], epochs[i], rounds[i]});
}

bool EOWData::UpdateAndSaveData(int32_t worldID, int32_t currentEpoch, int32_t roundsWon)
{
    auto* world = findIn(m_worlds, worldID, &WorldData::worldID);
    // The epoch -1 makes a world seen for the first time count as a new epoch, so it is saved and
    // reported too.
    if (!world) world = &m_worlds.emplace_back(WorldData{worldID, -1, 0});
    const bool isNewEpoch = world->epochNum != currentEpoch;
    // Rounds are counted per epoch; the old count would hide the first rounds of the new one.
    if (isNewEpoch) *world = {worldID, currentEpoch, 0};
    if (!isNewEpoch && roundsWon <= world->highestRound) return false;  // no round has ended since the last check
    world->highestRound = std::max(0, roundsWon);
    SaveData();
    return true;
}

void EOWData::SaveData() const
{
    const auto write = [this](const char* key, int32_t WorldData::*member) {
        ByteWriter list;
        list.uint8(kInt32Values);
        for (const WorldData& world : m_worlds) list.int32(world.*member);
        m_settings.write(key, toBase64(list.bytes));
    };
    write(kWorldIDsKey, &WorldData::worldID);
    write(kEpochsKey, &WorldData::epochNum);
    write(kRoundsKey, &WorldData::highestRound);
}
