#include "bench/Bench.h"
#include "desktop/Folders.h"
#include "engine/graphics/Mask.h"
#include "engine/graphics/Renderer.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Input.h"
#include "engine/scene/Scene.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Text.h"
#include "tests/LayoutSource.h"
#include "tests/TemporaryFolder.h"

using namespace engine;

namespace {

constexpr const char* kSheets[] = {"res/dev/ui/common/sheet_common_base.plist", "res/dev/ui/common/sheet_common_icon.plist",
                                   "res/dev/ui/common/sheet_common_clipping.plist"};
constexpr const char* kSlot = "res/dev/ui/common/base/img/img_slot_inventory_01.png";
constexpr const char* kShape = "res/dev/ui/common/clipping/img/img_clipping_slot_inventory_01.png";
constexpr const char* kIcon = "res/dev/ui/common/icon/img/icon_key.png";
constexpr const char* kBar = "res/dev/ui/common/base/img/img_hpbar_green.png";

void frame() { Director::step(1.0 / 60); }

/// The picture is tiny, so that this measures our work, and not how long it takes to fill pixels without a graphics card.
Scene* begin(View::Output output = View::Output::Nothing)
{
    Clock::driveByHand(0);
    Files::setAssetRoot(desktop::contentFolder());
    View::setOutput(output, {45, 80});
    if (!View::open("bench")) std::abort();
    View::setDesign({720, 1280}, View::Keep::Width);
    for (const char* sheet : kSheets) Pictures::addSheet(sheet);
    Director::changeScene(Scene::create());
    frame();
    return Director::getScene();
}

/// A dozen nodes, a mask, and a touchable child that covers everything.
Node* makeTile(int number)
{
    ImageView* tile = ImageView::create(kSlot);
    Mask* mask = Mask::create(Sprite::create(kShape));
    mask->setPosition(55, 55);
    mask->addChild(Sprite::create(kIcon));
    tile->addChild(mask);
    for (int star = 0; star < 4; ++star) tile->addChild(Sprite::create(kIcon));
    Text* count = Text::create(toText(number * 37));
    count->setOutline(Color::black, 2);
    count->setArea({100, 24});
    tile->addChild(count);
    Layout* touch = Layout::create(tile->getContentSize());
    touch->setTouchEnabled(true);
    tile->addChild(touch);
    tile->setPosition(60 + float(number % 6) * 115, 60 + float(number / 6) * 115);
    return tile;
}

void fill(ScrollView* grid)
{
    grid->removeAll();
    for (int i = 0; i < 300; ++i) grid->addChild(makeTile(i));
}

/// Shows four grids of 300 tiles. Returns the visible one, which has about 50 tiles on the screen.
ScrollView* showGrids(View::Output output)
{
    Scene* scene = begin(output);
    ScrollView* grid = nullptr;
    for (int i = 0; i < 4; ++i) {
        grid = ScrollView::create();
        grid->setContentSize({720, 900});
        grid->setInnerSize({720, 50 * 115});
        grid->setVisible(i == 3);
        fill(grid);
        scene->addChild(grid);
    }
    frame();
    return grid;
}

const bench::Figure scrolling("graphics: frame of a scrolling grid, with the software driver", 8, "ms", [] {
    ScrollView* grid = showGrids(View::Output::Picture);
    int step = 0;
    return bench::milliseconds([&] {
        grid->setInnerPosition({0, -float(++step % 4000)});
        frame();
    });
});

const bench::Figure gridCalls("graphics: draw calls for that grid, a mask in each tile", 350, "calls", [] {
    showGrids(View::Output::Picture);
    return Renderer::getDrawCalls();
});

const bench::Figure hiddenGrids("graphics: four grids out of sight, beyond an empty frame", 100, "µs", [] {
    begin(View::Output::Picture);
    const double empty = bench::microseconds(frame);  // waiting for the software driver
    showGrids(View::Output::Picture)->setPosition(9999, 9999);
    return std::max(0.0, bench::microseconds(frame) - empty);
});

const bench::Figure sheets("graphics: three large sheets, loaded", 100, "ms", [] {
    begin(View::Output::Picture);
    return bench::milliseconds([] {
        Pictures::clear();
        Textures::forgetFiles();  // otherwise the card would still have them
        Object::sweep();
        for (const char* sheet : kSheets) Pictures::addSheet(sheet);
    });
});

const bench::Figure firstText("text: the first label of the process", 100, "ms",
                              [] { return 1000 * bench::secondsOnce([] { Label::create("Gold 金币")->getContentSize(); }); });

const bench::Figure numbers("text: frame with 100 changed outlined numbers, drawn", 4, "ms", [] {
    Scene* scene = begin(View::Output::Picture);
    std::vector<Label*> labels;
    for (int i = 0; i < 100; ++i) {
        labels.push_back(Label::create("", 28));
        labels.back()->setOutline(Color::black, 2);
        labels.back()->setPosition(360, 12.f * float(i));
        scene->addChild(labels.back());
    }
    int damage = 1000000;
    return bench::milliseconds([&] {
        for (Label* label : labels) label->setString(toText(damage += 37));
        frame();
    });
});

const bench::Figure mail("text: a mail of 2,000 letters, shrunk into its box", 2, "ms", [] {
    std::string text;
    for (int i = 0; i < 50; ++i) text += "The wagon rolls on. 旧马车在夜里前行。 ผู้กล้าที่ ";
    Label* label = Label::create("", 40);
    label->setArea({600, 800});
    return bench::milliseconds([&] {
        label->setMarkedText(text);
        label->getContentSize();
    });
});

const bench::Figure rebuilding("widgets: a grid of 300 tiles, rebuilt", 8, "ms", [] {
    ScrollView* grid = showGrids(View::Output::Nothing);
    return bench::milliseconds([&] {
        fill(grid);
        frame();
    });
});

const bench::Figure tapping("widgets: frame with a tap on one of four grids", 500, "µs", [] {
    showGrids(View::Output::Nothing);
    return bench::microseconds([] {
        Input::tap({300, 400});
        frame();
    });
});

ListView* showList()
{
    Scene* scene = begin();
    ListView* list = ListView::create();
    list->setContentSize({720, 900});
    scene->addChild(list);
    return list;
}

const bench::Figure appending("widgets: 5,000 rows appended to a list", 10, "ms", [] {
    ListView* list = showList();
    return 1000 * bench::secondsOnce([&] {
               for (int i = 0; i < 5000; ++i) list->addChild(Layout::create({720, 100}));
               frame();
           });
});

const bench::Figure restingList("widgets: frame with a resting list of 300 rows", 50, "µs", [] {
    ListView* list = showList();
    for (int i = 0; i < 300; ++i) list->addChild(Layout::create({720, 100}));
    return bench::microseconds(frame);
});

const bench::Figure bars("widgets: draw calls for 14 fighters' bars", 1, "calls", [] {
    Scene* scene = begin(View::Output::Picture);
    for (int i = 0; i < 14; ++i) scene->addChild(LoadingBar::create(kBar, 5.f * float(i + 1)));
    frame();
    return Renderer::getDrawCalls();
});

const bench::Figure cards("layout: 100 cards of a dozen nodes, each from its file", 8, "ms", [] {
    const TemporaryFolder folder;
    std::string parts;
    for (int i = 0; i < 6; ++i)
        parts +=
            format(R"({ kind: "ImageView", name: "img", picture: "%s" }, { kind: "Text", name: "txt", text: { value: "Lv.12" } },)", kIcon);
    const std::string card =
        folder.write("card.csb", layoutFile(R"({ root: { kind: "Layout", w: 160, h: 224, children: [)" + parts + "] } }"));
    ListView* list = showList();
    return bench::milliseconds([&] {
        list->removeAll();
        for (int i = 0; i < 100; ++i) list->addChild(LayoutLoader::load(card));
        frame();
    });
});

}  // namespace
