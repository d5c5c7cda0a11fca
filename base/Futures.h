#pragma once

#include <chrono>
#include <future>

/// Returns whether a task in another thread has ended, so that its result can be taken without waiting.
bool isReady(const auto& future) { return future.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
