#pragma once

#include "base/ByteStream.h"

#include <algorithm>
#include <vector>

/// Reads or writes the fields of a file, depending on the constructor, so that a single function describes its format
/// for both.
class ByteFields {
public:
    explicit ByteFields(ByteReader& in) : m_in(&in) {}
    explicit ByteFields(ByteWriter& out) : m_out(&out) {}

    bool isReading() const { return m_in; }
    bool failed() const { return m_in && m_in->failed(); }

    template <class T> void uint8(T& value) { number<uint8_t>(value, &ByteReader::uint8, &ByteWriter::uint8); }
    template <class T> void int16(T& value) { number<int16_t>(value, &ByteReader::int16, &ByteWriter::int16); }
    template <class T> void int32(T& value) { number<int32_t>(value, &ByteReader::int32, &ByteWriter::int32); }
    void int64(int64_t& value) { number<int64_t>(value, &ByteReader::int64, &ByteWriter::int64); }
    void float32(float& value) { number<float>(value, &ByteReader::float32, &ByteWriter::float32); }
    void boolean(bool& value) { number<bool>(value, &ByteReader::boolean, &ByteWriter::boolean); }
    void date(DateTime& value) { number<DateTime>(value, &ByteReader::date, &ByteWriter::date); }
    void int8(int32_t& value)
    {
        uint8(value);
        value = int8_t(value);
    }
    void uint16(int32_t& value)
    {
        if (!isReading()) value = std::clamp(value, 0, 0xFFFF);
        int16(value);
        value &= 0xFFFF;
    }
    void text(std::string& value)
    {
        if (m_in) value = m_in->text();
        else m_out->text(value);
    }

    /// The number of elements of a list, stored by the function `count`. Reading creates the elements. It fails, before
    /// memory is allocated, if the rest of the file is too short for elements of at least `smallest` bytes.
    template <class T> void size(std::vector<T>& values, void (ByteFields::*count)(int32_t&), size_t smallest = 1)
    {
        auto size = int32_t(values.size());
        (this->*count)(size);
        if (isReading()) values = std::vector<T>(isCredible(size, smallest) ? size_t(size) : 0);
    }
    /// The same, followed by the elements. `element` reads or writes one of them.
    template <class T, class Element>
    void list(std::vector<T>& values, void (ByteFields::*count)(int32_t&), Element element)
    {
        size(values, count);
        for (T& value : values) {
            element(value);
            if (failed()) return;
        }
    }
    template <class T, class Element> void list(std::vector<T>& values, Element element)
    {
        list(values, &ByteFields::int32<int32_t>, element);
    }

protected:
    /// Only for reading. Fails if the rest of the file is too short for so many elements.
    bool isCredible(int32_t size, size_t smallest = 1)
    {
        if (size >= 0 && size_t(size) <= m_in->remaining() / smallest) return true;
        m_in->fail();
        return false;
    }

private:
    template <class Wire, class T, class Read, class Write> void number(T& value, Read read, Write write)
    {
        if (m_in) value = static_cast<T>((m_in->*read)());
        else (m_out->*write)(static_cast<Wire>(value));
    }

    ByteReader* m_in = nullptr;
    ByteWriter* m_out = nullptr;
};
