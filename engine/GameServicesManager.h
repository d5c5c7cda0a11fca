#pragma once

#include <functional>
#include <string>

namespace engine {

/// Logs the player in to a phone's game service. Other machines have none.
class GameServicesManager {
public:
    struct Answer {
        // Only one of them is set.
        std::string token;
        std::string error;
    };
    /// Requests a token from the service. Empty on machines without one.
    std::function<void(std::function<void(const Answer&)> onAnswer)> authenticate;

    void SignInToGameService();

    std::string Token;  // proves the player's identity to our server, so it must not be logged
    std::string Error;
};

}
