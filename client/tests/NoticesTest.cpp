#include "client/Notices.h"

#include <gtest/gtest.h>

#include <memory>

TEST(Notices, callEachListenerOnceAFrameUntilItsOwnerEnds)
{
    Notices notices;
    Lifetime stays;
    auto leaves = std::make_unique<Lifetime>();
    int heard = 0, alsoHeard = 0;
    notices.listen(Topic::City, stays, [&] {
        ++heard;
        leaves.reset();                // ends the next listener's owner during the delivery …
        notices.changed(Topic::City);  // … and reports another change
        notices.listen(Topic::City, stays, [] {});
    });
    notices.listen(Topic::City, *leaves, [&] { ++alsoHeard; });

    notices.changed(Topic::City);
    notices.changed(Topic::City);
    notices.changed(Topic::Mail);
    notices.deliver();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(alsoHeard, 0);
    notices.deliver();
    EXPECT_EQ(heard, 2);
}
