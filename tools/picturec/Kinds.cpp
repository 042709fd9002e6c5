/*
 * Paints each kind of picture that a recipe can name. The kind is looked up in a table, and the
 * function found there draws on a box that covers the whole picture. These functions share one
 * signature, take their tones from the recipe by position, with a default for each, and adjust
 * details by its flags. They paint from the bottom layer to the top, so the order of their calls
 * decides what stays visible. Several leave a transformation behind, so a brush should not be
 * reused for another picture without restoring its state.
 */
#include "tools/picturec/Kinds.h"

#include "tools/picturec/Drawing.h"
#include "tools/picturec/Scenery.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace {

// Default tones, as shares of red, green and blue from 0 to 1. Lighter and darker variants are
// derived from them where they are used.
constexpr Tone kDark = {0.235, 0.157, 0.094};
constexpr Tone kWood = {0.427, 0.267, 0.157};
constexpr Tone kGold = {0.969, 0.682, 0.114};
constexpr Tone kSilver = {0.722, 0.761, 0.812};
constexpr Tone kPaper = {0.914, 0.835, 0.671};
constexpr Tone kRed = {0.827, 0.196, 0.165};
constexpr Tone kWhite = {1, 1, 1};
constexpr double kVeil = 160 / 255.0;  // as in the layout of guides

// "square" wins over "round". Otherwise the radius grows with the shorter side up to a limit: with
// a share of 0.16 and a limit of 26, a side of 100 gives 16 and a side of 400 gives 26.
double radiusOf(const Recipe& recipe, const Box& box, double share, double most)
{
    if (recipe.has("square")) return std::min(4.0, box.shorter() / 8);
    if (recipe.has("round")) return box.shorter() / 2;
    return std::min(most, box.shorter() * share);
}

// A symbol takes precedence over a text, and with neither nothing is drawn. The margin is the same
// on all sides: 100 by 50 with a share of 0.8 leaves 5 around, thus 90 by 40.
void addSymbol(Brush& brush, const Recipe& recipe, const Box& box, double share)
{
    const double margin = box.shorter() * (1 - share) / 2;
    if (!recipe.symbols.empty())
        drawSign(brush, recipe.symbols[0], box.inset(margin));
    else if (!recipe.text.empty())
        brush.letters(recipe.text, box.inset(margin), kWhite, Tone{1, 0.859, 0.741});
}

/// The frame of popups and screens: wood with a golden rim, and a stud in every corner.
void panel(Brush& brush, const Recipe& recipe, const Box& box)
{
    const double radius = radiusOf(recipe, box, 0.16, 26), rim = std::clamp(box.shorter() / 30, 2.0, 5.0);
    const Tone body = recipe.tone(0, kWood), metal = recipe.tone(1, kGold);
    brush.block(box, radius, body, metal, rim);
    // Below 70 the inner line and the studs would crowd the panel.
    if (recipe.has("plain") || box.shorter() < 70) return;
    const double inner = rim + box.shorter() * 0.03 + 4;
    brush.rounded(box.inset(inner), radius - inner / 2);
    brush.stroke(body.darker(0.5), 2, 0.5);
    // At a shorter side of 260 the radius is 26 and the rim 5, so the studs have a radius of 7 and
    // sit 26 * 0.42 + 5 + 3 = 18.9 from both edges, inside the rounded corner.
    const double stud = std::clamp(box.shorter() / 26, 3.0, 7.0), corner = radius * 0.42 + rim + 3;
    for (const double x : {box.x + corner, box.x + box.width - corner}) {
        for (const double y : {box.y + corner, box.y + box.height - corner}) {
            const Box head = {x - stud, y - stud, 2 * stud, 2 * stud};
            // One unit larger than the head, so a dark edge stays visible around it.
            brush.ellipse(head.inset(-1));
            brush.fill(kDark, 0.8);
            brush.ellipse(head);
            brush.fillDown(metal.lighter(0.6), metal.darker(0.4), head);
        }
    }
}

/// A sunken area for lists and texts on a panel.
void inset(Brush& brush, const Recipe& recipe, const Box& box)
{
    const double radius = radiusOf(recipe, box, 0.14, 16);
    const Tone body = recipe.tone(0, kDark);
    brush.rounded(box, radius);
    // Dark at the top and lighter below, the reverse of a raised block, makes the area look
    // sunken.
    brush.fillSliced(body.darker(0.35), body.lighter(0.04), box, 0.92);
    brush.rounded(box.inset(1), radius - 1);
    brush.stroke(body.darker(0.7), 2, 0.8);
    // A faint light on the lower lip. It leaves out the rounded corners, where it would run
    // outside the shape.
    cairo_move_to(brush, box.x + radius, box.y + box.height - 2.5);
    cairo_line_to(brush, box.x + box.width - radius, box.y + box.height - 2.5);
    brush.stroke(body.lighter(0.6), 1, 0.15);
}

