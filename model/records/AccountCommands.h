#pragma once

#include "model/rules/AccountEnums.h"

#include <string_view>

enum class AccountServers { Authentication, Account };

/// A command to the account servers, and the form of its request.
struct AccountCommand {
    enum class Kind { Usual, Public, ChangesGoods };

    ProfileCommands command;
    const char* method;
    AccountServers server;
    std::string_view path;    // {} is replaced by the argument
    Kind kind = Kind::Usual;  // public ones are sent without the token; see also changesGoods()
};

/// Returns nullptr for a command that no server supports.
const AccountCommand* findAccountCommand(ProfileCommands command);

/// Returns whether the command spends or gives something. After a lost answer it is sent again with the same key, so
/// that the server carries it out only once.
bool changesGoods(ProfileCommands command);

// ---- Pages and files on the account server, apart from the commands

inline constexpr const char* kNewsPage = "/zelcordesktopnews.php";
/// The operator's message to all players.
inline constexpr const char* kMessagePage = "/zelcoradminmessage.php";
/// The folder with the client's releases, and the file in it that tells what is new.
inline constexpr const char* kReleaseFolder = "/ZelcorQXJ/";
inline constexpr const char* kChangeLogFile = "changelog.json";
/// The file with the newest version of the client, the same for all platforms, and the names of the version's parts.
inline constexpr const char* kVersionFile = "/ZelcorQXJ_ANDROID/current_version.txt";
inline constexpr const char* kVersionKeys[] = {"VERSION_MAJOR_UPLOADED", "VERSION_MINOR_UPLOADED",
                                               "VERSION_PATCH_UPLOADED"};
