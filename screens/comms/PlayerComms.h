/*
 * Gives access to the client through the canvas that holds it.
 */
#pragma once

#include "client/Client.h"
#include "client/comms/CityChat.h"
#include "client/comms/PlayerMail.h"
#include "ui/UICanvasManager.h"

struct PlayerComms {
    static Client& of(const ui::UICanvasManager& canvas) { return canvas.client; }
};