// Three nested shapes: a dark one that remains as an edge of 1.5, the sheet itself, and a thin
// line further inside.
void paper(Brush& brush, const Recipe& recipe, const Box& box)
{
    const double radius = radiusOf(recipe, box, 0.12, 14);
    const Tone body = recipe.tone(0, kPaper);
    brush.rounded(box, radius);
    brush.fill(body.darker(0.6));
    brush.rounded(box.inset(1.5), radius - 1.5);
    brush.fillDown(body.lighter(0.35), body.darker(0.1), box);
    brush.rounded(box.inset(4), radius - 4);
    brush.stroke(body.darker(0.35), 1.2, 0.5);
}

// A dark body with a lighter face on top. The strip of the body below the face is the button's
// thickness, which disappears when it is pressed.
void button(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kGold), dark = body.darker(0.62);
    const double radius = radiusOf(recipe, box, 0.26, 22), line = std::clamp(box.shorter() / 28, 1.5, 3.0);
    // For 100 by 100 the line is 3 and the lip 9, so the face is 85 high on a side of 94. Pressed,
    // it starts 3 lower and is 91 high, which ends exactly at the lower edge of the side.
    const double lip = recipe.has("pressed") ? line : std::clamp(box.height * 0.09, 2.0, 9.0);
    brush.rounded(box, radius);
    brush.fill(dark.darker(0.4));
    const Box side = box.inset(line);
    brush.rounded(side, radius - line);
    brush.fillDown(dark.lighter(0.1), dark, side);
    Box face = side;
    if (recipe.has("pressed")) face.y += line;
    face.height -= lip;
    // A pressed face is darker at the top, as if in the shadow of its edge.
    const Tone top = recipe.has("pressed") ? body.darker(0.15) : body.lighter(0.14),
               bottom = recipe.has("pressed") ? body : body.darker(0.18);
    brush.rounded(face, radius - line);
    brush.fillDown(top, bottom, face);
    const Box gloss = {face.x + line, face.y + line, face.width - 2 * line, face.height * 0.42};
    // The gloss is clipped to the face, so that it can't spill over its rounded corners. Restoring
    // removes the clip before the edge and the symbol are drawn.
    cairo_save(brush);
    brush.rounded(face.inset(line), radius - 2 * line);
    cairo_clip(brush);
    brush.rounded(gloss, radius - 2 * line);
    brush.fill(kWhite, recipe.has("pressed") ? 0.05 : 0.18);
    cairo_restore(brush);
    brush.rounded(face.inset(line / 2), radius - 1.5 * line);
    brush.stroke(body.lighter(0.75), line * 0.7, 0.55);
    // The symbol is placed on the face and not on the box, so it sinks with the button.
    addSymbol(brush, recipe, face, 0.72);
}

/// A title's plate: dark, between two golden lines, fading out at its ends unless it is "plain".
void plate(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kWood), metal = recipe.tone(1, kGold);
    if (recipe.has("plain")) return brush.block(box, radiusOf(recipe, box, 0.3, 18), body, metal, std::clamp(box.shorter() / 22, 1.5, 3.5));
    // A horizontal stripe that is transparent at both ends and has its full alpha from 20 to 80
    // percent of the width.
    const auto band = [&](double y, double height, const Tone& tone, double alpha) {
        cairo_pattern_t* pattern = cairo_pattern_create_linear(box.x, 0, box.x + box.width, 0);
        for (const auto& [place, share] : {std::pair{0.0, 0.0}, {0.2, 1.0}, {0.8, 1.0}, {1.0, 0.0}})
            cairo_pattern_add_color_stop_rgba(pattern, place, tone.red, tone.green, tone.blue, alpha * share);
        cairo_rectangle(brush, box.x, y, box.width, height);
        cairo_set_source(brush, pattern);
        cairo_fill(brush);
        cairo_pattern_destroy(pattern);
    };
    const double line = std::clamp(box.height / 18, 1.5, 3.0);
    band(box.y + line, box.height - 2 * line, body.darker(0.3), 0.95);
    const double lit = box.height * 0.7;
    // A linear gradient runs in one direction only, and the bands already use it for the width.
    // The fading downwards is therefore made of rows one unit high: at a height of 100, row 0 has
    // 0.45 and row 35 half of that. Rounding up puts the rows on whole pixels, so no seams appear
    // between them.
    for (int row = 0; row < lit; ++row) band(std::ceil(box.y + line) + row, 1, body.lighter(0.25), 0.45 * (1 - row / lit));
    band(box.y, line, metal.lighter(0.3), 1);
    band(box.y + box.height - line, line, metal.darker(0.2), 1);
}

