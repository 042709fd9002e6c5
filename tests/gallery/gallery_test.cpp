// Draws pages that show everything the engine can draw, and saves them in the build's folder "gallery" for people to look at.
#include "desktop/Folders.h"
#include "engine/action/Actions.h"
#include "engine/graphics/Canvas.h"
#include "engine/graphics/Mask.h"
#include "engine/graphics/Shapes.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/scene/Input.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tests/ContentTest.h"
#include "tests/LayoutSource.h"

#include <filesystem>

using namespace engine;

namespace {

constexpr Size kPage{720, 1280};
constexpr Color kCream{255, 219, 189}, kBrown{60, 40, 24}, kDark{40, 28, 20};

std::string base(std::string_view name) { return format("res/dev/ui/common/base/img/%s.png", name); }
std::string icon(std::string_view name) { return format("res/dev/ui/common/icon/img/icon_%s.png", name); }
std::string button(std::string_view name) { return format("res/dev/ui/common/button/img/img_btn_%s.png", name); }
std::string clipping(std::string_view name) { return format("res/dev/ui/common/clipping/img/img_%s.png", name); }

template <class T>
T* sized(T* node, Size size)
{
    node->setContentSize(size);
    return node;
}

template <class T>
T* addCentered(Node* parent, T* child)
{
    child->setAnchorPoint({0.5f, 0.5f});
    child->setPosition(parent->getContentSize().width / 2, parent->getContentSize().height / 2);
    parent->addChild(child);
    return child;
}

Label* outlined(Label* label, float size)
{
    label->setFontSize(size);
    label->setTextColor(kCream);
    label->setOutline(kBrown, 2);
    return label;
}

Label* outlined(std::string_view text, float size = 24) { return outlined(Label::create(text), size); }

Sprite* sliced(std::string_view picture, Size size, Rect middle = {})
{
    Sprite* sprite = sized(Sprite::create(picture), size);
    sprite->setSlices(middle);
    return sprite;
}

/// A page consists of rows of cells, each with an exhibit above its caption.
struct Gallery : ContentTest {
    Gallery() { addCentered(scene(), Fill::create(kPage, {104, 76, 52})); }

    void row(int cells, float height)
    {
        top_ -= cell_.height;
        cell_ = {kPage.width / float(cells), height};
        left_ = 0;
    }

    Layout* cell(std::string_view caption)
    {
        Layout* cell = Layout::create(cell_ - Size{6, 24});
        cell->setBackground(Color::black, 40);
        cell->setPosition(left_ + 3, top_ - cell_.height + 21);
        Label* label = Label::create(caption, 14);
        label->setPosition(left_ + cell_.width / 2, top_ - cell_.height + 11);
        scene()->addChild(cell);
        scene()->addChild(label);
        left_ += cell_.width;
        return cell;
    }

    template <class T>
    T* show(std::string_view caption, T* exhibit)
    {
        return addCentered(cell(caption), exhibit);
    }

    /// A label on a dark rectangle that shows its area.
    Label* showIn(std::string_view caption, Size area, Label* label)
    {
        label->setArea(area);
        return addCentered(show(caption, Fill::create({area.width, area.height > 0 ? area.height : label->getContentSize().height}, kDark)),
                           label);
    }

    void save(const std::string& name)
    {
        frames();
        const std::filesystem::path folder = std::filesystem::path(desktop::buildFolder()) / "gallery";
        std::filesystem::create_directories(folder);
        EXPECT_TRUE(picture().save((folder / (name + ".png")).string()));
        EXPECT_THAT(warnings(), testing::IsEmpty()) << "something on the page is missing";
    }

private:
    float top_ = kPage.height, left_ = 0;
    Size cell_;
};

}  // namespace

