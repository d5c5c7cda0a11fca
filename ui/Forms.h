#pragma once

#include "ui/Controls.h"

// What all forms for an account share.
namespace ui {

/// Whether it may send this address. No plus sign: the account servers take one address for one player.
bool IsValidEmail(const QString& address);

/// What somebody agrees to who makes an account, with links to both pages.
Text acceptTOSText();

/// Return leads from field to field, and presses the form's button as soon as nothing is missing.
void leadOn(const std::vector<Input>& fields, const Button& send);

}
