/*
 * Compares two records by descriptions of their types instead of code for each type.
 * isSameRecord() goes through the base and the members, and isSameValue() calls it again for
 * nested records and itself for elements. The first difference ends the comparison. Nothing checks
 * the pointers: both must point to objects of the described type.
 */
#include "base/SameRecord.h"

#include <cstring>

using Form = TypeInfo::Form;

namespace {

template <class T> const T& as(const void* value) { return *static_cast<const T*>(value); }

/// Copies of plain elements are the same bytes, which is far quicker to see than that all their members are equal. False
/// tells nothing. Flags lie in a deque, and so apart.
bool hasSameBytes(const TypeInfo& list, size_t size, const void* a, const void* b)
{
    if (size < 2 || list.element->form == Form::Boolean) return false;
    const auto* first = static_cast<const char*>(list.at(a, 0));
    // The distance between the first two elements gives the bytes that each takes, including
    // padding, so at least two are needed.
    const auto length = size_t(static_cast<const char*>(list.at(a, 1)) - first);
    return std::memcmp(first, list.at(b, 0), length * size) == 0;
}

bool isSameValue(const TypeInfo& type, const void* a, const void* b)
{
    switch (type.form) {
    case Form::Boolean: return as<bool>(a) == as<bool>(b);
    case Form::Int8: return as<int8_t>(a) == as<int8_t>(b);
    case Form::UInt8: return as<uint8_t>(a) == as<uint8_t>(b);
    case Form::Int16: return as<int16_t>(a) == as<int16_t>(b);
    case Form::Int32: return as<int32_t>(a) == as<int32_t>(b);
    case Form::Int64: return as<int64_t>(a) == as<int64_t>(b);
    case Form::Float: return as<float>(a) == as<float>(b);
    case Form::Double: return as<double>(a) == as<double>(b);
    case Form::Text: return as<std::string>(a) == as<std::string>(b);
    case Form::Bytes: return as<Bytes>(a) == as<Bytes>(b);
    case Form::Date: return as<DateTime>(a) == as<DateTime>(b);
    case Form::Record: return isSameRecord(*type.record, a, b);
    case Form::Optional:
    case Form::List: break;
    }
    // Optionals and lists share this path: different sizes settle the matter, two empty ones are
    // equal, and otherwise the order of the elements counts.
    const size_t size = type.size(a);
    if (size != type.size(b)) return false;
    if (type.form == Form::List && hasSameBytes(type, size, a, b)) return true;
    for (size_t i = 0; i < size; ++i)
        if (!isSameValue(*type.element, type.at(a, i), type.at(b, i))) return false;
    return true;
}

}

bool isSameRecord(const RecordInfo& info, const void* a, const void* b)
{
    // The base is read at the same address, so it must lie at the very start of the record.
    if (info.base && !isSameRecord(*info.base, a, b)) return false;
    // An entry without a type marks the end of the members.
    for (const MemberInfo* member = info.members; member->type; ++member)
        if (!isSameValue(*member->type, static_cast<const char*>(a) + member->offset,
                         static_cast<const char*>(b) + member->offset))
            return false;
    return true;
}
