#include "ui/RecordValues.h"

#include "ui/Text.h"

namespace ui {
namespace {

template <class T> const T& as(const void* value) { return *static_cast<const T*>(value); }

QVariant valueOf(const TypeInfo& type, const void* value)
{
    using Form = TypeInfo::Form;
    switch (type.form) {
    case Form::Boolean: return as<bool>(value);
    case Form::Int8: return int(as<int8_t>(value));
    case Form::UInt8: return int(as<uint8_t>(value));
    case Form::Int16: return int(as<int16_t>(value));
    case Form::Int32: return as<int32_t>(value);
    case Form::Int64: return qlonglong(as<int64_t>(value));
    case Form::Float: return as<float>(value);
    case Form::Double: return as<double>(value);
    case Form::Text: return Text(as<std::string>(value));
    case Form::Bytes: return hexDigits(as<Bytes>(value));
    case Form::Date: return milliseconds(as<DateTime>(value));
    case Form::Record: return valuesOf(*type.record, value);
    case Form::Optional: return type.size(value) ? valueOf(*type.element, type.at(value, 0)) : QVariant();
    case Form::List: break;
    }
    QVariantList list;
    for (size_t i = 0; i < type.size(value); ++i) list << valueOf(*type.element, type.at(value, i));
    return list;
}

}

QString hexDigits(std::span<const uint8_t> bytes)
{
    return QString::fromUtf8(QByteArray(reinterpret_cast<const char*>(bytes.data()), qsizetype(bytes.size())).toHex());
}

Bytes readHexDigits(const QString& digits)
{
    const QByteArray bytes = QByteArray::fromHex(digits.toLatin1());
    return {bytes.begin(), bytes.end()};
}

QVariantMap valuesOf(const RecordInfo& info, const void* record)
{
    QVariantMap values;
    for (const auto* type = &info; type; type = type->base)
        for (const auto* member = type->members; member->type; ++member)
            values.insert(Text(member->name),
                          valueOf(*member->type, static_cast<const char*>(record) + member->offset));
    return values;
}

}
