// Makes small text crisp: nudges an outline so that its stems and the lines that letters stand on lie on whole pixels.
#pragma once

#include "engine/font/outline.h"

/// `levels` are the heights that letters share (baseline, top of small letters, of capitals ...), in 64ths of a pixel.
void sharpen_outline(OUTLINE &outline, int pixels_per_em, std::span<const int> levels);