TEST_F(Gallery, ShowsTexts)
{
    const std::pair<const char*, const char*> scripts[] = {
        {"Latin", "Größe, éclat, ağaç"}, {"Vietnamese", "Tiếng Việt đẹp"}, {"Cyrillic", "Золото героев"},
        {"Chinese", "勇者的宝藏 寶藏"},  {"Japanese", "ゴールドを集める"}, {"Korean", "용사의 보물"},
        {"Thai", "ผู้กล้าที่นี่ น้ำ"},           {"Arabic", "كنز البطل 12"},       {"emoji", "💎😀⚔️❤️👍🏽🇰🇷👩‍🚀"},
    };
    for (std::size_t i = 0; i < std::size(scripts); ++i) {
        if (i % 3 == 0) row(3, 80);
        show(scripts[i].first, outlined(scripts[i].second));
    }

    row(4, 140);
    show("14", outlined("Small print, 14 points", 14));
    show("100", outlined("Ag", 100))->setOutline(kBrown, 5);
    show("scaled by 3", outlined("99K", 20))->setScale(3);
    show("turned", outlined("Turned", 30))->setRotation(-20);

    row(4, 90);
    show("plain", Label::create("Plain 123", 28));
    show("shadow", Label::create("Shadow", 28))->setShadow();
    show("outline and shadow", outlined("Both 金💎", 28))->setShadow(Color::black, {3, -3});
    show("underline", outlined("Terms", 28))->setUnderline(true);
    row(4, 90);
    show("marks", outlined(""))->setMarkedText("Get [#ffcc00]500[/] [#66ff66]gold[/]");
    show("tinted", outlined("-1,234", 28))->setColor(Color::red);
    show("half faded", outlined("Fading", 28))->setOpacity(128);
    setShader(show("grey", outlined("Locked💎", 28)), Shader::load("shader/gray.vsh", "shader/gray.fsh"));

    const char* story = "The old wagon rolls on through the night, and its load of gold grows while you sleep.";
    row(3, 220);
    showIn("as high as it needs", {220, 0}, outlined(story, 22));
    showIn("shrinks to fit", {220, 80}, outlined(story, 22))->setAlignment(AlignX::Center, AlignY::Center);
    showIn("no blanks", {220, 0}, outlined("旧马车在夜里前行，（金币）不断增加。\nเกวียนเก่าวิ่งต่อไปตลอดทั้งคืน", 22));
    row(3, 130);
    showIn("left, top", {200, 90}, outlined("Two\nlines here"))->setAlignment(AlignX::Left, AlignY::Top);
    showIn("no alignment", {200, 90}, outlined("Two\nlines here"));
    showIn("right, bottom", {200, 90}, outlined("Two\nlines here"))->setAlignment(AlignX::Right, AlignY::Bottom);
    row(2, 160);
    showIn("one line, whatever the text", {300, 29}, outlined("Legendary sword of the north wind"));
    showIn("right to left, wrapped", {300, 0}, outlined("واحد اثنان ثلاثة أربعة خمسة ستة سبعة ثمانية تسعة عشرة"))
        ->setAlignment(AlignX::Right);
    row(1, 130);
    show("cut from a strip", DigitLabel::create("0110", icon("2x"), {28, 40}, '0'));
    save("texts");
}

TEST_F(Gallery, ShowsPicturesShapesAndMasks)
{
    const std::string key = icon("key"), box = base("img_bg_popup_box_01");
    row(6, 130);
    show("sprite", Sprite::create(key));
    show("flipped", Sprite::create(key))->setFlipped(true, false);
    show("turned", Sprite::create(key))->setRotation(45);
    show("tinted", Sprite::create(key))->setColor(Color::green);
    show("added", Sprite::create(key))->setBlend(1, 1);
    setShader(show("grey", Sprite::create(key)), Shader::load("shader/gray.vsh", "shader/gray.fsh"));

    row(2, 220);
    show("nine slices", sliced(box, {340, 180}));
    show("stretched", sized(Sprite::create(box), {340, 120}));
    row(3, 150);
    show("smaller than its corners", sliced(box, {140, 100}));
    show("own slices", sliced(button("small_green_01"), {220, 100}, {25, 25, 100, 10}));
    show("slices that stick out", sliced(base("img_gongyong_hongdian"), {120, 30}, {20, 20, -10, -10}));

    row(5, 150);
    show("fill", Fill::create({90, 90}, Color::orange, 160));
    Node* center = show("shape", Node::create());
    center->addChild(Shape::create({{0, 50}, {-48, 15}, {-30, -42}, {30, -42}, {48, 15}}, {0.2f, 0.5f, 0.8f, 0.7f}, 4, kCream));
    for (const float percent : {15.f, 60.f, 90.f})
        show(format("ring, %d%%", percent), Ring::create(base("img_slot_inventory_05")))->setPercent(percent);

    const auto masked = [](std::string_view shape, Node* content) {
        Mask* mask = Mask::create(Sprite::create(shape), 0.1f);
        mask->addChild(content);
        return mask;
    };
    const auto card = [] { return Sprite::create(base("img_bg_slot_card_fire_1")); };
    row(4, 200);
    show("mask", masked(clipping("clipping_slot_hex"), card()));
    show("by an icon", masked(icon("spirit_big_01"), card()));
    show("mask in mask", masked(clipping("clipping_slot_hex"), masked(icon("spirit_big_01"), card())))->setRotation(20);
    Layout* clip = show("turned clip", Layout::create({110, 110}));
    clip->setClipping(true);
    clip->setRotation(30);
    addCentered(clip, card())->setRotation(-30);

    row(1, 300);
    Layout* help = cell("canvas: a dark sheet with a hole");
    addCentered(help, sliced(box, {680, 260}));
    addCentered(help, Sprite::create(key))->setPosition(200, 180);
    Fill* dark = Fill::create({680, 260}, Color::black, 200);
    dark->setPosition(340, 130);
    Sprite* hole = sliced(base("img_guide_frame"), {200, 110});
    hole->setPosition(183, 172);
    hole->setColor(Color::black);
    hole->setOpacity(133);
    hole->setBlend(770, 770);
    addCentered(help, Canvas::create(680, 260))->paint({dark, hole});
    save("pictures");
}

