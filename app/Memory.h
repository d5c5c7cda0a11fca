#pragma once

class QQuickWindow;

/// Before Qt starts: what panels, battles and maps give back goes back to the machine. Left alone, the allocator keeps
/// it in a store for each thread, and the game grows with every panel that opens.
void keepMemorySmall();

/// What the window and the allocator keep in case it comes again.
void giveMemoryBack(QQuickWindow& window);
