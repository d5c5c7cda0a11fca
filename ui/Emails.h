#pragma once

#include <QString>

namespace ui {

/// Whether a form may send this address. No plus sign: the account servers take one address for one player.
bool IsValidEmail(const QString& address);

}