// The two tails are painted first, and the face then covers their inner ends.
void ribbon(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kRed);
    const double fold = std::min(box.width * 0.12, box.height), drop = box.height * 0.18;
    // The sign mirrors the same formulas. In a box of 400 by 60 the fold is 48: the left tail runs
    // from 1 to 73 with its notch at 20.2, while the face starts at 48 and hides the rest.
    for (const int side : {-1, 1}) {
        const double outer = side < 0 ? box.x + 1 : box.x + box.width - 1, inner = outer - side * fold * 1.5,
                     notch = outer - side * fold * 0.4;
        // The tails hang lower than the face by the drop, so they seem to lie behind it.
        const double top = box.y + drop, bottom = box.y + box.height - 1;
        cairo_move_to(brush, inner, top);
        cairo_line_to(brush, outer, top);
        cairo_line_to(brush, notch, (top + bottom) / 2);
        cairo_line_to(brush, outer, bottom);
        cairo_line_to(brush, inner, bottom);
        cairo_close_path(brush);
        brush.fillDown(body.darker(0.35), body.darker(0.5), box);
    }
    const Box face = {box.x + fold, box.y, box.width - 2 * fold, box.height - drop};
    brush.rounded(face, 4);
    brush.fill(body.darker(0.65));
    brush.rounded(face.inset(1.5), 3);
    brush.fillDown(body.lighter(0.3), body.darker(0.15), face);
    // The line's thickness also sets its distance from the edge, so the two golden lines keep
    // their proportions at any height.
    const double line = std::max(1.5, face.height * 0.05);
    for (const double y : {face.y + line * 2.2, face.y + face.height - line * 2.2}) {
        cairo_move_to(brush, face.x + 5, y);
        cairo_line_to(brush, face.x + face.width - 5, y);
        brush.stroke(kGold.lighter(0.3), line, 0.8);
    }
    addSymbol(brush, recipe, face, 0.8);
}

/// A page's tab: its lower edge is open.
void tab(Brush& brush, const Recipe& recipe, const Box& box)
{
    const double radius = radiusOf(recipe, box, 0.3, 18);
    // The block below is made taller than the box by the radius and 6 more. This clip cuts off its
    // lower corners and rim, which leaves the edge open.
    cairo_rectangle(brush, box.x, box.y, box.width, box.height);
    cairo_clip(brush);
    const Tone body = recipe.tone(0, kWood), metal = recipe.tone(1, kGold);
    brush.block({box.x, box.y, box.width, box.height + radius + 6}, radius, body, metal, std::clamp(box.shorter() / 24, 1.5, 3.0));
    // Removes every clip, also one set by a caller, so a tab can't be drawn inside a clipped area.
    cairo_reset_clip(brush);
    addSymbol(brush, recipe, box, 0.7);
}

/// A square for an item, in the colour of its grade.
void slot(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone grade = recipe.tone(0, kWood);
    const double radius = radiusOf(recipe, box, 0.16, 16), rim = std::clamp(box.shorter() / 26, 1.5, 4.0);
    // The block's body is much darker than the grade, so that the glow painted next stands out.
    brush.block(box, radius, grade.darker(0.55), grade.lighter(0.15), rim);
    const Box inside = box.inset(rim + 4);
    brush.rounded(inside, radius - rim - 3);
    // The glow's box reaches 35 percent of the width beyond the visible part: 80 becomes 136. The
    // light therefore hasn't faded to nothing at the edges, only further out.
    brush.fillGlow(grade, grade.darker(0.5), inside.inset(-inside.width * 0.35), 0.8, 0);
    addSymbol(brush, recipe, inside, 0.84);
}

/// A hero's or dungeon's card: a metal frame around a lit picture, which is darker at the bottom for texts.
void card(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone grade = recipe.tone(0, kSilver);
    const double radius = radiusOf(recipe, box, 0.1, 18), rim = std::clamp(box.shorter() / 24, 2.5, 7.0);
    brush.block(box, radius, grade.darker(0.5), grade, rim);
    const Box inside = box.inset(rim + 3.5);
    // This path becomes the clip. Saving doesn't include the path, and clipping clears it, so the
    // rectangle afterwards starts anew.
    brush.rounded(inside, radius - rim - 2);
    cairo_save(brush);
    cairo_clip(brush);
    cairo_rectangle(brush, inside.x, inside.y, inside.width, inside.height);
    brush.fillDown(grade.darker(0.25), grade.darker(0.75), inside);
    // Wider than the card, so the clip cuts the light at the sides and only its lower curve shows.
    const Box light = {inside.x - inside.width * 0.2, inside.y - inside.height * 0.1, inside.width * 1.4, inside.height * 0.95};
    brush.ellipse(light);
    brush.fillGlow(grade.lighter(0.5), grade, light.inset(-inside.width * 0.2), 0.7, 0);
    if (!recipe.symbols.empty())
        drawSign(brush, recipe.symbols[0], {inside.x, inside.y + inside.height * 0.08, inside.width, inside.height * 0.72});
    // The shade starts at 70 percent of the height and the sign ends at 80, so the feet of a
    // figure sink into the dark. It has to be painted after the sign.
    const Box foot = {inside.x, inside.y + inside.height * 0.7, inside.width, inside.height * 0.3};
    cairo_pattern_t* shade = cairo_pattern_create_linear(0, foot.y, 0, foot.y + foot.height);
    cairo_pattern_add_color_stop_rgba(shade, 0, 0.08, 0.04, 0.02, 0);
    cairo_pattern_add_color_stop_rgba(shade, 1, 0.08, 0.04, 0.02, 0.75);
    cairo_set_source(brush, shade);
    cairo_rectangle(brush, foot.x, foot.y, foot.width, foot.height);
    cairo_fill(brush);
    cairo_pattern_destroy(shade);
    cairo_restore(brush);
}

