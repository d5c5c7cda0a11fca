#pragma once

#include "base/Record.h"

#include <QVariantMap>

namespace ui {

/// A record as templates read it, by the names of its members. A date is a moment of the server's clock in
/// milliseconds, as TimeLeft takes it; bytes are their hexadecimal digits, as Seal takes them; what is absent is
/// undefined.
QVariantMap valuesOf(const RecordInfo& info, const void* record);
template <class Of> QVariantMap valuesOf(const Of& record) { return valuesOf(kRecordInfo<Of>, &record); }

/// The same moment, for a single property.
constexpr double milliseconds(DateTime moment) { return double(moment.sinceYearOne() / 1ms); }

}
