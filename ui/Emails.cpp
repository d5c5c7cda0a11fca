#include "ui/Emails.h"

#include <QUrl>

#include <algorithm>

namespace ui {

bool IsValidEmail(const QString& address)
{
    const auto at = address.indexOf('@');
    if (at < 1 || address.contains('+') || address.indexOf('@', at + 1) >= 0 || address.size() > 254) return false;
    if (std::any_of(address.begin(), address.end(), [](QChar c) { return c.isSpace(); })) return false;
    const auto domain = QUrl::toAce(address.mid(at + 1));  // empty for a domain that can't exist
    const auto dot = domain.lastIndexOf('.');
    return dot > 0 && dot + 1 < domain.size();
}

}
