#pragma once

class Credentials;
class Settings;

/// Deletes all settings and stored passwords.
void ClearStoredSettings(Settings& settings, Credentials& credentials);

/// Deletes all settings except those of the login form, the answer to the request for tracking, and unfinished work.
void ClearStoredSettingsExceptUsernamePassword(Settings& settings);
