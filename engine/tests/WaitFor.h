#pragma once

#include <QTest>

/// Processes events until the condition is true. The limit only ends tests that fail: a busy machine may take long.
template <class Condition> bool waitFor(Condition isTrue)
{
    constexpr int kMinute = 60'000;  // milliseconds
    return QTest::qWaitFor(isTrue, kMinute);
}
/// The same, but updates the player's client before each look.
template <class Player, class Condition> bool waitFor(Player& player, Condition isTrue)
{
    return waitFor([&] {
        player.update();
        return isTrue();
    });
}
