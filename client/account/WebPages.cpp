/*
 * Joins the parts with no separator after the language code, so `page` brings its slash.
 */
#include "client/account/WebPages.h"

#include "client/ClientContext.h"
#include "loc/LocalizationManager.h"
#include "net/AccountLine.h"

std::string pageAddress(const ClientContext& context, const std::string& page)
{
    return context.accounts.generalProfilePublicAddress + "/pages/" + LocalizationManager::CurrentLanguageCode() + page;
}
