/*
 * Turns boxes, tones and texts into cairo calls, for the painters of whole pictures. A caller
 * first adds a path with one of the shape methods and then fills or strokes it, which uses the
 * path up, except for the shadow. The path and the settings live in the cairo context, so line
 * widths, joins and sources stay as the last call left them. The larger methods, for blocks and
 * letters, are built from the smaller ones by painting layers from the outside in.
 */
#include "tools/picturec/Brush.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double kTurn = 2 * std::numbers::pi;
constexpr Tone kOutline = {0.16, 0.09, 0.05};

void addStop(cairo_pattern_t* pattern, double place, const Tone& tone, double alpha)
{
    cairo_pattern_add_color_stop_rgba(pattern, place, tone.red, tone.green, tone.blue, alpha);
}

// Takes over the pattern. The context holds a reference of its own while the pattern is its
// source, so the caller's can be given up here.
void fillWith(cairo_t* cairo, cairo_pattern_t* pattern)
{
    cairo_set_source(cairo, pattern);
    cairo_fill(cairo);
    cairo_pattern_destroy(pattern);
}

}  // namespace

// Callers may pass any radius: one that became negative through insets counts as 0, and in a box
// of 100 by 40 a radius of 30 is cut to 20. The four arcs run clockwise from the top right, and
// cairo joins them with straight edges.
void Brush::rounded(const Box& box, double radius)
{
    const double r = std::clamp(radius, 0.0, std::max(0.0, box.shorter() / 2));
    // Without this, a line would lead from the end of an earlier path to the first arc.
    cairo_new_sub_path(cairo_);
    cairo_arc(cairo_, box.x + box.width - r, box.y + r, r, -kTurn / 4, 0);
    cairo_arc(cairo_, box.x + box.width - r, box.y + box.height - r, r, 0, kTurn / 4);
    cairo_arc(cairo_, box.x + r, box.y + box.height - r, r, kTurn / 4, kTurn / 2);
    cairo_arc(cairo_, box.x + r, box.y + r, r, kTurn / 2, kTurn * 3 / 4);
    cairo_close_path(cairo_);
}

void Brush::ellipse(const Box& box)
{
    // Only the path is made under the stretched coordinates. Restoring them before a stroke keeps
    // the line equally thick all around, and the path survives because it isn't part of the saved
    // state.
    cairo_save(cairo_);
    cairo_translate(cairo_, box.centerX(), box.centerY());
    // The minimum avoids a scale of zero, which would put the context into a lasting error state.
    cairo_scale(cairo_, std::max(box.width, 0.01) / 2, std::max(box.height, 0.01) / 2);
    cairo_new_sub_path(cairo_);
    cairo_arc(cairo_, 0, 0, 1, 0, kTurn);
    cairo_close_path(cairo_);
    cairo_restore(cairo_);
}

// Outer and inner corners alternate, starting at the top: 5 points make 10 corners, 36 degrees
// apart. The path must be empty, because the first line starts the shape only if there is no
// current point.
void Brush::star(double x, double y, double radius, int points, double inner)
{
    for (int i = 0; i < 2 * points; ++i) {
        const double angle = kTurn * i / (2 * points) - kTurn / 4, reach = i % 2 ? radius * inner : radius;
        cairo_line_to(cairo_, x + reach * std::cos(angle), y + reach * std::sin(angle));
    }
    cairo_close_path(cairo_);
}

void Brush::fill(const Tone& tone, double alpha)
{
    cairo_set_source_rgba(cairo_, tone.red, tone.green, tone.blue, alpha);
    cairo_fill(cairo_);
}

// The gradient spans the box and not the path, so several shapes can share one. Parts of a path
// beyond the box get the colour of the nearer end.
void Brush::fillDown(const Tone& top, const Tone& bottom, const Box& box, double alpha)
{
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, box.y, 0, box.y + box.height);
    addStop(pattern, 0, top, alpha);
    addStop(pattern, 1, bottom, alpha);
    fillWith(cairo_, pattern);
}

void Brush::fillSliced(const Tone& top, const Tone& bottom, const Box& box, double alpha)
{
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, box.y, 0, box.y + box.height);
    addStop(pattern, 0, top, alpha);
    // Two stops with the same mixed tone keep the colour constant between them.
    for (const double place : {0.33, 0.67}) addStop(pattern, place, top.mixed(bottom, 0.5), alpha);
    addStop(pattern, 1, bottom, alpha);
    fillWith(cairo_, pattern);
}

