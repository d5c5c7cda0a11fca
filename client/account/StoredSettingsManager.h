#pragma once

class Credentials;
class Settings;

/// Everything as on the first day, passwords too.
void ClearStoredSettings(Settings& settings, Credentials& credentials);

/// The same, but for who logs in here and how.
void ClearStoredSettingsExceptUsernamePassword(Settings& settings);
