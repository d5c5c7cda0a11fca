#pragma once

class QQuickView;

/// Makes the allocator return freed memory to the system. By default it keeps much of it for each thread, so that the
/// game grows with every panel. Call this before Qt starts.
void limitMemory();

/// Frees caches of the window and the allocator, and collects the scripts' garbage. This takes a moment, so call it
/// while nothing happens.
void releaseMemory(QQuickView& window);