/// Only a card's metal frame, to lay over a picture. A veiled one darkens the area outside its round corners.
void frame(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone metal = recipe.tone(0, kGold);
    const double radius = radiusOf(recipe, box, 0.12, 20), width = std::clamp(box.shorter() / 20, 2.5, 8.0);
    // With the even-odd rule, what lies in both the rounded shape and the rectangle stays empty,
    // and only the four corners are filled. The rule is set back because it would apply to all
    // later fills.
    if (recipe.has("veiled")) {
        brush.rounded(box, radius);
        cairo_rectangle(brush, box.x, box.y, box.width, box.height);
        cairo_set_fill_rule(brush, CAIRO_FILL_RULE_EVEN_ODD);
        brush.fill({0, 0, 0}, kVeil);
        cairo_set_fill_rule(brush, CAIRO_FILL_RULE_WINDING);
    }
    // The inset is half of this stroke's width, so its outer edge touches the box without being
    // cut off.
    brush.rounded(box.inset(width / 2 + 0.5), radius - width / 2);
    brush.stroke(metal.darker(0.7), width + 1);
    cairo_pattern_t* shine = cairo_pattern_create_linear(0, box.y, 0, box.y + box.height);
    for (const auto& [place, tone] :
         {std::pair{0.0, metal.lighter(0.6)}, {0.35, metal}, {0.6, metal.darker(0.35)}, {1.0, metal.lighter(0.2)}})
        cairo_pattern_add_color_stop_rgb(shine, place, tone.red, tone.green, tone.blue);
    // The same path again with a narrower line. At a width of 5 the strokes are 6 and 3.5 wide,
    // which leaves a dark edge of 1.25 on both sides.
    brush.rounded(box.inset(width / 2 + 0.5), radius - width / 2);
    cairo_set_source(brush, shine);
    cairo_set_line_width(brush, width - 1.5);
    cairo_stroke(brush);
    cairo_pattern_destroy(shine);
}

// A first tone in the recipe colours both the background and the frame, since frame() reads the
// same position with another default.
void portrait(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone back = recipe.tone(0, {0.24, 0.51, 0.8});
    const double radius = radiusOf(recipe, box, 0.16, 18);
    brush.rounded(box, radius);
    cairo_save(brush);
    cairo_clip(brush);
    cairo_rectangle(brush, box.x, box.y, box.width, box.height);
    brush.fillGlow(back.lighter(0.5), back.darker(0.35), box.inset(-box.width * 0.2));
    // Moved down by 6 percent, so that a figure is cut off by the lower edge rather than floating
    // above it. The clip must be gone again before the frame is drawn.
    addSymbol(brush, recipe, {box.x, box.y + box.height * 0.06, box.width, box.height}, 0.92);
    cairo_restore(brush);
    if (!recipe.has("plain")) frame(brush, recipe, box);
}

void badge(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kRed);
    const double line = std::clamp(box.shorter() / 12, 1.5, 4.0);
    // The same radius serves all three layers: rounded() cuts it to half of each smaller box, so a
    // square badge is a circle and a wide one keeps round ends.
    brush.rounded(box.inset(0.5), box.shorter() / 2);
    brush.fill(kDark, 0.9);
    brush.rounded(box.inset(line * 0.6), box.shorter() / 2);
    brush.fill({1, 0.95, 0.86});
    const Box face = box.inset(line * 1.5);
    brush.rounded(face, box.shorter() / 2);
    brush.fillDown(body.lighter(0.25), body.darker(0.2), face);
    addSymbol(brush, recipe, face, 0.8);
}

