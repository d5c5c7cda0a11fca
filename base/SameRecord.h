#pragma once

#include "base/Record.h"

/// Whether all members of two records are equal.
bool isSameRecord(const RecordInfo& info, const void* a, const void* b);
