#pragma once

#include "net/AccountEnums.h"

#include <string_view>

struct AccountAnswer;
struct HttpAnswer;

enum class AccountServers { Authentication, Account };

/// A command to the account servers and the request that it needs.
struct AccountCommand {
    ProfileCommands command;
    const char* method;
    AccountServers server;
    std::string_view path;  // {} is replaced by the argument
    bool isPublic = false;  // sent without the token
};

/// Returns null for unknown commands.
const AccountCommand* findAccountCommand(ProfileCommands command);

/// Returns whether a command spends or grants something. If its answer is lost, the command is repeated with the same
/// key, so that the server doesn't execute it twice.
bool changesGoods(ProfileCommands command);

/// Converts any answer. If it is invalid, the result is a failure with a text for the player, without any partial data.
AccountAnswer readAnswer(const AccountCommand& command, const HttpAnswer& http);
