#include "client/Notices.h"

#include <gtest/gtest.h>

#include <memory>

namespace {

TEST(Notices, callEachListenerOnceAFrameUntilItsOwnerEnds)
{
    Notices notices;
    Lifetime owner;
    auto endingOwner = std::make_unique<Lifetime>();
    int calls = 0;
    int callsAfterTheEnd = 0;
    notices.listen(Topic::City, owner, [&] {
        ++calls;
        // During the delivery, the next listener's owner ends, another change is reported, and a listener is added.
        endingOwner.reset();
        notices.changed(Topic::City);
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

}