/// The fill of a progress bar.
void bar(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, {0.36, 0.65, 0.23});
    const double radius = recipe.has("square") ? 2 : box.shorter() / 2;
    brush.rounded(box, radius);
    brush.fillDown(body.lighter(0.15), body.darker(0.3), box);
    // The gloss is a strip in the upper part, shortened by half a radius on each side to keep
    // clear of the round ends.
    const Box gloss = {box.x + radius * 0.5, box.y + box.height * 0.14, box.width - radius, box.height * 0.28};
    brush.rounded(gloss, gloss.height / 2);
    brush.fill(kWhite, 0.38);
}

/// The trough of a progress bar.
void trough(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kDark);
    const double radius = recipe.has("square") ? 3 : box.shorter() / 2, line = std::clamp(box.shorter() / 12, 1.0, 2.5);
    brush.rounded(box, radius);
    // The golden edge gets lighter downwards and the inside too, which makes the trough look
    // hollow, unlike the bar that fills it.
    brush.fillDown(kGold.darker(0.45), kGold.lighter(0.1), box);
    brush.rounded(box.inset(line), radius);
    brush.fillDown(body.darker(0.75), body.darker(0.2), box.inset(line));
}

void icon(Brush& brush, const Recipe& recipe, const Box& box)
{
    if (!recipe.symbols.empty()) drawSign(brush, recipe.symbols[0], box.inset(1));
    // A second symbol is drawn small in the corner, like a hammer on a shield.
    if (recipe.symbols.size() > 1)
        drawSign(brush, recipe.symbols[1], {box.x + box.width * 0.48, box.y + box.height * 0.48, box.width * 0.52, box.height * 0.52});
    // Without a symbol the text has the whole box. Otherwise it is laid over the lower 45 percent
    // of the symbol, like a number on an item.
    if (!recipe.text.empty())
        brush.letters(recipe.text, recipe.symbols.empty() ? box : Box{box.x, box.y + box.height * 0.55, box.width, box.height * 0.45},
                      kWhite, kGold);
}

void coin(Brush& brush, const Recipe& recipe, const Box& whole)
{
    const Tone metal = recipe.tone(0, kGold);
    const double size = whole.shorter();
    // The largest square in the middle: 200 by 100 gives x from 50 to 150. A coin stays round in
    // any picture.
    const Box box = {whole.centerX() - size / 2, whole.centerY() - size / 2, size, size};
    brush.ellipse(box.inset(0.5));
    brush.fill(metal.darker(0.72));
    const Box edge = box.inset(size * 0.05);
    brush.ellipse(edge);
    brush.fillDown(metal.lighter(0.65), metal.darker(0.35), edge);
    const Box face = box.inset(size * 0.15);
    brush.ellipse(face);
    // The gradient is turned around compared with the edge, so the face looks pressed into the
    // metal.
    brush.fillDown(metal.darker(0.2), metal.lighter(0.25), face);
    // The fill has used up the path, so the line needs it again.
    brush.ellipse(face);
    brush.stroke(metal.darker(0.5), size * 0.025, 0.6);
    addSymbol(brush, recipe, face, 0.8);
    const Box shine = {box.x + size * 0.2, box.y + size * 0.1, size * 0.36, size * 0.2};
    brush.ellipse(shine);
    // Both tones are white; only the alpha falls, from 0.75 in the middle to nothing at the edge
    // of the small ellipse.
    brush.fillGlow(kWhite, kWhite, shine, 0.75, 0);
}

// The corners lie at three heights: the flat top, the widest part at 38 percent and the tip. At a
// width of 100 the stone reaches 46 to each side and its top 26.7.
void gem(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kRed);
    const double x = box.centerX(), top = box.y + box.height * 0.1, girdle = box.y + box.height * 0.38, bottom = box.y + box.height * 0.94;
    const double half = box.width * 0.46, table = half * 0.58;
    // Relies on an empty path, which the fill at its end leaves for the next facet.
    const auto facet = [&](std::initializer_list<std::pair<double, double>> points, const Tone& tone) {
        for (const auto& [px, py] : points) cairo_line_to(brush, px, py);
        cairo_close_path(brush);
        brush.fill(tone);
    };
    // The contour is stroked before the facets. They cover the inner half of the line, and the
    // outer half remains as a dark edge.
    for (const auto& [px, py] : {std::pair{x - table, top}, {x + table, top}, {x + half, girdle}, {x, bottom}, {x - half, girdle}})
        cairo_line_to(brush, px, py);
    cairo_close_path(brush);
    brush.stroke(kDark, box.shorter() * 0.09);
    // The facets meet at shared corners without gaps. Those on the left are lighter than their
    // partners on the right, as if the light came from the upper left.
    facet({{x - table, top}, {x + table, top}, {x + half * 0.4, girdle}, {x - half * 0.4, girdle}}, body.lighter(0.7));
    facet({{x - table, top}, {x - half, girdle}, {x - half * 0.4, girdle}}, body.lighter(0.4));
    facet({{x + table, top}, {x + half, girdle}, {x + half * 0.4, girdle}}, body.lighter(0.12));
    facet({{x - half, girdle}, {x - half * 0.4, girdle}, {x, bottom}}, body.lighter(0.15));
    facet({{x - half * 0.4, girdle}, {x + half * 0.4, girdle}, {x, bottom}}, body);
    facet({{x + half * 0.4, girdle}, {x + half, girdle}, {x, bottom}}, body.darker(0.35));
    addSymbol(brush, recipe, {box.x, box.y + box.height * 0.12, box.width, box.height * 0.66}, 0.9);
}