void Brush::fillGlow(const Tone& middle, const Tone& edge, const Box& box, double middleAlpha, double edgeAlpha)
{
    // The circle is stretched with the box, so that the light reaches all its edges.
    cairo_pattern_t* pattern = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
    // A pattern's matrix leads from the picture to the pattern. For a box 200 wide around x = 100,
    // the right edge becomes (200 - 100) * 2 / 200 = 1, the rim of the unit circle. Neither side
    // of the box may be zero.
    cairo_matrix_t matrix;
    cairo_matrix_init_scale(&matrix, 2 / box.width, 2 / box.height);
    cairo_matrix_translate(&matrix, -box.centerX(), -box.centerY());
    cairo_pattern_set_matrix(pattern, &matrix);
    addStop(pattern, 0, middle, middleAlpha);
    for (const double place : {0.2, 0.4, 0.6, 0.8}) {
        // At 0.2 the share is 0.104 and at 0.8 it is 0.896.
        const double share = place * place * (3 - 2 * place);  // smooth in the middle and at the edge
        addStop(pattern, place, middle.mixed(edge, share), middleAlpha + (edgeAlpha - middleAlpha) * share);
    }
    addStop(pattern, 1, edge, edgeAlpha);
    fillWith(cairo_, pattern);
}

// Lays translucent strokes of falling width over each other, so the darkness adds up towards the
// path. A width of 4 gives four strokes, 8, 6, 4 and 2 wide, each with a quarter of the alpha. The
// path stays for the fill that should follow.
void Brush::keepShadow(double width, double alpha)
{
    const int layers = std::max(2, static_cast<int>(width));
    cairo_set_line_join(cairo_, CAIRO_LINE_JOIN_ROUND);
    for (int i = layers; i > 0; --i) {
        cairo_set_source_rgba(cairo_, 0.08, 0.04, 0.02, alpha / layers);
        cairo_set_line_width(cairo_, 2 * width * i / layers);
        cairo_stroke_preserve(cairo_);
    }
}

void Brush::stroke(const Tone& tone, double width, double alpha)
{
    cairo_set_source_rgba(cairo_, tone.red, tone.green, tone.blue, alpha);
    cairo_set_line_width(cairo_, width);
    cairo_set_line_join(cairo_, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(cairo_, CAIRO_LINE_CAP_ROUND);
    cairo_stroke(cairo_);
}

// Each layer leaves a strip of the one below it visible: outline, rim, groove, body, and last a
// faint light line. The radius shrinks by about as much as the box, which keeps the corners
// parallel.
void Brush::block(const Box& box, double radius, const Tone& body, const Tone& rim, double rimWidth)
{
    const double line = std::clamp(box.shorter() / 40, 1.0, 2.5);
    rounded(box, radius);
    fill(kOutline);
    const Box rimBox = box.inset(line);
    rounded(rimBox, radius - line);
    fillSliced(rim.lighter(0.45), rim.darker(0.45), rimBox);
    const Box groove = rimBox.inset(rimWidth);
    rounded(groove, radius - line - rimWidth);
    fill(kOutline, 0.85);
    const Box inside = groove.inset(line * 0.8);
    rounded(inside, radius - 2 * line - rimWidth);
    fillSliced(body.lighter(0.1), body.darker(0.25), inside);
    rounded(inside.inset(line / 2), radius - 2.5 * line - rimWidth);
    stroke(body.lighter(0.5), line, 0.28);
}

// Measures the text at size 100, scales that to the box, and measures again for the exact
// position.
void Brush::letters(const std::string& text, const Box& box, const Tone& top, const Tone& bottom)
{
    cairo_select_font_face(cairo_, "Noto Sans CJK SC", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(cairo_, 100);
    cairo_text_extents_t extents;
    cairo_text_extents(cairo_, text.c_str(), &extents);
    // A text of 200 by 80 in a box of 100 by 50 gets 100 * min(92 / 200, 40 / 80) = 46. The
    // minimum extents of 60 and 75 keep a narrow or flat text from growing huge, and an empty one
    // from dividing by zero.
    const double size = 100 * std::min(box.width * 0.92 / std::max(extents.width, 60.0), box.height * 0.8 / std::max(extents.height, 75.0));
    cairo_set_font_size(cairo_, size);
    cairo_text_extents(cairo_, text.c_str(), &extents);
    // The bearings lead from the text's origin to the corner of its ink. Subtracting them centres
    // what is visible.
    cairo_move_to(cairo_, box.centerX() - extents.width / 2 - extents.x_bearing, box.centerY() - extents.height / 2 - extents.y_bearing);
    cairo_text_path(cairo_, text.c_str());
    cairo_set_line_join(cairo_, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(cairo_, size * 0.2);
    cairo_set_source_rgb(cairo_, kOutline.red, kOutline.green, kOutline.blue);
    // The stroke is centred on the contour. The fill then covers its inner half, so a tenth of the
    // size remains as the outline.
    cairo_stroke_preserve(cairo_);
    fillDown(top, bottom, {box.x, box.centerY() - extents.height / 2, box.width, extents.height});
}