TEST_F(Gallery, ShowsWidgets)
{
    const auto buy = [] {
        Button* buy = Button::create(button("small_green_01"), button("small_green_03"), button("small_gray_01"));
        outlined(buy->getTitle(), 24)->setString("Buy");
        return buy;
    };
    row(4, 120);
    show("button", buy());
    Input::touchBegan(0, show("pressed", buy())->getWorldBox().center());
    show("disabled", buy())->setBright(false);
    show("sliced", sized(buy(), {100, 85}))->setSlices({25, 25, 100, 10});

    const CheckBox::Look look{base("img_bg_slot_equipment_small"), {}, icon("equip"), base("img_bg_slot_function_buff_small"), {}};
    row(4, 120);
    show("check box", CheckBox::create(look));
    show("selected", CheckBox::create(look))->setSelected(true);
    show("disabled", CheckBox::create(look))->setBright(false);
    addCentered(show("image view with a text", ImageView::create(base("bg_reward_item"))), Text::create("Text"));

    row(3, 90);
    for (const bool fromRight : {false, true}) {
        Sprite* trough = show(fromRight ? "from the right" : "bar", Sprite::create(base("img_bg_bar_menu_small_01")));
        addCentered(trough, LoadingBar::create(base("img_bar_menu_small_01"), 65))->setFromRight(fromRight);
    }
    Slider* slider = show("slider", Slider::create());
    slider->setPictures(base("img_bg_bar_menu_small_01"), base("img_bar_menu_small_01"), icon("grade_star_big"));
    slider->setValue(40);

    row(3, 100);
    show("text field", TextField::create("Your name", 24))->setPlaceholderColor(kCream);
    for (const bool editing : {false, true}) {
        EditBox* edit = show(editing ? "being edited" : "edit box", EditBox::create({200, 56}, base("img_bg_textbox_03")));
        edit->setPlaceholder("Coupon code");
        if (!editing) continue;
        frames();
        edit->beginEditing();
        TextInput::type("勇者 Brask");
    }

    const auto numbered = [](Size size, int number) {
        Layout* layout = Layout::create(size);
        layout->setBackgroundPicture(base(format("img_slot_inventory_%02d", number % 5 + 1)));
        layout->setBackgroundSlices({});
        addCentered(layout, outlined(toText(number)));
        return layout;
    };
    row(3, 280);
    ListView* list = show("list, at item 5", sized(ListView::create(), {210, 240}));
    list->setMargin(6);
    for (int i = 0; i < 20; ++i) list->addChild(numbered({210, 64}, i));
    list->jumpToItem(5, {0, 0.5f}, {0, 0.5f});
    ScrollView* map = show("scroll view", sized(ScrollView::create(), {210, 240}));
    map->setInnerSize({450, 450});
    for (int i = 0; i < 25; ++i) addCentered(map, numbered({86, 86}, i))->setPosition(45.f + i % 5 * 90, 405.f - i / 5 * 90);
    map->setInnerPosition({-50, -160});
    PageView* pages = show("pages, turning", sized(PageView::create(), {210, 240}));
    for (int i = 0; i < 3; ++i) pages->addChild(numbered({210, 240}, i));
    pages->scrollToPage(1, 0.1f);

    row(1, 460);
    const std::string file =
        layoutFile(format(R"({ root: { kind: "Layout", w: 600, h: 400, background: { picture: "%s", slices: [] }, children: [
        { kind: "Text", fx: 0.5, fy: 0.87, text: { value: "Daily gift", size: 34, color: "#FFDBBD", outline: "#3C2818" } },
        { kind: "ListView", x: 40, y: 160, w: 520, h: 140, background: { color: "#281C14" },
          scroll: { direction: Horizontal, margin: 12, left: 12 }, children: [
            { kind: "ImageView", picture: "%s", children: [{ kind: "Sprite", fx: 0.5, fy: 0.5, picture: "%s" },
              { kind: "Text", x: 55, y: 6, ay: 0, w: 90, h: 90, text: { value: "x12", alignX: Right, alignY: Bottom, shadow: "#000000" } }] },
            { kind: "CheckBox", picture: "%s" } ] },
        { kind: "Button", x: 300, y: 80, w: 240, h: 76, picture: "%s", slices: [], text: { value: "Claim", size: 28, outline: "#3C2818" } } ] } })",
                          base("img_bg_popup_box_01"), base("img_slot_inventory_04"), icon("ruby"), base("img_slot_inventory_01"),
                          button("small_yellow_01")));
    show("from a layout file", LayoutLoader::build({reinterpret_cast<const unsigned char*>(file.data()), file.size()}));
    save("widgets");
}

