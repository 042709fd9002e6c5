#pragma once

#include <cairo.h>

#include <string>

/// An emoji of the system's colour font, cut to what it shows. Throws when the font lacks it. Each thread has its own pictures.
cairo_surface_t* symbolPicture(const std::string& symbol);
