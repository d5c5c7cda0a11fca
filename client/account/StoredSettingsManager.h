#pragma once

class Credentials;
class Settings;

/// Deletes all settings except those of the login form, the answer to the request for tracking, and unfinished work.
void ClearStoredSettingsExceptUsernamePassword(Settings& settings);

// Unused part of the agreed interface:

/// Deletes all settings and stored passwords.
void ClearStoredSettings(Settings& settings, Credentials& credentials);
