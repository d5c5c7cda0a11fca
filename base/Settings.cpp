/*
 * Typed reading on top of stored texts: number() and fraction() pass what the virtual read() finds
 * to parsed(), so a storage class only has to supply texts.
 */
#include "base/Settings.h"

#include "base/Find.h"
#include "base/Texts.h"

namespace {

template <class T> T parsed(const std::optional<std::string>& text, T otherwise)
{
    // A stored "12px" gives `otherwise`, as numberIn() accepts only whole texts.
    return text ? numberIn<T>(*text).value_or(otherwise) : otherwise;
}

}

std::string Settings::text(const std::string& key, std::string otherwise) const
{
    return read(key).value_or(std::move(otherwise));
}
int64_t Settings::number(const std::string& key, int64_t otherwise) const { return parsed(read(key), otherwise); }
double Settings::fraction(const std::string& key, double otherwise) const { return parsed(read(key), otherwise); }

std::optional<std::string> MemorySettings::read(const std::string& key) const
{
    const std::string* value = findIn(m_values, key);
    return value ? std::optional(*value) : std::nullopt;
}