// Each action runs on a row of stars that start one after the other, so that one picture shows the whole movement.
TEST_F(Gallery, ShowsActions)
{
    constexpr int kStars = 9;
    const std::pair<const char*, std::function<Action*()>> actions[] = {
        {"moveBy", [] { return moveBy(1, {0, 40}); }},
        {"jumpBy", [] { return jumpBy(1, {}, 40, 2); }},
        {"scaleTo", [] { return scaleTo(1, 2); }},
        {"rotateBy", [] { return rotateBy(1, 72); }},
        {"fadeOut", [] { return fadeOut(1); }},
        {"tintTo", [] { return tintTo(1, Color::red); }},
        {"blink", [] { return blink(1, 2); }},
        {"sequence", [] { return sequence({moveBy(0.5f, {0, 40}), scaleTo(0.5f, 0.3f)}); }},
        {"together", [] { return together({moveBy(1, {0, 40}), fadeTo(1, 60)}); }},
        {"repeat", [] { return repeat(2, sequence({scaleTo(0.25f, 1.5f), scaleTo(0.25f, 1)})); }},
        {"backIn", [] { return ease(backIn(), moveBy(1, {0, 40})); }},
        {"backOut", [] { return ease(backOut(), moveBy(1, {0, 40})); }},
        {"elasticOut", [] { return ease(elasticOut(), moveBy(1, {0, 40})); }},
        {"elasticInOut", [] { return ease(elasticInOut(), moveBy(1, {0, 40})); }},
        {"exponentialInOut", [] { return ease(exponentialInOut(), moveBy(1, {0, 40})); }},
        {"out", [] { return ease(out(3), moveBy(1, {0, 40})); }},
    };
    for (std::size_t i = 0; i < std::size(actions); ++i) {
        if (i % 2 == 0) row(2, 160);
        Layout* course = cell(actions[i].first);
        for (int step = 0; step < kStars; ++step) {
            Sprite* star = addCentered(course, Sprite::create(icon("grade_star")));
            star->setPosition(25 + 37.f * step, 45);
            star->runAction(sequence({wait(1 - float(step) / (kStars - 1)), actions[i].second()}));
        }
    }
    Director::step(0);
    Director::step(1 - 1.0 / 60);
    save("actions");
}

TEST_F(Gallery, ShowsSkeletons)
{
    constexpr int kMoments = 5;
    const std::pair<const char*, const char*> plays[] = {{"knight", "idle"}, {"knight", "attack"}, {"knight", "death"},
                                                         {"boar", "run"},    {"halo", ""},         {"burst", ""}};
    for (const auto& [figure, animation] : plays) {
        row(kMoments, 210);
        for (int moment = 0; moment < kMoments; ++moment) {
            Skeleton* skeleton = Skeleton::create(format("res/local/spine/sample/%s", figure));
            ASSERT_TRUE(skeleton) << figure;
            const Playback playback = skeleton->play(animation, false);
            ASSERT_TRUE(playback) << animation;
            const float time = playback.length * (float(moment) + 0.5f) / kMoments;
            show(format("%s, %.2f s", playback.animation, time), skeleton)->setScale(*animation ? 0.7f : 0.4f);
            if (*animation) skeleton->setPositionY(30);
            skeleton->advance(time);
            skeleton->pause();
        }
    }
    save("skeletons");
}
