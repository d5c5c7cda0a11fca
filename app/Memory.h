#pragma once

class QQuickView;

/// Before Qt starts: what panels, battles and maps give back goes back to the machine. Left alone, the allocator keeps
/// it in a store for each thread, and the game grows with every panel that opens.
void keepMemorySmall();

/// What the window and the allocator keep in case it comes again, and what scripts have left: otherwise that is
/// gathered while a panel opens. For moments in which nobody waits.
void giveMemoryBack(QQuickView& window);