void star(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kGold);
    // The lower points reach only cos 36 = 0.81 of the radius below the middle, so the star is
    // moved down a little. That also keeps the upper tip with its edge inside: (1 + 0.11 - 0.06) *
    // 0.47 = 0.49 of the side.
    const double radius = box.shorter() * 0.47, y = box.centerY() + radius * 0.06;
    brush.star(box.centerX(), y, radius, 5, 0.5);
    brush.stroke(kDark, radius * 0.22);
    brush.star(box.centerX(), y, radius * 0.97, 5, 0.5);
    brush.fillDown(body.lighter(0.45), body.darker(0.25), box);
    // A smaller, lighter star on top gives the impression of a raised middle.
    brush.star(box.centerX(), y, radius * 0.62, 5, 0.5);
    brush.fillDown(body.lighter(0.8), body.lighter(0.1), box, 0.8);
}

/// A simple sign with a dark edge: "arrow" (right by default), "check", "cross", "plus" or "minus".
void sign(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kGold);
    const double unit = box.shorter() / 2;
    // Each stroke uses up the path, so this is called once per layer. Coordinates count from the
    // middle in halves of the shorter side. They are restored before the stroke, so that the
    // line's width isn't scaled too.
    const auto path = [&] {
        cairo_save(brush);
        cairo_translate(brush, box.centerX(), box.centerY());
        cairo_scale(brush, unit, unit);
        // Unturned signs point right. As y points down, a negative quarter turn leads upwards.
        if (recipe.has("left")) cairo_rotate(brush, std::numbers::pi);
        if (recipe.has("up")) cairo_rotate(brush, -std::numbers::pi / 2);
        if (recipe.has("down")) cairo_rotate(brush, std::numbers::pi / 2);
        const auto line = [&](std::initializer_list<std::pair<double, double>> points) {
            // Keeps the two lines of a cross or plus apart; without it the second would be joined
            // to the end of the first.
            cairo_new_sub_path(brush);
            for (const auto& [x, y] : points) cairo_line_to(brush, x, y);
        };
        if (recipe.kind == "arrow") line({{-0.3, -0.56}, {0.36, 0}, {-0.3, 0.56}});
        if (recipe.kind == "check") line({{-0.6, 0.02}, {-0.18, 0.48}, {0.6, -0.46}});
        if (recipe.kind == "cross") line({{-0.48, -0.48}, {0.48, 0.48}}), line({{0.48, -0.48}, {-0.48, 0.48}});
        if (recipe.kind == "plus") line({{0, -0.56}, {0, 0.56}});
        // The bar across belongs to both signs; a plus has got its upright in the line before.
        if (recipe.kind == "plus" || recipe.kind == "minus") line({{-0.56, 0}, {0.56, 0}});
        cairo_restore(brush);
    };
    path();
    // In a picture of 100 by 100 the three strokes are 26, 17 and 13 wide, so each leaves an edge
    // of the one below it.
    brush.stroke(kDark, unit * 0.52);
    path();
    brush.stroke(body.darker(0.3), unit * 0.34);
    // Lifts the lightest layer slightly, which leaves more of the darker tone below it. The shift
    // isn't undone.
    cairo_translate(brush, 0, -unit * 0.03);
    path();
    brush.stroke(body.lighter(0.2), unit * 0.26);
}

void bubble(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone body = recipe.tone(0, kPaper);
    const double tail = std::min(box.height * 0.16, 16.0), radius = std::min(20.0, box.shorter() * 0.24);
    // Leaves room for the tail below. In a box of 200 by 100 the tail is 16 and the room 196 by
    // 80.
    const Box room = {box.x + 2, box.y + 2, box.width - 4, box.height - 4 - tail};
    // Keeps the tail off the rounded corner: with a radius of 20 and a tail of 16, "left" gives x
    // = 38, so the tail spans 22 to 54 and the corner ends at 22.
    const double x = recipe.has("left")    ? room.x + radius + tail
                     : recipe.has("right") ? room.x + room.width - radius - tail
                                           : box.centerX();
    // Positive values shrink the shape and negative ones enlarge it. The tail starts one unit
    // inside the room and runs in the same direction as its outline, so the overlap is filled and
    // no seam shows.
    const auto path = [&](double by) {
        brush.rounded(room.inset(by), radius - by);
        cairo_move_to(brush, x + tail - by, room.y + room.height - by - 1);
        cairo_line_to(brush, x, box.y + box.height - 2 - by * 1.6);
        cairo_line_to(brush, x - tail + by, room.y + room.height - by - 1);
        cairo_close_path(brush);
    };
    // One unit larger for the dark layer, one smaller for the light one: an edge of two units
    // stays visible, around the tail too.
    path(-1);
    brush.fill(kDark, 0.9);
    path(1);
    brush.fillDown(body.lighter(0.4), body.darker(0.06), box);
}

