#include "client/Notices.h"

#include <gtest/gtest.h>

#include <memory>

TEST(Notices, callEachListenerOnceAFrameUntilItsOwnerEnds)
{
    Notices notices;
    Lifetime owner;
    auto endingOwner = std::make_unique<Lifetime>();
    int calls = 0;
    int callsAfterTheEnd = 0;
    notices.listen(Topic::City, owner, [&] {
        ++calls;
        endingOwner.reset();           // ends the next listener's owner during the delivery …
        notices.changed(Topic::City);  // … and reports another change
        notices.listen(Topic::City, owner, [] {});
    });
    notices.listen(Topic::City, *endingOwner, [&] { ++callsAfterTheEnd; });

    notices.changed(Topic::City);
    notices.changed(Topic::City);
    notices.changed(Topic::Mail);
    notices.deliver();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(callsAfterTheEnd, 0);
    notices.deliver();
    EXPECT_EQ(calls, 2);
}
