#pragma once

#include "net/AccountEnums.h"

#include <string_view>

struct AccountAnswer;
struct HttpAnswer;

enum class AccountServers { Authentication, Account };

/// What the client may ask the account servers, and how each question is put.
struct AccountCommand {
    ProfileCommands command;
    const char* method;
    AccountServers server;
    std::string_view path;  // {} stands for the argument
    bool isPublic = false;  // goes without the token
};

/// Null for a command that no server knows.
const AccountCommand* findAccountCommand(ProfileCommands command);

/// What spends or gives something. When its answer is lost, nobody knows whether it was done: it goes out again with
/// the same number, by which the server knows it.
bool changesGoods(ProfileCommands command);

/// Whatever came back. An answer that can't be read is a failure with a sentence for the player, never half an answer.
AccountAnswer readAnswer(const AccountCommand& command, const HttpAnswer& http);
