#pragma once

#include <functional>
#include <string>

namespace engine {

/// Signs the player in to the game service of his phone. Other machines have none.
class GameServicesManager {
public:
    struct Answer {
        std::string token, error;  // one of them
    };
    /// Asks the service, where there is one, for a fresh code.
    std::function<void(std::function<void(const Answer&)> then)> authenticate;

    void SignInToGameService();

    std::string Token;  // with it our server may ask there for the player: never for the log
    std::string Error;
};

}
