#pragma once

#include "ui/Controls.h"

// Functions for forms that the player fills in.
namespace ui {

/// Returns whether an e-mail address may be sent: isGoodAddress(), with a valid domain.
bool IsValidEmail(const QString& address);

/// Returns why a name or a password is too short, or an empty text. An empty field has no fault yet.
std::string explainLength(const QString& text);
/// Returns why no account can have this name, in the same way.
std::string explainName(const QString& name);

/// Returns the text for accepting the terms, with links to both pages.
Text acceptTOSText();

/// Return moves from field to field, and presses the form's button when it is enabled.
void submitOnReturn(const std::vector<Input>& fields, const Button& send);

}
