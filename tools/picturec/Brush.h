#pragma once

#include "tools/picturec/Recipe.h"

#include <cairo.h>

#include <string>

struct Box {
    double x, y, width, height;

    Box inset(double by) const { return {x + by, y + by, width - 2 * by, height - 2 * by}; }
    double shorter() const { return width < height ? width : height; }
    double centerX() const { return x + width / 2; }
    double centerY() const { return y + height / 2; }
};

/// The basic strokes from which all kinds of pictures are made. Light falls from above.
class Brush {
public:
    explicit Brush(cairo_surface_t* surface) : cairo_(cairo_create(surface)) {}
    ~Brush() { cairo_destroy(cairo_); }
    Brush(const Brush&) = delete;
    Brush& operator=(const Brush&) = delete;
    operator cairo_t*() const { return cairo_; }

    // Paths.
    void rounded(const Box& box, double radius);
    void ellipse(const Box& box);
    void star(double x, double y, double radius, int points, double inner);

    // Each clears the current path, unless its name has "keep".
    void fill(const Tone& tone, double alpha = 1);
    void fillDown(const Tone& top, const Tone& bottom, const Box& box, double alpha = 1);
    void fillSliced(const Tone& top, const Tone& bottom, const Box& box,
                    double alpha = 1);  ///< uniform in the middle third, which stretches or disappears
    void fillGlow(const Tone& middle, const Tone& edge, const Box& box, double middleAlpha = 1, double edgeAlpha = 1);
    void keepShadow(double width, double alpha);  ///< soft, dark, around the path
    void stroke(const Tone& tone, double width, double alpha = 1);

    /// A block of one material, with a dark outline and a shiny rim.
    void block(const Box& box, double radius, const Tone& body, const Tone& rim, double rimWidth);

    /// Heavy letters with a dark outline, as large as the box allows.
    void letters(const std::string& text, const Box& box, const Tone& top, const Tone& bottom);

private:
    cairo_t* cairo_;
};
