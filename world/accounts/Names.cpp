/*
 * Checks names sign by sign after converting them to Unicode text.
 */
#include "world/accounts/Names.h"

#include <QList>
#include <QString>

#include <algorithm>

bool isPlainName(const std::string& name)
{
    const QString text = QString::fromStdString(name);
    // Whole code points, as a letter beyond 16 bits would otherwise be split into two halves that
    // aren't letters.
    const QList<uint> signs = text.toUcs4();
    // Written in another way, the same letters would be another name.
    if (text.normalized(QString::NormalizationForm_KC).toStdString() != name) return false;
    return std::ranges::all_of(signs, [](uint sign) {
        return QChar::isLetterOrNumber(sign) || sign == ' ' || sign == '_' || sign == '-' || sign == '.';
    });
}

// "Guest" alone counts too, as nothing after the fifth sign breaks the rule.
bool isGuestName(const std::string& name)
{
    const QString text = QString::fromStdString(name);
    return text.startsWith("guest", Qt::CaseInsensitive) &&
           std::all_of(text.begin() + 5, text.end(), [](QChar sign) { return sign == ' ' || sign.isNumber(); });
}
