#include "model/rules/TextFilter.h"
#include "world/accounts/AccountServer.h"

#include <algorithm>
#include <sstream>

namespace {

constexpr size_t kMaxMessageBytes = 4 * 4'000;  // bytes: the field takes up to 4,000 characters

/// Pages with a form for a message to the operator.
constexpr std::string_view kLetterBoxes[] = {"feedback", "contact", "report-player"};

}

/// Registers the web pages, such as "/pages/de/terms". Browsers open them without a token. The links in letters have a
/// key as the last part.
void AccountServer::addPages()
{
    const auto page = [this](const std::string& language, std::string_view name) {
        std::string text = m_worlds.pages.show(language, name);
        return text.empty() ? WebAnswer{404, {}} : WebAnswer{200, std::move(text), "text/html"};
    };
    const auto partsOf = [this](const std::string& path) {  // language, name, key
        constexpr std::string_view kFolder = "/pages/";
        std::istringstream stream(path.substr(kFolder.size()));
        Parts parts(3);
        for (std::string& part : parts) std::getline(stream, part, '/');
        parts[0] = m_worlds.pages.supportedLanguage(parts[0]);  // it gets into the links of letters
        return parts;
    };
    addPublicRoute("GET", "/pages/*/*", [=](const WebRequest& request) {
        const Parts parts = partsOf(request.path);
        return page(parts[0], parts[1]);
    });
    addPublicRoute("POST", "/pages/*/*", [=, this](const WebRequest& request) {
        const Parts parts = partsOf(request.path);
        if (parts[1] == "password") {
            if (!tryUse(m_requestedLetters, request)) return page(parts[0], "not-now");
            m_worlds.newPasswords.request(Pages::fieldOf(request.body, "name"), parts[0]);
            return page(parts[0], "letter-is-sent");
        }
        if (std::ranges::find(kLetterBoxes, parts[1]) == std::end(kLetterBoxes)) return WebAnswer{404, {}};
        const std::string message = Pages::fieldOf(request.body, "text");
        if (isBlank(message)) return page(parts[0], parts[1]);
        const bool isKept = message.size() <= kMaxMessageBytes && tryUse(m_messagesToOperator, request) &&
                            m_worlds.keepMessage(parts[1], message);
        return page(parts[0], isKept ? "thanks" : "not-now");
    });
    addPublicRoute("GET", "/pages/*/new-password/*", [=, this](const WebRequest& request) {
        const Parts parts = partsOf(request.path);
        return page(parts[0], m_worlds.newPasswords.isValid(parts[2]) ? "new-password" : "link-is-dead");
    });
    addPublicRoute("POST", "/pages/*/new-password/*", [=, this](const WebRequest& request) {
        const Parts parts = partsOf(request.path);
        if (!m_worlds.newPasswords.isValid(parts[2])) return page(parts[0], "link-is-dead");
        const std::string password = Pages::fieldOf(request.body, "password");
        if (!Accounts::isGoodPassword(password)) return page(parts[0], "new-password");
        if (!request.password) return WebAnswer{.passwordToHash = {{password, Secrets::randomSalt()}}};
        return page(parts[0], m_worlds.newPasswords.setPassword(parts[2], *request.password) ? "password-is-kept"
                                                                                             : "link-is-dead");
    });
}
