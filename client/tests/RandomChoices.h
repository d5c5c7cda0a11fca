#pragma once

#include <algorithm>
#include <random>

/// Random choices for tests that play by themselves.
struct RandomChoices {
    std::mt19937 random{1};

    int below(size_t limit) { return int(random() % std::max<size_t>(1, limit)); }
    template <class List> auto pick(const List& list) { return list.at(size_t(below(list.size()))); }
};
