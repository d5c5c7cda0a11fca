#pragma once

#include "base/Record.h"

// How records lie in the database: as JSON that tells the version of its form first. Members may come and go without a
// new version: an absent one keeps its default, an unknown one is ignored. Whoever gives a member another type or
// meaning counts the version up, and turns older texts into the new form in readStored().

constexpr int kStoredForm = 1;

std::string storedText(const RecordInfo& info, const void* record);
/// False when it can't be read, or was written by a newer program.
[[nodiscard]] bool readStored(std::string_view text, const RecordInfo& info, void* record);

template <class T> std::string storedText(const T& record) { return storedText(kRecordInfo<T>, &record); }
template <class T> [[nodiscard]] bool readStored(std::string_view text, T& record)
{
    return readStored(text, kRecordInfo<T>, &record);
}