/// A plain white shape for clipping: "round", "square" or with soft corners.
void mask(Brush& brush, const Recipe& recipe, const Box& box)
{
    // "square" still gets a slight rounding of at most 4, as for the other kinds.
    brush.rounded(box, radiusOf(recipe, box, 0.14, 18));
    brush.fill(recipe.tone(0, kWhite));
}

void hexagon(Brush& brush, const Recipe& recipe, const Box& box)
{
    for (int i = 0; i < 6; ++i) {
        // Starts at 90 degrees and goes on in steps of 60, so one tip points down and one up. The
        // side corners reach only cos 30 = 0.866, and the division stretches them to the full
        // width of the box.
        const double angle = std::numbers::pi * (i / 3.0 + 0.5);
        cairo_line_to(brush, box.centerX() + box.width / 2 * std::cos(angle) / 0.866, box.centerY() + box.height / 2 * std::sin(angle));
    }
    cairo_close_path(brush);
    brush.fill(recipe.tone(0, kWhite));
}

void fill(Brush& brush, const Recipe& recipe, const Box& box)
{
    brush.rounded(box, recipe.has("round") ? box.shorter() / 3 : 0);
    // With a single tone the second falls back to the first, so the area is uniform.
    brush.fillDown(recipe.tone(0, kWhite), recipe.tone(1, recipe.tone(0, kWhite)), box);
}

/// Darkness that fades out upwards, or to the given side.
void shade(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, {0.07, 0.04, 0.02});
    // The direction in which the darkness fades. "left" wins over "right", and both over "down";
    // without a flag, down is -1, and the gradient leads from the lower edge to the upper one.
    const double right = recipe.has("left") ? -1 : recipe.has("right") ? 1 : 0, down = right != 0 ? 0 : recipe.has("down") ? 1 : -1;
    cairo_pattern_t* pattern = cairo_pattern_create_linear(box.centerX() - right * box.width / 2, box.centerY() - down * box.height / 2,
                                                           box.centerX() + right * box.width / 2, box.centerY() + down * box.height / 2);
    cairo_pattern_add_color_stop_rgba(pattern, 0, tone.red, tone.green, tone.blue, 0.85);
    cairo_pattern_add_color_stop_rgba(pattern, 1, tone.red, tone.green, tone.blue, 0);
    cairo_set_source(brush, pattern);
    // Paints the whole surface and not just the box, which only sets where the gradient starts and
    // ends.
    cairo_paint(brush);
    cairo_pattern_destroy(pattern);
}

void glow(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kGold);
    brush.ellipse(box);
    // The ellipse and the gradient use the same box, so the alpha reaches zero just at the edge
    // and no contour shows.
    brush.fillGlow(tone.lighter(0.7), tone, box, 0.95, 0);
}

/// Beams behind a reward.
void rays(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kGold);
    constexpr int kBeams = 8;  // more stripes across a whole screen can trigger seizures; skeletons turn by one of them in a loop
    for (int i = 0; i < kBeams; ++i) {
        cairo_move_to(brush, box.centerX(), box.centerY());
        // Beam i starts at i * 45 degrees and spans 22.5, so beams and gaps are equally wide.
        // Cairo draws the line from the middle to the start of the arc by itself.
        cairo_arc(brush, box.centerX(), box.centerY(), box.shorter() / 2, 2 * std::numbers::pi * i / kBeams,
                  2 * std::numbers::pi * (i + 0.5) / kBeams);
        cairo_close_path(brush);
    }
    brush.fillGlow(tone.lighter(0.6), tone, box, 0.9, 0);
}

void spark(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kGold);
    // The halo covers 64 percent of a square box, and the thin points of the star reach beyond it.
    glow(brush, recipe, box.inset(box.shorter() * 0.18));
    brush.star(box.centerX(), box.centerY(), box.shorter() / 2, 4, 0.16);
    brush.fillGlow(kWhite, tone, box, 1, 0.4);
}

