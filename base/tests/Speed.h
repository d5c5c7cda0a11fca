#pragma once

#include "base/Clock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

// For tests that print times and fail if one is too long. ./dev bench runs those named Speed.

using Milliseconds = std::chrono::duration<double, std::milli>;

/// Doesn't count the time during which only other programs had the processor.
inline Milliseconds durationOf(const std::function<void()>& work)
{
    const auto start = std::chrono::steady_clock::now();
    const auto processorStart = processorTime(CLOCK_PROCESS_CPUTIME_ID);
    work();
    const Milliseconds passed = std::chrono::steady_clock::now() - start;
    return std::min(passed, Milliseconds(processorTime(CLOCK_PROCESS_CPUTIME_ID) - processorStart));
}

/// Expects a median below `atMost` milliseconds. Other programs may have delayed single runs.
inline void checkMedian(const std::string& name, double atMost, std::vector<Milliseconds> times)
{
    const auto median = times.begin() + std::ssize(times) / 2;
    std::ranges::nth_element(times, median);
    std::printf("%-40s %8.3f ms, at most %g\n", name.c_str(), median->count(), atMost);
    EXPECT_LT(median->count(), atMost) << name;
}

inline void measure(const std::string& name, double atMost, int rounds, const std::function<void()>& work)
{
    std::vector<Milliseconds> times;
    for (int round = 0; round < rounds; ++round) times.push_back(durationOf(work));
    checkMedian(name, atMost, std::move(times));
}
