#include "base/Find.h"
#include "model/rules/TextFilter.h"
#include "world/accounts/AccountServer.h"

#include <algorithm>
#include <sstream>

namespace {

constexpr size_t kMaxMessageBytes = 4 * 4'000;  // the form takes 4,000 characters of up to four bytes

/// Pages with a form for a message to the operator.
constexpr std::string_view kMessageForms[] = {"feedback", "contact", "report-player"};

/// The parts of "/pages/LANGUAGE/NAME/KEY". Links in letters have a key.
struct PagePath {
    std::string language;
    std::string name;
    std::string key;
};

}

/// Registers the web pages, such as "/pages/de/terms". Browsers open them without a token.
void AccountServer::addPageRoutes()
{
    const auto page = [this](const std::string& language, std::string_view name) {
        std::string text = m_worlds.pages.show(language, name);
        return text.empty() ? WebAnswer{404, {}} : WebAnswer{200, std::move(text), "text/html"};
    };
    const auto readPath = [this](const std::string& text) {
        constexpr std::string_view kFolder = "/pages/";
        std::istringstream stream(text.substr(kFolder.size()));
        PagePath path;
        for (std::string* part : {&path.language, &path.name, &path.key}) std::getline(stream, *part, '/');
        path.language = m_worlds.pages.supportedLanguage(path.language);  // becomes part of the links in letters
        return path;
    };
    addPublicRoute("GET", "/pages/*/*", [=](const WebRequest& request) {
        const PagePath path = readPath(request.path);
        return page(path.language, path.name);
    });
    addPublicRoute("POST", "/pages/*/*", [=, this](const WebRequest& request) {
        const PagePath path = readPath(request.path);
        if (path.name == "password") {
            if (!countIfAllowed(m_requestedLetters, request)) return page(path.language, "not-now");
            m_worlds.newPasswords.request(Pages::fieldOf(request.body, "name"), path.language);
            return page(path.language, "letter-is-sent");
        }
        if (!contains(kMessageForms, path.name)) return WebAnswer{404, {}};
        const std::string message = Pages::fieldOf(request.body, "text");
        if (isBlank(message)) return page(path.language, path.name);
        const bool isKept = message.size() <= kMaxMessageBytes && countIfAllowed(m_messagesToOperator, request) &&
                            m_worlds.keepMessage(path.name, message);
        return page(path.language, isKept ? "thanks" : "not-now");
    });
    addPublicRoute("GET", "/pages/*/new-password/*", [=, this](const WebRequest& request) {
        const PagePath path = readPath(request.path);
        return page(path.language, m_worlds.newPasswords.isValid(path.key) ? "new-password" : "link-is-dead");
    });
    addPublicRoute("POST", "/pages/*/new-password/*", [=, this](const WebRequest& request) {
        const PagePath path = readPath(request.path);
        if (!m_worlds.newPasswords.isValid(path.key)) return page(path.language, "link-is-dead");
        const std::string password = Pages::fieldOf(request.body, "password");
        if (!Accounts::isGoodPassword(password)) return page(path.language, "new-password");
        // Hashing takes long. So this answer only asks for the hash, and the request is served again with it.
        if (!request.passwordHash) return WebAnswer{.passwordToHash = {{password, Secrets::randomSalt()}}};
        return page(path.language, m_worlds.newPasswords.setPassword(path.key, *request.passwordHash)
                                       ? "password-is-kept"
                                       : "link-is-dead");
    });
}
