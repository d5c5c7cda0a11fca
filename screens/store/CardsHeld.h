/*
 * Hands out a reference to the client's own collection, not a copy.
 */
#pragma once

#include "client/Client.h"
#include "client/store/CardCollection.h"
#include "ui/UICanvasManager.h"

inline CardCollection& cardsOf(const ui::UICanvasManager& canvas) { return canvas.client.cardCollection; }
