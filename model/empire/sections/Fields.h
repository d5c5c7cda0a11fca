#pragma once

#include "base/ByteStream.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <limits>

namespace EmpireFile {

/// Reads or writes the fields of an empire file, depending on the constructor. A section is described by one function
/// for both.
class Fields {
public:
    Fields(const Context& context, Kind kind, ByteReader& in)
        : context(context),
          isDifference(kind == Kind::Difference),
          m_in(&in)
    {
    }
    Fields(const Context& context, Kind kind, ByteWriter& out)
        : context(context),
          isDifference(kind == Kind::Difference),
          m_out(&out)
    {
    }

    const Context& context;
    const bool isDifference;  // the file only has changes; some of its parts are laid out differently
    bool isReading() const { return m_in; }
    bool failed() const { return m_in && m_in->failed(); }
    /// Returns whether the file has the fields that were added in `version`.
    bool since(int32_t version) const { return context.version >= version; }

    template <class T> void uint8(T& value) { number<uint8_t>(value, &ByteReader::uint8, &ByteWriter::uint8); }
    template <class T> void int16(T& value) { number<int16_t>(value, &ByteReader::int16, &ByteWriter::int16); }
    template <class T> void int32(T& value) { number<int32_t>(value, &ByteReader::int32, &ByteWriter::int32); }
    void int8(int32_t& value)
    {
        uint8(value);
        value = static_cast<int8_t>(value);
    }
    void uint16(int32_t& value)
    {
        if (!isReading()) value = std::clamp(value, 0, 0xFFFF);
        int16(value);
        value &= 0xFFFF;
    }
    void int64(int64_t& value)
    {
        if (m_in) value = m_in->int64();
        else m_out->int64(value);
    }
    void boolean(bool& value)
    {
        if (m_in) value = m_in->boolean();
        else m_out->boolean(value);
    }
    void date(DateTime& value)
    {
        if (m_in) value = m_in->date();
        else m_out->date(value);
    }
    void text(std::string& value)
    {
        if (m_in) value = m_in->text();
        else m_out->text(value);
    }

    /// A date, stored as seconds from now. If `zeroIsNone`, 0 stands for no date.
    void seconds(DateTime& value, bool zeroIsNone = false)
    {
        const DateTime none;
        int32_t secondsFromNow = 0;
        if (!isReading() && value != none) {
            const int64_t exact = (value - context.now) / 1s;
            secondsFromNow = int32_t(
                std::clamp<int64_t>(exact, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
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
        int32_t size = int32_t(value.size());
        int16(size);
        if (isReading()) value.resize(isCredible(size) ? size_t(size) : 0);
        for (uint8_t& byte : value) uint8(byte);
    }

    /// A count, stored by the function `count`, and that many elements. If the file is too short for the count, reading
    /// fails before memory is allocated.
    template <class T, class Element>
    void list(std::vector<T>& values, void (Fields::*count)(int32_t&), Element element)
    {
        int32_t size = int32_t(values.size());
        (this->*count)(size);
        if (isReading()) {
            values.clear();
            if (!isCredible(size)) return;
            values.resize(size_t(size));
        }
        for (T& value : values) {
            element(value);
            if (failed()) return;
        }
    }
    template <class T, class Element> void list(std::vector<T>& values, Element element)
    {
        list(values, &Fields::int32<int32_t>, element);
    }

    /// Values by user ID. `visit` reads or writes one value.
    template <class Value, class Visit> void users(std::map<int64_t, Value>& values, Visit visit)
    {
        int32_t size = int32_t(values.size());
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

private:
    template <class Wire, class T, class Read, class Write> void number(T& value, Read read, Write write)
    {
        if (m_in) value = static_cast<T>((m_in->*read)());
        else (m_out->*write)(static_cast<Wire>(value));
    }
    /// Only for reading. Fails if the rest of the file is too short for a list of this size.
    bool isCredible(int32_t size)
    {
        if (size >= 0 && size_t(size) <= m_in->remaining()) return true;
        m_in->fail();
        return false;
    }

    ByteReader* m_in = nullptr;
    ByteWriter* m_out = nullptr;
};

}
