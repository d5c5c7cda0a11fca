#include "base/Find.h"
#include "model/rules/TextFilter.h"
#include "world/accounts/AccountServer.h"

#include <algorithm>

namespace {

constexpr size_t kMaxMessageBytes = 4 * 4000;  // the form takes 4,000 characters of up to four bytes

/// Pages with a form for a message to the operator.
constexpr std::string_view kMessageForms[] = {"feedback", "contact", "report-player"};

}

/// Registers the web pages, such as "/pages/de/terms". Browsers open them without a token.
void AccountServer::addPageRoutes()
{
    const auto page = [this](const std::string& language, std::string_view name) {
        std::string text = m_worlds.pages.show(language, name);
        const bool isFound = !text.empty() && name != "link-is-dead";
        return WebAnswer{isFound ? 200 : 404, std::move(text), "text/html"};
    };
    addPublicRoute("GET", "/pages/{}/{}",
                   [=](const WebRequest&, const Parts& parts) { return page(parts[0], parts[1]); });
    addPublicRoute("POST", "/pages/{}/{}", [=, this](const WebRequest& request, const Parts& parts) {
        const std::string& language = parts[0];
        const std::string& name = parts[1];
        if (name == "password") {
            if (!m_requestedLetters.tryUse(request.sender)) return page(language, "not-now");
            m_worlds.newPasswords.request(Pages::fieldOf(request.body, "name"),
                                          m_worlds.pages.supportedLanguage(language));
            return page(language, "letter-is-sent");
        }
        if (!contains(kMessageForms, name)) return WebAnswer{404};
        const std::string message = Pages::fieldOf(request.body, "text");
        if (isBlank(message)) return page(language, name);
        const bool isKept = message.size() <= kMaxMessageBytes && m_messagesToOperator.tryUse(request.sender) &&
                            m_worlds.keepMessage(name, message);
        return page(language, isKept ? "thanks" : "not-now");
    });
    addPublicRoute("GET", "/pages/{}/new-password/{}", [=, this](const WebRequest&, const Parts& parts) {
        return page(parts[0], m_worlds.newPasswords.isValid(parts[1]) ? "new-password" : "link-is-dead");
    });
    addPublicRoute("POST", "/pages/{}/new-password/{}", [=, this](const WebRequest& request, const Parts& parts) {
        if (!m_worlds.newPasswords.isValid(parts[1])) return page(parts[0], "link-is-dead");
        const std::string password = Pages::fieldOf(request.body, "password");
        if (!Accounts::isGoodPassword(password)) return page(parts[0], "new-password");
        // Hashing takes long. So this answer only asks for the hash, and the request is served again with it.
        if (!request.passwordHash) return WebAnswer{.passwordToHash = {{password, Secrets::randomSalt()}}};
        return page(parts[0], m_worlds.newPasswords.setPassword(parts[1], *request.passwordHash) ? "password-is-kept"
                                                                                                 : "link-is-dead");
    });
    // This link names no language. Mail programs open links by themselves, so only the page's button confirms.
    addPublicRoute("GET", "/account/erase/{}", [=, this](const WebRequest& request, const Parts& parts) {
        return page(request.language, m_worlds.erasures.isValid(parts[0]) ? "erase" : "link-is-dead");
    });
    addPublicRoute("POST", "/account/erase/{}", [=, this](const WebRequest& request, const Parts& parts) {
        return page(request.language, m_worlds.erasures.confirm(parts[0]) ? "account-ends" : "link-is-dead");
    });
}
