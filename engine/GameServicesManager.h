#pragma once

#include <functional>
#include <string>

namespace engine {

/// Logs the player in to a phone's game service. Other machines have none.
class GameServicesManager {
public:
    struct Answer {
        // only one of them is set
        std::string token;
        std::string error;
    };
    /// Requests a new code from the service, if there is one.
    std::function<void(std::function<void(const Answer&)> then)> authenticate;

    void SignInToGameService();

    std::string Token;  // lets our server identify the player there, so it must not be logged
    std::string Error;
};

}
