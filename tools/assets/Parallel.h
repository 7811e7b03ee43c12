#pragma once

#include <cstddef>
#include <functional>

/// Calls work(0) to work(count - 1) on several threads. When one throws, the rest is left out and its exception passed
/// on.
void inParallel(size_t count, unsigned threads, const std::function<void(size_t)>& work);
