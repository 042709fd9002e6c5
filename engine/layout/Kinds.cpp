/*
 * Builds nodes from the data of a layout file. A kind's name leads to a reader, which creates the
 * node and applies what only that kind has, such as pictures, texts or scrolling. After that,
 * apply() sets what all nodes share: name, size, place and look, and touch for widgets. The reader
 * has to come first, because setting a picture can also set the size, which the file's own size
 * must replace. Most fields are optional, and a missing one usually leaves the node's default
 * alone.
 */
#include "engine/layout/Kinds.h"

#include "engine/core/TextCodes.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

#include <map>

namespace engine::layout {

namespace {

// A colour that can't be read becomes white. Callers check first whether the field exists, so a
// missing one normally changes nothing.
Color color(const flatbuffers::String* field) { return readColor(text(field)).value_or(Color::white); }

// Expects x, y, width and height. Any other count gives the empty rectangle, which a Sprite takes
// as a request for slices in thirds.
Rect rectangle(const flatbuffers::Vector<float>& numbers)
{
    return numbers.size() == 4 ? Rect(numbers[0], numbers[1], numbers[2], numbers[3]) : Rect();
}

// Labels, text widgets and button titles have the same fields.
template <class T>
void applyText(const TextData& data, T& target)
{
    if (data.font()) target.setFont(text(data.font()));
    if (data.size()) target.setFontSize(*data.size());
    if (data.color()) target.setTextColor(color(data.color()));
    if (data.outline()) target.setOutline(color(data.outline()), data.outlineWidth());
    if (data.shadow()) target.setShadow(color(data.shadow()), {data.shadowX(), data.shadowY()});
    // One given axis is enough to set both, and the other is then passed on as None. The casts
    // need both pairs of enums to have the same numbering.
    if (data.alignX() != AlignX::None || data.alignY() != AlignY::None)
        target.setAlignment(engine::AlignX(data.alignX()), engine::AlignY(data.alignY()));
    if (data.underline()) target.setUnderline(true);
    if (data.value()) target.setString(text(data.value()));
}

// Has its own version of applyText() because outline, shadow and underline are left out for
// fields.
void applyField(const NodeData& data, TextField& field)
{
    if (const TextData* words = data.text()) {
        if (words->font()) field.setFont(text(words->font()));
        if (words->size()) field.setFontSize(*words->size());
        if (words->color()) field.setTextColor(color(words->color()));
        if (words->alignX() != AlignX::None || words->alignY() != AlignY::None)
            field.setAlignment(engine::AlignX(words->alignX()), engine::AlignY(words->alignY()));
        if (words->value()) field.setString(text(words->value()));
    }
    if (const FieldData* own = data.field()) {
        // Placeholder and maximum length are set whenever this block exists, even if the file
        // doesn't mention them, so the schema's defaults apply then.
        field.setPlaceholder(text(own->placeholder()));
        if (own->placeholderColor()) field.setPlaceholderColor(color(own->placeholderColor()));
        field.setMaxLength(own->maxLength());
    }
}

void applyBackground(const BackgroundData& data, Layout& layout)
{
    // The opacity only counts together with a colour, as the picture's does only with a picture.
    if (data.color()) layout.setBackground(color(data.color()), data.opacity());
    if (data.slices()) layout.setBackgroundSlices(rectangle(*data.slices()));
    if (data.picture()) layout.setBackgroundPicture(text(data.picture()), data.pictureOpacity());
    if (data.clipping()) layout.setClipping(*data.clipping());
}

void applyScroll(const ScrollData& data, ScrollView& view)
{
    if (data.direction()) view.setDirection(ScrollView::Direction(*data.direction()));
    if (data.bounce()) view.setBounce(*data.bounce());
    if (data.gliding()) view.setGliding(*data.gliding());
    // One positive side is enough; the other is passed on as it is, even if it is 0.
    if (data.w() > 0 || data.h() > 0) view.setInnerSize({data.w(), data.h()});
    // Margin, padding and magnet exist only for lists. In other scroll views these fields are
    // ignored.
    if (auto* list = dynamic_cast<ListView*>(&view)) {
        if (data.margin()) list->setMargin(*data.margin());
        if (data.left() != 0 || data.top() != 0) list->setPadding(data.left(), data.top());
        if (data.magnet()) list->setMagnet(true);
    }
}

void applySize(const NodeData& data, Node& node)
{
    if (!data.w() && !data.h()) return;
    const auto* words = dynamic_cast<Text*>(&node);
    // The old size fills in the side that the file leaves out: a width of 200 on a node of 100 ×
    // 40 gives 200 × 40. For a Text, the area takes the place of the content size.
    const Size before = words ? words->getArea() : node.getContentSize();
    // A size from the file ends the fitting to the picture. Without one, the return above leaves
    // the fitting as it was.
    if (auto* widget = dynamic_cast<PictureWidget*>(&node)) widget->setFitsPicture(false);
    node.setContentSize({data.w().value_or(before.width), data.h().value_or(before.height)});
}

// Each coordinate comes as a length (x, y) or as a fraction of the parent (fx, fy). If one has
// both, the fraction wins as long as any length is given.
void applyPlace(const NodeData& data, Node& node, Size room)
{
    if (data.ax() || data.ay()) {
        const Vec2 anchor = node.getAnchorPoint();
        node.setAnchorPoint({data.ax().value_or(anchor.x), data.ay().value_or(anchor.y)});
    }
    if (data.x() || data.y()) {
        // If one coordinate is a fraction and the other a length, the fraction uses the parent's current size.
        const float x = data.fx() ? *data.fx() * room.width : data.x().value_or(node.getPositionX());
        const float y = data.fy() ? *data.fy() * room.height : data.y().value_or(node.getPositionY());
        // With fx 0.5, y 100 and a room 640 wide, this is (320, 100).
        node.setPosition(Vec2{x, y});
    } else if (data.fx() || data.fy()) {
        // With fractions alone, the node gets them unconverted and the room isn't used. A missing
        // one counts as 0, not as the current position.
        node.setRelativePosition({data.fx().value_or(0), data.fy().value_or(0)});
    }
    if (data.sx() || data.sy()) node.setScale(data.sx().value_or(node.getScaleX()), data.sy().value_or(node.getScaleY()));
    if (data.rotation()) node.setRotation(*data.rotation());
}

// This colour is the node's own. The colour of letters comes from the text data and is set by the
// reader.
void applyLook(const NodeData& data, Node& node)
{
    if (data.color()) node.setColor(color(data.color()));
    if (data.opacity()) node.setOpacity(*data.opacity());
    if (data.visible()) node.setVisible(*data.visible());
    if (data.order()) node.setOrder(*data.order());
}

Sprite* sprite(const NodeData& data)
{
    auto* sprite = Sprite::create(text(data.picture()));
    if (data.slices()) sprite->setSlices(rectangle(*data.slices()));
    return sprite;
}

void slice(const NodeData& data, PictureWidget& widget)
{
    if (data.slices()) widget.setSlices(rectangle(*data.slices()));
}

Button* button(const NodeData& data)
{
    auto* button = Button::create(text(data.picture()), text(data.pressed()), text(data.disabled()));
    slice(data, *button);
    // The title is styled through the same function as a label, so a button's text can have an
    // outline, a shadow and an underline too.
    if (data.text()) applyText(*data.text(), *button->getTitle());
    return button;
}

CheckBox* checkBox(const NodeData& data)
{
    const auto name = [](const flatbuffers::String* field) { return std::string(text(field)); };
    auto* box = CheckBox::create(
        {name(data.picture()), name(data.selected()), name(data.mark()), name(data.disabled()), name(data.disabledMark())});
    slice(data, *box);
    return box;
}

ImageView* imageView(const NodeData& data)
{
    auto* view = ImageView::create(text(data.picture()));
    slice(data, *view);
    return view;
}

LoadingBar* loadingBar(const NodeData& data)
{
    auto* bar = LoadingBar::create(text(data.picture()));
    slice(data, *bar);
    if (const BarData* own = data.bar()) {
        bar->setFromRight(own->fromRight());
        // A bar without a percentage is full. If there is no bar data at all, the bar keeps the
        // percentage it was created with.
        bar->setPercent(own->percent().value_or(100));
    }
    return bar;
}

Slider* slider(const NodeData& data)
{
    auto* slider = Slider::create();
    // May be null. The slider then gets no picture for its ball and keeps its own maximum and
    // value.
    const BarData* own = data.bar();
    slider->setPictures(text(data.picture()), text(data.selected()), own ? text(own->ball()) : std::string_view());
    slice(data, *slider);
    // The maximum comes before the value, which is meant for that range.
    if (own && own->maximum()) slider->setMaximum(*own->maximum());
    if (own) slider->setValue(own->value());
    return slider;
}

Text* words(const NodeData& data)
{
    auto* words = Text::create();
    if (data.text()) applyText(*data.text(), *words);
    return words;
}

DigitLabel* digits(const NodeData& data)
{
    const TextData* own = data.text();
    if (!own) return DigitLabel::create({}, {}, {}, '0');
    const std::string_view first = text(own->first());
    // The last argument is the first character of the strip. Only the first byte of the field
    // counts, and an empty field means '0'.
    return DigitLabel::create(text(own->value()), text(own->strip()), {own->cellW(), own->cellH()}, first.empty() ? '0' : first[0]);
}

// Reads the containers. The scroll data is compiled in only for scroll views, because a plain
// Layout can't be passed to applyScroll().
template <class T>
Node* box(const NodeData& data)
{
    auto* box = T::create();
    if (data.background()) applyBackground(*data.background(), *box);
    if constexpr (std::is_base_of_v<ScrollView, T>)
        if (data.scroll()) applyScroll(*data.scroll(), *box);
    return box;
}

Node* field(const NodeData& data)
{
    auto* field = TextField::create();
    applyField(data, *field);
    return field;
}

Node* plain(const NodeData&) { return Node::create(); }

// Several names share a reader, so a layout may use any of them for the same kind of node. A new
// kind needs a reader and a line here. The table is never destroyed, so it stays usable while the
// process ends.
const std::map<std::string, Reader, std::less<>>& kinds()
{
    static const auto* kinds = new std::map<std::string, Reader, std::less<>>{
        {"Node", plain},
        {"SingleNode", plain},
        {"Sprite", sprite},
        {"Button", button},
        {"TextButton", button},
        {"CheckBox", checkBox},
        {"ImageView", imageView},
        {"Text", words},
        {"TextArea", words},
        {"Label", words},
        {"TextBMFont", words},
        {"LabelBMFont", words},
        {"TextAtlas", digits},
        {"LabelAtlas", digits},
        {"TextField", field},
        {"LoadingBar", loadingBar},
        {"Slider", slider},
        {"Layout", box<Layout>},
        {"Panel", box<Layout>},
        {"ScrollView", box<ScrollView>},
        {"ListView", box<ListView>},
        {"PageView", box<PageView>},
    };
    return *kinds;
}

}  // namespace

// An unknown name gives an empty reader, which the caller has to check for before calling it.
Reader findKind(std::string_view name)
{
    const auto kind = kinds().find(name);
    return kind == kinds().end() ? Reader() : kind->second;
}

// The room is the size that fractions refer to when they are mixed with lengths.
void apply(const NodeData& data, Node& node, Size room)
{
    if (data.name()) node.setName(text(data.name()));
    if (data.tag()) node.setTag(*data.tag());
    applySize(data, node);
    applyPlace(data, node, room);
    applyLook(data, node);
    // Touch, swallowing and enabling exist only for widgets; on a plain node or a Sprite these
    // fields have no effect.
    if (auto* widget = dynamic_cast<Widget*>(&node)) {
        if (data.touch()) widget->setTouchEnabled(*data.touch());
        if (data.swallow()) widget->setSwallowTouches(*data.swallow());
        if (data.enabled()) widget->setEnabled(*data.enabled());
    }
}

}  // namespace engine::layout
