#include "engine/GameServicesManager.h"

#include "base/Log.h"

namespace engine {

void GameServicesManager::SignInToGameService()
{
    if (!authenticate) return logOnce(LogLevel::Info, "This machine has no game service to sign in to.");
    authenticate([this](const Answer& answer) {
        if (answer.error.empty()) {
            Token = answer.token;
            return;
        }
        Error = answer.error;
        logWarning("The game service doesn't let the player in: " + Error);
    });
}

}
