#pragma once

#include "base/Record.h"

// The stored form of records: JSON with the form's version as its first member. Members may be added and removed
// without a new version: a missing one keeps its default, an unknown one is ignored. A member with another type or
// meaning needs a new version, and readStored() has to convert older texts.

constexpr int kStoredForm = 1;

std::string storedText(const RecordInfo& info, const void* record);
/// Returns false when the text can't be read or was written by a newer version.
[[nodiscard]] bool readStored(std::string_view text, const RecordInfo& info, void* record);

template <class T> std::string storedText(const T& record) { return storedText(kRecordInfo<T>, &record); }
template <class T> [[nodiscard]] bool readStored(std::string_view text, T& record)
{
    return readStored(text, kRecordInfo<T>, &record);
}
