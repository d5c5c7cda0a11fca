#pragma once

#include "base/Record.h"

#include <QVariantMap>

namespace ui {

/// Converts a record for QML, with the names of its members. Dates are moments of the server's clock in
/// milliseconds, as TimeLeft needs them; bytes are hexadecimal digits, as Seal needs them; empty optional members are
/// undefined.
QVariantMap valuesOf(const RecordInfo& info, const void* record);
template <class R> QVariantMap valuesOf(const R& record) { return valuesOf(kRecordInfo<R>, &record); }

// Single values are converted in the same way.
QString hexDigits(std::span<const uint8_t> bytes);
Bytes readHexDigits(const QString& digits);  // the inverse
constexpr double milliseconds(DateTime moment) { return double(moment.sinceYearOne() / 1ms); }

}
