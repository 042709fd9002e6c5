/*
 * Wraps cairo surfaces in an owning pointer that releases them by itself, and declares how they
 * are made, read and written.
 */
#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>

struct SurfaceEnd {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
};
using Surface = std::unique_ptr<cairo_surface_t, SurfaceEnd>;

Surface makeSurface(int width, int height);
Surface readPng(const std::filesystem::path& path);
void writePng(cairo_surface_t* surface, const std::filesystem::path& path);  ///< optimised for speed, not for size