/// The trail of a blade.
void slash(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kWhite);
    const double radius = box.shorter() * 0.46;
    // The outer arc runs clockwise from the upper left over the top to the lower right. The inner
    // one leads back the other way, smaller and moved to the lower left, so a crescent remains
    // that is thickest at the upper right and thin at both ends.
    cairo_arc(brush, box.centerX(), box.centerY(), radius, -2.3, 0.9);
    cairo_arc_negative(brush, box.centerX() - radius * 0.22, box.centerY() + radius * 0.14, radius * 0.86, 0.75, -2.15);
    cairo_close_path(brush);
    // Must come before the fill: it keeps the path, and the fill covers the inner half of the
    // shadow.
    brush.keepShadow(2, 0.25);
    brush.fillDown(kWhite, tone, box, 0.95);
}

void ring(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kGold);
    // A size of 100 gives a line of 7, or 14 with "big". As the path is inset by one width and the
    // dark stroke reaches 0.75 of it outwards, nothing is cut off at the edge.
    const double width = std::max(2.0, box.shorter() * (recipe.has("big") ? 0.14 : 0.07));
    brush.ellipse(box.inset(width));
    brush.stroke(kDark, width * 1.5, 0.7);
    brush.ellipse(box.inset(width));
    brush.stroke(tone, width);
}

/// The soft shadow under a figure.
void shadow(Brush& brush, const Recipe&, const Box& box)
{
    brush.ellipse(box);
    // Both tones are equal, so only the alpha changes towards the edge. The recipe's tones have no
    // influence here.
    brush.fillGlow({0.05, 0.03, 0.02}, {0.05, 0.03, 0.02}, box, 0.6, 0);
}

void lettering(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kGold);
    brush.letters(recipe.text, box, tone.lighter(0.75), tone.darker(0.1));
}

void stamp(Brush& brush, const Recipe& recipe, const Box& box)
{
    const Tone tone = recipe.tone(0, kRed);
    cairo_translate(brush, box.centerX(), box.centerY());
    // About 10 degrees anticlockwise around the middle. The sheet is therefore given relative to
    // the origin, and the rotation stays in force for all that follows.
    cairo_rotate(brush, -0.18);
    const Box sheet = {-box.width * 0.44, -box.height * 0.3, box.width * 0.88, box.height * 0.6};
    brush.rounded(sheet, 8);
    brush.fill({1, 0.95, 0.86}, 0.82);
    brush.rounded(sheet.inset(3), 6);
    brush.stroke(tone, std::max(2.0, box.shorter() * 0.04));
    // The margin is a share of the sheet's height, so the letters keep their distance from the
    // line at any size.
    brush.letters(recipe.text, sheet.inset(sheet.height * 0.12), tone.lighter(0.3), tone);
}

void line(Brush& brush, const Recipe& recipe, const Box& box)
{
    brush.rounded(box, box.shorter() / 2);
    brush.fill(recipe.tone(0, kGold), 0.9);
}

// Leaves the surface as it is, for recipes that need a picture without content.
void blank(Brush&, const Recipe&, const Box&) {}

using Draw = void (*)(Brush&, const Recipe&, const Box&);

// Connects the names used in recipes with their functions. The five names that share sign() are
// told apart there by the recipe's kind, so a new one needs a branch in that function as well as a
// row here.
constexpr std::pair<std::string_view, Draw> kKinds[] = {
    {"panel", panel},
    {"inset", inset},
    {"paper", paper},
    {"button", button},
    {"plate", plate},
    {"ribbon", ribbon},
    {"tab", tab},
    {"slot", slot},
    {"card", card},
    {"frame", frame},
    {"portrait", portrait},
    {"badge", badge},
    {"bar", bar},
    {"trough", trough},
    {"icon", icon},
    {"coin", coin},
    {"gem", gem},
    {"star", star},
    {"arrow", sign},
    {"check", sign},
    {"cross", sign},
    {"plus", sign},
    {"minus", sign},
    {"bubble", bubble},
    {"mask", mask},
    {"hexagon", hexagon},
    {"fill", fill},
    {"shade", shade},
    {"line", line},
    {"blank", blank},
    {"glow", glow},
    {"rays", rays},
    {"spark", spark},
    {"slash", slash},
    {"ring", ring},
    {"shadow", shadow},
    {"lettering", lettering},
    {"stamp", stamp},
    {"sky", sky},
    {"mountains", mountains},
    {"hills", hills},
    {"trees", trees},
    {"ground", ground},
    {"scene", scene},
    {"backdrop", backdrop},
    {"drawing", drawing},
};

}  // namespace

void drawKind(Brush& brush, const Recipe& recipe)
{
    // Compares the first member of each pair with the kind. An unknown name gives the end of the
    // table, which is reported before anything is drawn.
    const auto kind = std::ranges::find(kKinds, recipe.kind, &std::pair<std::string_view, Draw>::first);
    if (kind == std::end(kKinds)) throw std::runtime_error("there is no kind " + recipe.kind);
    kind->second(brush, recipe, {0, 0, double(recipe.width), double(recipe.height)});
}
