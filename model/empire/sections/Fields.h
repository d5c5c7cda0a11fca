#pragma once

#include "base/ByteFields.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace EmpireFile {

/// Reads or writes the fields of an empire file.
class Fields : public ByteFields {
public:
    template <class Stream>
    Fields(const Context& context, Kind kind, Stream& stream)
        : ByteFields(stream),
          context(context),
          isDifference(kind == Kind::Difference)
    {
    }

    const Context& context;
    const bool isDifference;  // the file only has changes; some of its parts are laid out differently
    /// Returns whether the file has the fields that were added in `version`.
    bool since(int32_t version) const { return context.version >= version; }

    /// A date, stored as seconds from now. If `zeroIsNone`, 0 stands for no date.
    void seconds(DateTime& value, bool zeroIsNone = false)
    {
        const DateTime none;
        int32_t secondsFromNow = 0;
        if (!isReading() && value != none) {
            const int64_t exact = (value - context.now) / 1s;
            secondsFromNow = int32_t(std::clamp<int64_t>(exact, INT32_MIN, INT32_MAX));
        }
        int32(secondsFromNow);
        if (isReading()) value = zeroIsNone && secondsFromNow == 0 ? none : context.now + secondsFromNow * 1s;
    }

    /// A place, stored as its xyID. -1 and 0 are kept as they are.
    void node(int64_t& shardID)
    {
        int32_t xyID = shardID == -1 ? -1 : ShardIdentifier::getXYID(shardID);
        int32(xyID);
        if (!isReading()) return;
        shardID = xyID;
        if (xyID == -1 || xyID == 0) return;
        shardID = ShardIdentifier::createIdentifier(
            ShardIdentifier::getWorldID(context.knownShardID), ShardIdentifier::getXPos(xyID),
            ShardIdentifier::getYPos(xyID), context.typeOf(xyID), ShardIdentifier::getSystem(context.knownShardID));
    }

    void user(int64_t& userID)
    {
        int32_t number = ShardIdentifier::getBaseUserIDfromFullUserID(userID);
        int32(number);
        if (isReading())
            userID = ShardIdentifier::createFullUserIDFrombaseUserIDAndKnownShardID(number, context.knownShardID);
    }

    void bytes(Bytes& value)
    {
        list(value, &Fields::int16<int32_t>, [this](uint8_t& byte) { uint8(byte); });
    }

    /// Values by user ID. `visit` reads or writes one value.
    template <class Value, class Visit> void users(std::map<int64_t, Value>& values, Visit visit)
    {
        auto size = int32_t(values.size());
        int32(size);
        if (!isReading()) {
            for (auto& [userID, value] : values) {
                int64_t id = userID;
                user(id);
                visit(value);
            }
            return;
        }
        values.clear();
        if (!isCredible(size)) return;
        for (int32_t i = 0; i < size && !failed(); ++i) {
            int64_t id = 0;
            user(id);
            visit(values[id]);
        }
    }
};

}
