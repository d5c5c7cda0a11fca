#pragma once

#include "client/tests/LocalGame.h"
#include "loc/LocalizationManager.h"
#include "ui/Families.h"
#include "ui/tests/Desk.h"

#include <gtest/gtest.h>

/// A window of a client that has entered no world. On the server, Anna has an account with the password "secret".
struct AccountAtDesk : testing::Test {
    FakeClock clock;
    World world{kStart};
    LocalHttp http{world};
    Client client{http, clock};
    Desk desk{{1920, 1080}, &client};

    void SetUp() override
    {
        ASSERT_TRUE(world.admit("Anna", "secret"));
        LocalizationManager::loadLocalizations(desk.assets, desk.settings);
        ui::registerFamilies(desk.canvas);
    }
    void logIn()
    {
        const Lifetime owner;
        client.session.LoginAccount("Anna", "secret", owner, [](const AccountAnswer&) {});
        finishCalls();
    }
    void finishCalls()
    {
        do client.update();
        while (http.deliver());
    }
};
